using System.Runtime.InteropServices;

namespace VTPublic;

/// <summary>What the system's open-file dialog wants to know, and its answer; laid out as the system reads it.</summary>
[StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
public class FolderHandle
{
    public int structSize;
    public nint dlgOwner;
    public nint instance;
    public string? filter;
    public string? customFilter;
    public int maxCustFilter;
    public int filterIndex;
    public string? file;
    public int maxFile;
    public string? fileTitle;
    public int maxFileTitle;
    public string? initialDir;
    public string? title;
    public int flags;
    public short fileOffset;
    public short fileExtension;
    public string? defExt;
    public nint custData;
    public nint hook;
    public string? templateName;
    public nint reservedPtr;
    public int reservedInt;
    public int flagsEx;
}
