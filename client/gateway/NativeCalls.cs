using System.Text;
using Engine;

namespace Client;

/// <summary>What the bindings of the gateway's and the friends' library share.</summary>
static class NativeCalls
{
    /// <exception cref="NotSupportedException">The library lacks the entry point.</exception>
    internal static nint Find(string library, string entry)
    {
        try
        {
            return NativeTable.Find(library, entry);
        }
        catch (EntryPointNotFoundException error)
        {
            throw new NotSupportedException(error.Message, error);
        }
    }

    /// <summary>In UTF-8, with a zero at its end.</summary>
    internal static byte[] CText(string? text) => Encoding.UTF8.GetBytes(text + '\0');
}
