using Engine;

namespace VTPublic.UI;

/// <summary>Marks an item view with the name of the template that it was made from.</summary>
public class ReuseObject : Component
{
    public string reuseName = "";
}
