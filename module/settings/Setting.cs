using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>A row of the settings.</summary>
/// <param name="kind">The row of the template that it copies.</param>
/// <param name="key">Of its caption.</param>
public abstract class Setting(string kind, string key)
{
    /// <summary>Asked each time its page opens, for what the server or the account decides.</summary>
    public Func<bool> IsThere { get; set; } = () => true;

    private protected Transform Row { get; private set; } = null!;

    /// <summary>What <see cref="Show"/> sets is not the player's doing.</summary>
    private protected bool IsShowing { get; private set; }

    internal SceneObject AddTo(Transform rows)
    {
        Row = EngineObject.Copy(rows.Find(kind)!.Owner, rows).Transform;
        Row.Owner.Name = key;
        Row.Owner.Active = true;
        Row.Child<B3Text>("Text").SetKey(key);
        Connect();
        Refresh();
        return Row.Owner;
    }

    internal void Refresh()
    {
        if (Row == null) return;

        IsShowing = true;
        Show();
        IsShowing = false;
    }

    /// <summary>Runs once for each new row.</summary>
    private protected abstract void Connect();

    /// <summary>Runs after that, and whenever the value or the language may have changed.</summary>
    private protected abstract void Show();
}

/// <summary>Opens something.</summary>
/// <param name="icon">A sprite, such as "Icon/Shield".</param>
public class LinkSetting(string key, string icon, Action open) : Setting("Link", key)
{
    /// <summary>What stands at its end: "已开启".</summary>
    public Func<string> State { get; set; } = () => "";

    private protected override void Connect()
    {
        Row.Child<B3Image>("Icon").SetPath(icon);
        Row.Owner.GetComponent<B3Button>()!.Clicked.Add(open);
    }

    private protected override void Show() => Row.Child<Label>("State").Text = State();
}

/// <summary>One of several, by its place among them.</summary>
/// <param name="options">Keys of texts; what is no key is shown as it is.</param>
public class ChoiceSetting(string key, string[] options, Func<int> get, Action<int> set) : Setting("Choice", key)
{
    private protected override void Connect() => Row.Child<B3DropDown>("Control").Changed.Add(place =>
    {
        if (!IsShowing) set(place);
    });

    private protected override void Show()
    {
        B3DropDown list = Row.Child<B3DropDown>("Control");
        list.Options = [.. options.Select(option => GameText.Of(option))];
        list.Value = get();
    }
}

/// <summary>A number from 0 to 100.</summary>
public class SlideSetting(string key, Func<int> get, Action<int> set) : Setting("Slide", key)
{
    private protected override void Connect() => Row.Child<B3Slider>("Control").Changed.Add(value =>
    {
        if (IsShowing) return;

        set((int)value);
        Refresh();
    });

    private protected override void Show()
    {
        Row.Child<B3Slider>("Control").Value = get();
        Row.Child<Label>("Value").Text = $"{get()}";
    }
}

/// <summary>On or off. It shows what holds, so it falls back if the wish is not granted.</summary>
public class SwitchSetting(string key, Func<bool> get, Action<bool> set) : Setting("Switch", key)
{
    private protected override void Connect() => Row.Child<B3Toggle>("Control").Changed.Add(on =>
    {
        if (IsShowing) return;

        set(on);
        Refresh();
    });

    private protected override void Show() => Row.Child<B3Toggle>("Control").On = get();
}
