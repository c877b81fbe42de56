/*
 * Runs one toast from its text to its end. ShowPrompt fills in the text unseen and waits a frame
 * for the layout; only then does the toast join TipsManager, which places it and the others
 * through MoveTo. The fades and moves are clips built on the spot, and the end of the fade-out
 * calls DestroyTips.
 */
using System.Collections;
using Engine;

namespace VTPublic.UI;

/// <summary>A toast: it fades in, stays for a while and fades out.</summary>
public class Tips : Component
{
    /// <summary>The plate shrinks to texts narrower than this; others wrap.</summary>
    public int tipsMaxWidth = 500;

    /// <summary>Seconds.</summary>
    public float showTime = 3, fadeTime = 0.5f;

    /// <summary>Where the newest toast stands.</summary>
    public Vector2 finalPos = new(0, -90);

    /// <summary>From one toast to the next.</summary>
    public float interval = 5;

    [NotStored] public string tipsMessage = "";
    [NotStored] public Dictionary<string, string>? tipsParam = [];

    internal bool Shows(string message, Dictionary<string, string>? paramDict)
    {
        if (tipsMessage != message) return false;
        if (tipsParam == null || paramDict == null) return tipsParam == paramDict;

        // With equal counts, finding each own pair in the other is enough, whatever the order.
        // Null equals only null, not an empty dictionary.
        return tipsParam.Count == paramDict.Count && tipsParam.All(own => paramDict.TryGetValue(own.Key, out string? value) && value == own.Value);
    }

    public void ShowPrompt(string message, Dictionary<string, string>? paramDict)
    {
        (tipsMessage, tipsParam) = (message, paramDict);
        if (string.IsNullOrEmpty(message))
        {
            DestroyTips();
            return;
        }
        var text = Transform.Child<PubText>("TextTips");
        text.SetKey(message, paramDict);
        Color color = text.Color;
        // Hidden while its size is unknown; the colour kept above brings back the text's own alpha
        // later.
        text.Color = color with { a = 0 };
        if (text.PreferredWidth < tipsMaxWidth) Owner.GetComponent<SizeFitter>()!.FitWidth = true;
        StartTask(ShowTips(text, color));
    }

    public IEnumerator ShowTips(PubText textComponent, Color color)
    {
        yield return null;    // the layout finds the plate's size
        textComponent.Color = color;
        TipsManager.Instance.ShowTips(Owner);
        FadeIn();
        StartTask(FadeOut());
    }

    public void FadeIn() => Fade("fadeInClip", 0, 1);

    /// <summary>
    /// The wait starts along with the fade-in, so 3 seconds include its 0.5, and the toast goes
    /// after about 3.5.
    /// </summary>
    public IEnumerator FadeOut()
    {
        yield return new WaitSeconds(showTime);
        Fade("fadeOutClip", 1, 0, nameof(DestroyTips));
    }

    void Fade(string name, float from, float to, string? atEnd = null)
    {
        var clip = new AnimationClip();
        clip.SetCurve("TextTips", typeof(PubText), "color.a", Curve.Linear(0, from, fadeTime, to));
        clip.SetCurve("", typeof(Image), "color.a", Curve.Linear(0, from, fadeTime, to));
        if (atEnd != null) clip.AddEvent(fadeTime, atEnd);
        Play(clip, name);
    }

    /// <summary>
    /// Starts from the present position, so a toast pushed up again in mid-move goes on without a
    /// jump.
    /// </summary>
    public void MoveTo(float x, float y)
    {
        Vector2 from = Transform.AnchoredPosition;
        var clip = new AnimationClip();
        clip.SetCurve("", typeof(Transform), "at.x", Curve.Linear(0, from.x, fadeTime, x));
        clip.SetCurve("", typeof(Transform), "at.y", Curve.Linear(0, from.y, fadeTime, y));
        Play(clip, "moveClip");
    }

    void Play(AnimationClip clip, string name)
    {
        ClipPlayer player = Owner.GetComponent<ClipPlayer>()!;
        player.Add(clip, name);
        player.Play(name);
    }

    /// <summary>Also called by the clip that fades it out.</summary>
    public void DestroyTips()
    {
        // Leaving the manager's list frees the place at once, so the toast no longer counts
        // towards TipsLimit.
        TipsManager.Instance.DestroyTips(Owner);
        Destroy(Owner);
    }
}
