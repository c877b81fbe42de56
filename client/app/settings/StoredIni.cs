using System.Text;
using Q7B3.Res;
using VTPublic;

namespace Q7B3;

/// <summary>An ini document that is read when the game first asks for it and written back as a whole.</summary>
public abstract class StoredIni(string filePath) : IniFile
{
    protected void Load()
    {
        IFileSystem files = ResManager.Instance.fileLoader;
        if (files.FileExists(filePath, ReadMode.CheckALL))
            LoadFromText(Encoding.UTF8.GetString(files.ReadAllBytes(filePath, ReadMode.CheckALL)!));
        OnInit();
    }

    /// <summary>Runs once, after loading.</summary>
    public virtual void OnInit() { }

    public void SaveFile() => ResManager.Instance.fileLoader.WriteAllBytes(filePath, Encoding.UTF8.GetBytes(ToText()));

    private protected IniValue Read(string section, string key) => TryGetSection(section, out IniSection? values) ? values[key] : IniValue.Default;
}
