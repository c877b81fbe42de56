/*
 * Lays out each template of the packed bundles on an empty canvas and lists faults as "path: what
 * is wrong". Templates loads and caches them; Inspect copies one, removes the behaviour that needs
 * a running game, and lets Look examine it twice, first as it opens and then with everything
 * switched on. FaultsOf judges a single part. A second test feeds Inspect an object with known
 * faults, since a sweep that finds nothing proves little by itself.
 */
using System.Text;
using Q7B3.UI;
using VTPublic.UI;
using VTPublic.XQ.International;

namespace GameTests;

/// <summary>Opens every template of the packed content, and finds what an eye would.</summary>
public sealed class TemplateSweep : GameTest
{
    /// <summary>
    /// Units by which a text may exceed its box, or a control the screen, before it counts, so that
    /// rounding is not reported.
    /// </summary>
    const float Leeway = 1.5f;

    [Theory]
    [InlineData("SimplifiedChinese")]
    [InlineData("TraditionalChinese")]
    public void Texts_and_controls_are_whole_and_in_their_places(string language)
    {
        Player player = Start().Do(() => LanguageManager.Instance.SetGameAllLanguage(language));
        var faults = new SortedSet<string>(StringComparer.Ordinal);
        // An ordinary wide screen, one of about 4:3 and one of about 13:6. The set merges faults
        // that read the same in several sizes.
        foreach ((int width, int height) in new[] { (1334, 750), (1334, 1000), (1625, 750) })
            faults.UnionWith(player.Resize(width, height).Ask(() => Templates().SelectMany(Inspect).ToArray()));

        Assert.True(faults.Count == 0, string.Join('\n', faults));
        // Without templates the list of faults would be empty too, so one that must exist is
        // looked up.
        Assert.Contains("GUI_Hall", player.Ask(() => Templates().Select(template => template.Name).ToArray()));
    }

    [Fact]
    public void Sweep_finds_what_is_wrong()
    {
        string[] faults = Start().Ask(() =>
        {
            // Inactive like the copies' own screen, so nothing wakes before Inspect has prepared
            // it. Each child gets one fault: a text too long for 100 x 50, a sign without a glyph,
            // an unknown key, a place off the screen.
            var made = new SceneObject("Made") { Active = false };
            Add<Label>("Long").Text = "这一行字放不进它的框里";
            Add<Label>("Strange").Text = "\U00013000";
            Add<B3Text>("Lost").languageKey = "No_Such_Key";
            Add<Button>("Far").Transform.AnchoredPosition = new Vector2(700, 0);
            return Inspect(made).ToArray();

            T Add<T>(string name) where T : Component
            {
                var part = new SceneObject(name, made.Transform);
                part.Transform.SizeDelta = new Vector2(100, 50);
                return part.AddComponent<T>();
            }
        });
        Assert.Equal(["Made/Far", "Made/Long", "Made/Lost", "Made/Strange"], faults.Select(fault => fault.Split(':')[0]).Distinct().Order());
    }

    /// <summary>
    /// Inspect alters only copies, so the loaded templates can be used again for each size.
    /// </summary>
    static List<SceneObject>? _templates;

    /// <summary>
    /// Opens the bundles as a finished list and only then loads from them. Scenes are left out, as
    /// is whatever fails to load as a SceneObject or has no graphic, even an inactive one, to look
    /// at.
    /// </summary>
    static List<SceneObject> Templates()
    {
        // all of them before the first load, since they need each other
        return _templates ??= [.. Directory.GetFiles(App.Options.PackagedFolder, "*.assetbundle", SearchOption.AllDirectories).Select(file => Bundle.Open(file)!).ToList()
            .SelectMany(bundle => bundle.AssetNames.Where(name => !name.StartsWith("Scene/", StringComparison.Ordinal)).Select(name => bundle.Load<SceneObject>(name)!))
            .Where(template => template != null && template.FindBelow<Graphic>(inactive: true) != null)];
    }

