using Engine;

namespace StandIns;

/// <summary>Everything that this assembly puts in place of native libraries and phone plugins.</summary>
public static class Provided
{
    /// <summary>Once for the process, before the engine starts.</summary>
    public static void Register()
    {
        NativeTable.Provide("xlog", typeof(XLog));

        Java.Provide("com.vantor.assetreader.AssetReader", typeof(AssetReader));
    }
}
