using System.Runtime.InteropServices;
using Engine;

namespace VTPublic;

/// <summary>The system's own dialog to choose a file.</summary>
public static class OpenFileDlg
{
    /// <summary>Blocks until the dialog closes. False when the user chose nothing.</summary>
    public static bool GetOpenFileName(FolderHandle ofn)
    {
        if (OperatingSystem.IsWindows()) return AskWindows(ofn);

        string? path = Device.ChooseFile(ofn.initialDir, Endings(ofn.filter ?? ""));
        if (path == null) return false;

        (ofn.file, ofn.fileTitle) = (path, Path.GetFileName(path));
        ofn.fileOffset = (short)(path.Length - ofn.fileTitle.Length);
        ofn.fileExtension = (short)(Path.HasExtension(path) ? path.LastIndexOf('.') + 1 : 0);
        return true;
    }

    /// <summary>Of a filter like "Pictures\0*.png;*.jpg\0". None where all files are offered.</summary>
    static string[] Endings(string filter)
    {
        string[] endings = [.. filter.Split('\0').Where((_, i) => i % 2 == 1).SelectMany(patterns => patterns.Split(';', StringSplitOptions.RemoveEmptyEntries))
            .Select(pattern => pattern[(pattern.LastIndexOf('.') + 1)..].Trim())];
        return endings.Contains("*") ? [] : endings;
    }

    static unsafe bool AskWindows(FolderHandle ofn)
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
