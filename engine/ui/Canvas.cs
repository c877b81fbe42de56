namespace Engine;

// without a camera: overlay
public sealed class Canvas : Component
{
    public Camera? Camera { get; set; } = default!;
    public int SortOrder { get; set; } = default!;
    public bool OwnOrder { get; set; } = default!;
    public Canvas Top { get; } = default!;
    public float Scale { get; } = default!;
    public static bool Rebuilding { get; } = default!;
    public static void RebuildNow() => throw new NotImplementedException();
    public static void Register(IRebuild item) => throw new NotImplementedException();
}

// 1334 x 750; 0 fits the width, 1 the height
public sealed class CanvasScaler : Component
{
    public Vector2 Reference { get; set; } = default!;
    public float? Match { get; set; } = default!;
}

public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = default!;
    public bool Interactable { get; set; } = default!;
    public bool BlocksRays { get; set; } = default!;
}
