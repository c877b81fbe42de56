using Engine;

namespace VTPublic.Emote;

/// <summary>Hands out emotes and the panels to pick them from. The caller places what it gets.</summary>
public class Emote : Singleton<Emote>
{
    /// <summary>The games of chance, with the first and the last of their results.</summary>
    static readonly Dictionary<int, (int First, int Last)> Games = new() { [180] = (181, 186), [190] = (191, 193) };

    static ParseEmote Index => ParseEmote.Instance;

    public int MaxEmoteCount = 10000;
    public InputField? InputText;
    public Action? NoticeAction;

    /// <summary>For the panels made from now on: with this many emotes in the field, a tap runs the notice instead.</summary>
    public void SetEmoteLimit(int count, InputField? inputField, Action? noticeAction) =>
        (MaxEmoteCount, InputText, NoticeAction) = (count, inputField, noticeAction);

    public void InitResPath(string path) => Index.InitResPath(path);

    public List<int> GetAllEmoteIDList() => [.. Index.DictRes.Keys];

    public bool IsInEmoteRes(int emoteID) => Index.DictRes.ContainsKey(emoteID);

    public List<int> ParseEmoteByTxt(string txt) => [.. Index.ParseEmoteByTxt(txt).Take(MaxEmoteCount)];

    /// <summary>Shows nothing for an id that is unknown, or not loaded yet.</summary>
    public SceneObject GetEmoteSprite(int emoteID)
    {
        SceneObject image = EmotePackage.Copy("EmoteImage");
        if (Index.GetAnimationFromID(emoteID) is { } animation) image.AddComponent<EmoteImage>().Init(emoteID, animation);
        return image;
    }

    /// <param name="rendered">A game of chance is played before its result shows.</param>
    public SceneObject GetChatBoxEmoteSprite(int emoteID, bool rendered) => GetChatBoxEmoteSprite(emoteID, rendered, null);

    /// <param name="luck">Draws the result of a game of chance; null leaves it to chance.</param>
    public SceneObject GetChatBoxEmoteSprite(int emoteID, bool rendered, PseudoRandom? luck)
    {
        if (!Games.TryGetValue(emoteID, out (int First, int Last) results)) return GetEmoteSprite(emoteID);

        SceneObject image = EmotePackage.Copy("EmoteImage");
        int resultId = luck?.Randint(results.First, results.Last) ?? App.Random.Next(results.First, results.Last + 1);
        if (Index.GetAnimationFromID(emoteID) is { } game && Index.GetAnimationFromID(resultId) is { } result)
            image.AddComponent<EmoteResultImage>().Init(emoteID, game, resultId, result, rendered);
        return image;
    }

    /// <param name="row">Emotes in a line; at least 2.</param>
    /// <param name="col">Lines on a page; at least 2.</param>
    public EmoteNormalManager CreateEmotePanel(float width, float heighth, string pageBgPointPath, string pageGreatePointPath, string showEmoteBgPath, int row, int col)
    {
        EmoteNormalManager panel = CreatePanel<EmoteNormalManager>("EmoteNormalPanel");
        panel.Init(Index.DictRes, width, heighth, pageBgPointPath, pageGreatePointPath, showEmoteBgPath, row, col);
        return panel;
    }

    /// <param name="maxCount">At least 2.</param>
    public EmoteHistoryManager CreateEmoteHistoryPanel(float width, float heighth, int maxCount)
    {
        EmoteHistoryManager panel = CreatePanel<EmoteHistoryManager>("EmoteHistoryPanel");
        panel.Init(maxCount, width, heighth);
        return panel;
    }

    T CreatePanel<T>(string template) where T : EmotePanel
    {
        Index.InitRes();
        T panel = EmotePackage.Copy(template).GetComponent<T>()!;
        panel.SetEmoteLimit(MaxEmoteCount, InputText, NoticeAction);
        return panel;
    }
}
