namespace Engine;

/// <summary>Opacity and touch for an object and everything below it.</summary>
public sealed class CanvasGroup : Component
{
    internal override bool IsOnCanvas => true;

    [Stored] float alpha = 1;
    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value) return;

            alpha = value;
            CanvasFrame.RepaintAt(Transform);
        }
    }

    [Stored] bool interactable = true;
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;

            interactable = value;
            UpdateLooks();
        }
    }

    // Else touches go through to what lies behind
    [Stored] bool blocksRays = true;
    public bool BlocksRays { get => blocksRays; set => blocksRays = value; }

    protected internal override void OnEnabled() => Switch();

    protected internal override void OnDisabled() => Switch();

    void Switch()
    {
        CanvasFrame.NoteTreeChange();
        if (!interactable) UpdateLooks();
    }

    void UpdateLooks()
    {
        foreach (Control control in Owner.FindAllBelow<Control>()) control.UpdateLook();
    }

    /// <summary>Whether all groups around an object let its controls be used.</summary>
    internal static bool LetsUse(Transform t)
    {
        for (Transform? at = t; at != null; at = at.Parent)
        {
            CanvasGroup? group = at.Owner.GetComponent<CanvasGroup>();
            if (group != null && group.Enabled && !group.interactable) return false;
        }
        return true;
    }

    /// <summary>Whether no group around an object lets touches through.</summary>
    internal static bool LetsTouch(Transform? t)
    {
        for (; t != null; t = t.Parent)
        {
            CanvasGroup? group = t.Owner.GetComponent<CanvasGroup>();
            if (group != null && group.Enabled && !group.blocksRays) return false;
        }
        return true;
    }

    /// <summary>The opacity that the groups around an object give it together.</summary>
    internal static float AlphaAround(Transform? t)
    {
        float alpha = 1;
        for (; t != null; t = t.Parent)
        {
            CanvasGroup? group = t.Owner.GetComponent<CanvasGroup>();
            if (group != null && group.Enabled) alpha *= group.alpha;
        }
        return alpha;
    }
}
