/*
 * Keeps a short list of emote ids without repeats and shows it as a row of buttons. Init reads the
 * list from the preferences; AddEmote moves an id to the front, saves and refreshes. RefreshPanel
 * binds the buttons to the ids in order, makes more only when they run out, and hides the spare
 * ones.
 */
using System.Globalization;
using Engine;

namespace VTPublic.Emote;

/// <summary>A line of the emotes used last, the latest first. It outlives the game.</summary>
public class EmoteHistoryManager : EmotePanel
{
    const string Preference = "emotelist";
    const int EmoteSize = 85;

    readonly List<int> HisEmoteIDs = [];
    readonly List<EmoteButton> EmoteItems = [];

    int MaxCount;
    float Width, Heighth, Spacing;
    Transform Parent = null!;

    public void Init(int nCount, float fWide, float fHeigh)
    {
        (MaxCount, Width, Heighth) = (nCount, fWide, fHeigh);
        Parent = Transform.Find("Grid")!;
        InitPanelUI();
        ReadHisEmote();
    }

    public void InitPanelUI()
    {
        Transform.SizeDelta = Parent.SizeDelta = new(Width, Heighth);
        // The gap between centres that puts MaxCount buttons exactly across the width: 685 wide
        // with 7 places gives (685 - 85) / 6 = 100.
        Spacing = (Width - EmoteSize) / Math.Max(1, MaxCount - 1);
    }

    public void ReadHisEmote()
    {
        HisEmoteIDs.Clear();
        // Saved text ends in a comma, so its last part is empty and fails to parse. Repeats and
        // ids beyond MaxCount are dropped too: "12,7,12," gives 12 and 7.
        foreach (string part in Preferences.GetText(Preference).Split(','))
            if (int.TryParse(part, CultureInfo.InvariantCulture, out int id) && HisEmoteIDs.Count < MaxCount && !HisEmoteIDs.Contains(id)) HisEmoteIDs.Add(id);
        RefreshPanel();
    }

    public void SaveHisEmote() => Preferences.Set(Preference, string.Concat(HisEmoteIDs.Select(id => FormattableString.Invariant($"{id},"))));

    /// <summary>For the logic to call when the player sends an emote.</summary>
    public void AddEmote(int id)
    {
        if (HisEmoteIDs.IndexOf(id) == 0) return;

        HisEmoteIDs.Remove(id);
        HisEmoteIDs.Insert(0, id);
        // One call adds at most one id, so removing one is enough.
        if (HisEmoteIDs.Count > MaxCount) HisEmoteIDs.RemoveAt(MaxCount);
        SaveHisEmote();
        RefreshPanel();
    }

    /// <summary>An id without an animation takes up no place.</summary>
    public void RefreshPanel()
    {
        int shown = 0;
        foreach (int id in HisEmoteIDs)
        {
            // Only the display skips it; the id stays in the list and is saved with the others.
            if (ParseEmote.Instance.GetAnimationFromID(id) is not { } animation) continue;

            if (shown == EmoteItems.Count)
            {
                EmoteItems.Add(EmotePackage.NewButton(Parent));
                Listen(EmoteItems[shown]);
            }
            EmoteItems[shown++].Init(id, animation);
        }
        for (int i = 0; i < EmoteItems.Count; i++) EmoteItems[i].Owner.Active = i < shown;
        SortEmote();
    }

    public void SortEmote()
    {
        for (int i = 0; i < EmoteItems.Count; i++) EmoteItems[i].Transform.LocalPosition = new(EmoteSize / 2 - Width / 2 + Spacing * i, 0);
    }

    protected override SceneObject? FindButton(int id) => EmoteItems.Find(button => button.EmoteID == id).Living()?.Owner;
}
