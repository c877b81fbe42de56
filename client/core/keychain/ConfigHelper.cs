namespace VTPublic.Keychain.Utils
{
    /// <summary>Reads and writes one entry of an ini file.</summary>
    public static class ConfigHelper
    {
        /// <summary>The text as it is stored, or none.</summary>
        public static string? LoadData(string filePath, string section, string key)
        {
            IniFile ini = Load(filePath);
            return ini.TryGetSection(section, out IniSection? entries) ? entries[key].Value : null;
        }

        public static void SaveData(string filePath, string section, string key, string value)
        {
            IniFile ini = Load(filePath);
            ini[section][key] = value;
            ini.Save(filePath, FileMode.Create);
        }

        static IniFile Load(string filePath)
        {
            var ini = new IniFile();
            ini.Load(filePath);
            return ini;
        }
    }
}

namespace VTPublic.Keychain.Core
{
    public static class ConfigHelper
    {
        public static string? LoadData(string filePath, string section, string key) => Utils.ConfigHelper.LoadData(filePath, section, key);

        public static void SaveData(string filePath, string section, string key, string value) => Utils.ConfigHelper.SaveData(filePath, section, key, value);
    }
}
