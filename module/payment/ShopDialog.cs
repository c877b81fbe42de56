/*
 * Shows the shop's gem packs in a grid, with one toggle for each payment way, and buys the chosen
 * pack by the chosen way. The two choices are kept as indexes into Shop.Packs and Shop.Ways. A
 * click on a pack stores its index and calls Refresh, which rewrites the labels and has the grid
 * redraw its cells. Shop.Changed calls the same Refresh, but only while the dialog is enabled.
 */
using System.Globalization;
using Engine;
using Q7B3.UI;

namespace Q7B3;

public class ShopDialog : GameDialog
{
    static readonly string[] Pictures = ["Shop/GemsSmall", "Shop/GemsMedium", "Shop/GemsLarge"];

    int _pack, _way;

    public static void Open()
    {
        // Refresh reads Shop.Packs[_pack] with _pack starting at 0, so an empty list must not get
        // this far.
        if (Shop.Packs.Count > 0) Show<ShopDialog>("UI/Prefabs/Shop/GUI_Shop");
    }

    B3ScrollGridView Grid => Parts.Get<B3ScrollGridView>("Packs")!;

    PayWay Way => Shop.Ways[_way];

    protected override void OnCreated()
    {
        for (int i = 0; i < Shop.Ways.Length; i++) AddWay(i);
        Grid.InitScrollView(Shop.Packs.Count, ShowPack);
        OnClick("BtnPay", () => Shop.Buy(Shop.Packs[_pack], Way));
        Way.AskPrices(Refresh);
        Refresh();
    }

    protected override void OnEnabled() => Shop.Changed += Refresh;

    protected override void OnDisabled() => Shop.Changed -= Refresh;

    bool _paused;

    protected override void OnPause(bool paused)
    {
        // Kept because an order may arrive while the game is still paused; OnFrame then uncovers
        // on a later frame.
        _paused = paused;
        OnFrame();
    }

    /// <summary>A store's screen lies over the game, unless the order is still to come: until then the player looks at something else.</summary>
    protected override void OnFrame()
    {
        if (_paused && !Shop.AwaitsOrder) Shop.Uncover();
    }

    void AddWay(int place)
    {
        B3Toggle pattern = Parts.Get<B3Toggle>("Way")!, row = EngineObject.Copy(pattern, pattern.Transform.Parent);
        string name = Shop.Ways[place].Name;
        row.Transform.Child<B3Image>("Icon").SetPath("Shop/Pay" + name);
        row.Transform.Child<B3Text>("Text").SetKey("Shop_" + name);
        row.Owner.Active = true;
        row.On = place == _way;
        row.Changed.Add(on =>
        {
            if (on) _way = place;
        });
    }

    void ShowPack(int place, Transform cell, bool first)
    {
        GemPack pack = Shop.Packs[place];
        B3Image picture = cell.Child<B3Image>("Picture");
        // Places 0 and 1 take picture 0, 2 and 3 picture 1, and everything from 4 on the last.
        picture.SetPath(Pictures[Math.Min(place / 2, Pictures.Length - 1)]);
        picture.Transform.LocalScale = Vector3.one * (place % 2 == 0 ? 0.84f : 1);      // each picture serves two packs
        cell.Child<Label>("Gems").Text = NameOf(pack);
        cell.Child<Label>("Price").Text = Way.PriceOf(pack);
        cell.Find("Chosen")!.Owner.Active = place == _pack;

        B3Button button = cell.Owner.FindBelow<B3Button>()!;
        // A cell can be filled again, and a handler left from before would select its older place
        // too.
        button.Clicked.Clear();
        button.Clicked.Add(() =>
        {
            _pack = place;
            Refresh();
        });
    }

    static string NameOf(GemPack pack) => GameText.Of("Shop_Gems", ("{0}", $"{pack.Gems}"));

    void Refresh()
    {
        // Prices and shop changes can arrive when the dialog is no longer showing.
        if (!ActiveAndEnabled) return;

        GemPack pack = Shop.Packs[_pack];
        Parts.Get<Label>("Balance")!.Text = Shop.Gems.ToString(CultureInfo.InvariantCulture);
        Parts.Get<Label>("Chosen")!.Text = NameOf(pack);
        Parts.Get<Label>("Total")!.Text = Way.PriceOf(pack);
        Grid.RefreshCurrent();
    }
}