    /// <summary>
    /// Components from outside the engine's assembly go unless they are graphics or controls, and
    /// animators and clip players go in any case, so no game code runs and nothing moves during the
    /// check.
    /// </summary>
    static List<string> Inspect(SceneObject template)
    {
        // Stays inactive until the copy is stripped; otherwise the components would wake before
        // they can be removed.
        var screen = new SceneObject("Sweep") { Active = false };
        screen.AddComponent<Canvas>();
        screen.AddComponent<CanvasScaler>();
        SceneObject copy = EngineObject.Copy(template, screen.Transform);
        copy.Name = template.Name;
        // A template with a canvas of its own is meant to fill the screen, but becomes a child
        // here and has to be stretched.
        if (copy.GetComponent<Canvas>() != null) (copy.Transform.AnchorMin, copy.Transform.AnchorMax, copy.Transform.SizeDelta) = (Vector2.zero, Vector2.one, Vector2.zero);

        // Dialogs and links want the game around them.
        foreach (Component part in copy.FindAllBelow<Component>(inactive: true))
            if (part is not (Graphic or Control) && part.GetType().Assembly != typeof(Component).Assembly || part is Animator or ClipPlayer) EngineObject.DestroyNow(part);
        // Remembers which images get their picture through a key. They are judged only at the end,
        // when all have been active and had the chance to load it.
        List<Image> byPath = copy.FindAllBelow<Image>(inactive: true).FindAll(image => image is B3Image { languageKey.Length: > 0 } or PubImage { LanKey.Length: > 0 });
        copy.Active = screen.Active = true;

        // as it opens, then with all its pages and hints
        List<string> faults = Look(copy, controls: true);
        foreach (Transform part in copy.FindAllBelow<Transform>(inactive: true)) part.Owner.Active = true;
        faults.AddRange(Look(copy, controls: false));
        faults.AddRange(byPath.Where(image => image.Sprite == null).Select(image => $"{NameOf(image)}: no picture"));
        EngineObject.DestroyNow(screen);
        return faults;
    }

    static List<string> Look(SceneObject copy, bool controls)
    {
        // Layout has to be brought up to date first, or sizes from before the change would be
        // measured. Only active parts are searched.
        Canvas.RebuildNow();
        return [.. copy.FindAllBelow<Component>().Where(part => controls || part is not Control)
            .SelectMany(part => FaultsOf(part).Select(fault => $"{NameOf(part)}: {fault}"))];
    }

    /// <summary>
    /// Cuts off the name of the temporary canvas, so the part must lie below it.
    /// </summary>
    static string NameOf(Component part) => Eyes.PathOf(part.Transform)["Sweep/".Length..];

    static IEnumerable<string> FaultsOf(Component part)
    {
        // A control under a mask may be scrolled into view, so its place is not held against it.
        if (part is Control && !Eyes.Above(part.Transform).Any(Eyes.IsMask) && !IsOnScreen(Eyes.AreaOf(part.Transform))) yield return $"outside a screen of {Device.Width} x {Device.Height}";
        if (part is not Label label) yield break;

        if (LacksText(label)) yield return $"no text in {TranslatorManager.Instance.GetCurLan()} for \"{(label is B3Text own ? own.languageKey : label.Text)}\"";
        Font font = label.Font.Living() ?? Font.Standard;
        // Goes by runes and not by chars, since a sign such as U+13000 takes two chars and neither
        // half has a glyph.
        foreach (Rune sign in Eyes.TextOf(label).EnumerateRunes())
            if (!Rune.IsWhiteSpace(sign) && !font.Has(sign.Value)) yield return $"no glyph for {sign}";

        // The room between lines is not needed above the first and below the last.
        Rect box = label.Transform.Rect;
        // A wrapping label fits its width by breaking lines, so only its height counts. At size 20
        // and line spacing 1.5, 10 units are taken off the preferred height.
        float width = label.Wrap ? 0 : label.PreferredWidth, height = label.PreferredHeight - (label.LineSpacing - 1) * label.Size;
        if (label.Text != "" && (width > box.width + Leeway || height > box.height + Leeway)) yield return $"\"{label.Text}\" needs {width:0} x {height:0}, and has {box.width:0} x {box.height:0}";
    }

    /// <summary>
    /// An edge at -1 is still accepted, and one at -2 is not.
    /// </summary>
    static bool IsOnScreen(Rect area) => area.x >= -Leeway && area.y >= -Leeway && area.x + area.width <= Device.Width + Leeway && area.y + area.height <= Device.Height + Leeway;

    /// <summary>The library's keys are texts in simplified Chinese, so they need a translation only for the other language.</summary>
    static bool LacksText(Label label) => label switch
    {
        B3Text { languageKey.Length: > 0 } => label.Text == "" || label.Text == ((B3Text)label).languageKey,
        PubText { isCancelTranslated: false } text => TranslatorManager.Instance.GetCurLan() != LanguageManager.initLanguagePath
            && text.LanKey.Any(sign => sign is >= '\u4e00' and <= '\u9fff') && TranslatorManager.Instance.GetTranslation(Converter.Process(text.LanKey), errorReturnKey: false) == "",
        _ => false,
    };
}
