namespace Engine;

/// <summary>Scales a canvas with the screen, so that its units fit a reference size.</summary>
public sealed class CanvasScaler : Component
{
    [Stored] Vector2 reference = new(1334, 750);
    public Vector2 Reference
    {
        get => reference;
        set
        {
            reference = value;
            Fit();
        }
    }

    // 0 fits the width, 1 the height, what lies between mixes both; none shows the whole reference
    [Stored] float? match;
    public float? Match
    {
        get => match;
        set
        {
            match = value;
            Fit();
        }
    }

    protected internal override void OnEnabled() => Fit();

    protected internal override void OnDisabled() => Fit();

    void Fit()
    {
        Owner.GetComponent<Canvas>()?.Fit();
    }

    internal float ScaleFor(Vector2 pixels)
    {
        float width = pixels.x / reference.x, height = pixels.y / reference.y;
        // Mixed by factors: halfway between half and double the size is the size itself
        return match is { } part ? width * MathF.Pow(height / width, part) : Math.Min(width, height);
    }
}
