using System.Text.RegularExpressions;

namespace GameTests;

/// <summary>
/// What the player sees; for use inside his game. A thing is named by its text or by its object's name, and may have names of
/// objects around it in front: "登录", "ButtonLogin", "PanelLogin/登录".
/// </summary>
static partial class Eyes
{
    /// <summary>All texts on the screen, without their mark-up.</summary>
    internal static string[] Texts() => [.. Scene.FindComponents<Label>().Where(IsSeen).Select(TextOf).Where(text => text != "")];

    internal static string TextOf(Label label) => label.MarkUp ? MarkUp().Replace(label.Text, "") : label.Text;

    [GeneratedRegex("</?(color|b|i|size)(=[^>]*)?>")]
    private static partial Regex MarkUp();

    static bool IsSeen(Label label) => label.ActiveAndEnabled && label.Color.a > 0 && IsShown(label.Transform) && Clipper(label.Transform) == null;

    static bool IsShown(Transform place) => CanvasGroup.AlphaAround(place) > 0 && place.WorldScale is { x: not 0, y: not 0 };

    /// <summary>Here a part of a text is enough.</summary>
    internal static bool Sees(string what) => Texts().Any(text => text.Contains(what, StringComparison.Ordinal)) || Find(what).Any(found => Clipper(found) == null);

    /// <summary>The active things of that name, also those that have been scrolled out of sight.</summary>
    internal static List<Transform> Find(string what)
    {
        string[] names = what.Split('/');
        return Scene.FindComponents<Transform>().FindAll(place => (Is(place, what) || (Is(place, names[^1]) && LiesIn(place.Parent, names[..^1]))) && IsShown(place));
    }

    static bool Is(Transform place, string name) =>
        place.Name == name || (place.Owner.GetComponent<Label>() is { Enabled: true } label && TextOf(label) == name);

    static bool LiesIn(Transform? place, string[] names) =>
        names.Length == 0 || (place != null && LiesIn(place.Parent, place.Name == names[^1] ? names[..^1] : names));

    /// <summary>The component on or below the thing.</summary>
    internal static T Get<T>(string what) where T : class =>
        Find(what).Select(place => place.Owner.FindBelow<T>()).FirstOrDefault(found => found != null) ?? throw new KeyNotFoundException($"There is no {typeof(T).Name} at \"{what}\"");

    /// <summary>In pixels of the screen.</summary>
    internal static Rect AreaOf(Transform place)
    {
        var corners = new Vector3[4];
        place.GetCorners(corners);
        Canvas? canvas = place.Owner.FindAbove<Canvas>();
        if (canvas != null && canvas.Top.Camera != null) corners = Array.ConvertAll(corners, canvas.Top.Camera.WorldToScreen);
        return Rect.MinMaxRect(corners.Min(at => at.x), corners.Min(at => at.y), corners.Max(at => at.x), corners.Max(at => at.y));
    }

    internal static Vector2 MiddleOf(Transform place) => Rect.NormalizedToPoint(AreaOf(place), new Vector2(0.5f, 0.5f));

    internal static Rect WholeScreen => new(0, 0, Device.Width, Device.Height);

    /// <summary>The mask that hides the middle of a thing; for one outside the screen, its root.</summary>
    [return: Living]
    internal static Transform? Clipper(Transform place)
    {
        if (place.Owner.FindAbove<Canvas>() == null) return null;

        Vector2 middle = MiddleOf(place);
        Transform? mask = Above(place).FirstOrDefault(around => IsMask(around) && !AreaOf(around).Contains(middle));
        return mask.Living() ?? (WholeScreen.Contains(middle) ? null : place.Root);
    }

    internal static bool IsMask(Transform place) => place.Owner.GetComponent<RectMask>() != null || place.Owner.GetComponent<Mask>() != null;

    /// <summary>The place itself, then all around it.</summary>
    internal static IEnumerable<Transform> Above(Transform? place)
    {
        for (; place != null; place = place.Parent) yield return place;
    }

    internal static string PathOf(Transform place) => string.Join('/', Above(place).Reverse().Select(each => each.Name));
}
