using Engine;

namespace Q7B3.UI;

static class Ancestors
{
    /// <summary>The names of the objects above, the nearest first, each with a slash behind it.</summary>
    internal static string Of(Transform t)
    {
        string path = "";
        for (Transform? above = t.Parent; above != null; above = above.Parent) path += above.Name + "/";
        return path;
    }
}
