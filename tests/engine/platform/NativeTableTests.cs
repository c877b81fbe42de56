/*
 * Checks where NativeTable.Find gets a function from: a native library, or the unmanaged static
 * methods of a class given to Provide, which may be private.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;

namespace EngineTests;

public sealed unsafe class NativeTableTests
{
    static class Exports
    {
        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
        static int Twice(int value) => value * 2;

        /// <summary>
        /// Answers 0 where the C library's abs gives 7 for -7, so the result tells which of the two
        /// was found.
        /// </summary>
        [UnmanagedCallersOnly(EntryPoint = "abs", CallConvs = [typeof(CallConvCdecl)])]
        static int Wrong(int value) => 0;
    }

    [Fact]
    public void The_real_library_comes_first_then_what_stands_in_for_it()
    {
        NativeTable.Provide("logic", typeof(Exports));
        NativeTable.Provide("libc.so.6", typeof(Exports));

        Assert.Equal(42, ((delegate* unmanaged[Cdecl]<int, int>)NativeTable.Find("logic", "Twice"))(21));
        Assert.Equal(7, ((delegate* unmanaged[Cdecl]<int, int>)NativeTable.Find("libc.so.6", "abs"))(-7));
        Assert.Throws<EntryPointNotFoundException>(() => NativeTable.Find("logic", "Thrice"));
        Assert.Throws<EntryPointNotFoundException>(() => NativeTable.Find("nowhere", "Twice"));
    }
}
