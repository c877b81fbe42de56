namespace VTPublic;

/// <summary>Where reads look. CheckALL: the persistent data folder, then the packaged files.</summary>
public enum ReadMode { CheckALL, OnlyStreamingAssetsPath, OnlyPersistentDataPath }
