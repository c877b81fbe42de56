using Engine;

namespace Q7B3.Res;

/// <summary>One loaded bundle.</summary>
public class ABNode
{
    /// <summary>Null if its file is missing, and after unloading.</summary>
    public Bundle? ab;
}
