/*
 * Serves packaged files from a plain folder, joining each relative path to Root.
 */
namespace Engine;

sealed class FolderPackageReader(string root) : PackageReader(root)
{
    public override bool HasFile(string path) => File.Exists(Full(path));
    public override bool HasFolder(string path) => Directory.Exists(Full(path));
    public override Stream OpenRead(string path) => File.OpenRead(Full(path));

    /// <summary>
    /// Cutting off Root again lets the results go back into OpenRead: "a" gives "a/x.txt", with '/'
    /// on Windows too.
    /// </summary>
    public override string[] GetFiles(string folder) => !HasFolder(folder) ? [] :
        [.. Directory.GetFiles(Full(folder)).Select(file => Path.GetRelativePath(Root, file).Replace('\\', '/'))];

    string Full(string path) => Path.Combine(Root, path);
}
