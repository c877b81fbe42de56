/*
 * Sets what PackagedFiles needs from a source of files, whether folder or zip package.
 */
namespace Engine;

abstract class PackageReader(string root)
{
    public string Root => root;
    public abstract bool HasFile(string path);
    public abstract bool HasFolder(string path);
    public abstract string[] GetFiles(string folder);
    public abstract Stream OpenRead(string path);
}
