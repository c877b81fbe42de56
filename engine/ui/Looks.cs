/*
 * Keeps one set of colours and sprites for a control and picks from it by Look. Tint colours the
 * graphic, LetteringTint the lettering, and Sprite gives the replacement picture, if there is one.
 * Nothing is drawn or marked here.
 */
namespace Engine;

public enum Look { Normal, Hover, Pressed, Selected, Disabled }

public enum LookChange { None, Tint, Sprite }

/// <summary>The colours or sprites of a control's states. A state without a sprite shows the graphic's own.</summary>
[Stored]
public class Looks
{
    [Stored] Color normal = Color.white;
    [Stored] Color hover = new(0.96f, 0.96f, 0.96f);
    [Stored] Color pressed = new(0.85f, 0.85f, 0.85f);
    /// <summary>
    /// The same white as normal, so the tint shows no selection until one of them is changed.
    /// </summary>
    [Stored] Color selected = Color.white;
    [Stored] Color disabled = new(1, 1, 1, 0.5f);
    [Stored] Color disabledLettering = new(1, 1, 1, 0.6f);
    [Stored] Sprite? hoverSprite, pressedSprite, selectedSprite, disabledSprite;

    /// <summary>
    /// The setters only store; a graphic that has already been tinted isn't told of the new colour.
    /// </summary>
    public Color Normal { get => normal; set => normal = value; }
    public Color Hover { get => hover; set => hover = value; }
    public Color Pressed { get => pressed; set => pressed = value; }
    public Color Selected { get => selected; set => selected = value; }
    public Color Disabled { get => disabled; set => disabled = value; }
    public Sprite? HoverSprite { get => hoverSprite; set => hoverSprite = value; }
    public Sprite? PressedSprite { get => pressedSprite; set => pressedSprite = value; }
    public Sprite? SelectedSprite { get => selectedSprite; set => selectedSprite = value; }
    public Sprite? DisabledSprite { get => disabledSprite; set => disabledSprite = value; }

    internal Color Tint(Look look) => look switch
    {
        Look.Hover => hover,
        Look.Pressed => pressed,
        Look.Selected => selected,
        Look.Disabled => disabled,
        _ => normal,
    };

    /// <summary>
    /// Lettering changes for the disabled state alone, and stays white under hover, press and
    /// selection.
    /// </summary>
    internal Color LetteringTint(Look look) => look == Look.Disabled ? disabledLettering : Color.white;

    /// <summary>
    /// Null both for Normal, which has no sprite of its own here, and for a state whose sprite
    /// isn't set.
    /// </summary>
    internal Sprite? Sprite(Look look) => look switch
    {
        Look.Hover => hoverSprite,
        Look.Pressed => pressedSprite,
        Look.Selected => selectedSprite,
        Look.Disabled => disabledSprite,
        _ => null,
    };
}
