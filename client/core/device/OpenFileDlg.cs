using System.Runtime.InteropServices;
using Engine;

namespace VTPublic;

/// <summary>The system's own dialog to choose a file, on Windows.</summary>
public static class OpenFileDlg
{
    /// <summary>Blocks until the dialog closes. False when the user chose nothing.</summary>
    /// <exception cref="EntryPointNotFoundException">The system has no such dialog.</exception>
    public static unsafe bool GetOpenFileName(FolderHandle ofn)
    {
        var show = (delegate* unmanaged<nint, int>)NativeTable.Find("Comdlg32.dll", "GetOpenFileNameW");
        nint request = Marshal.AllocHGlobal(Marshal.SizeOf<FolderHandle>());
        try
        {
            Marshal.StructureToPtr(ofn, request, fDeleteOld: false);
            bool chosen = show(request) != 0;
            Marshal.PtrToStructure(request, ofn);
            return chosen;
        }
        finally
        {
            Marshal.DestroyStructure<FolderHandle>(request);
            Marshal.FreeHGlobal(request);
        }
    }
}
