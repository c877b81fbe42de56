using Engine;

namespace VTPublic.UI;

/// <summary>A panel of the library. <see cref="PanelManger"/> makes it on its first opening, then only shows and hides it.</summary>
public abstract class PanelController : Component
{
    public bool IsOpened { get; set; }
    public bool IsInit { get; set; }

    public virtual void Open()
    {
        if (IsOpened && Owner.Active) return;

        OnOpen();
        IsOpened = true;
    }

    /// <summary>Leaves the object as it is; the manager hides it.</summary>
    public virtual void Close()
    {
        if (!IsOpened) return;

        OnClose();
        IsOpened = false;
    }

    public virtual void InitComponent()
    {
        if (IsInit) return;

        OnInitComponent();
        IsInit = true;
    }

    /// <summary>Each time the panel opens; its object is active by then.</summary>
    public virtual void OnOpen() { }

    /// <summary>Each time the panel closes, before its object is hidden.</summary>
    public virtual void OnClose() { }

    /// <summary>Once, when the panel has been made.</summary>
    public virtual void OnInitComponent() { }
}
