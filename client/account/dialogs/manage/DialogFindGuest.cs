/*
 * Searches for guest roles through a handler of the host and lists what it finds. The dialog
 * passes the handler to PanelFind, whose button calls it with FindGuestAccountCallback. A list
 * with roles opens PanelRoleInfo, which copies a template row for each and reports the chosen role
 * to the host; an empty result is told in a message. RoleItem fills in the texts of a row, and
 * PanelSelected shows a single role with an action given by its caller.
 */
using System.Collections;
using Engine;
using VTPublic.UI;

namespace VTPublic.YhSdk.UI;

/// <summary>Lists the guest roles that the host finds for this device. What choosing one does is up to the host, too.</summary>
public class DialogFindGuest : DialogBase
{
    protected override void OnCreated()
    {
        Transform.OnClick("PanelFindGuest/ButtonBack", Close);
        Transform.OnClick("PanelFindGuest/ButtonClose", Close);
    }

    public override void Open()
    {
        base.Open();
        // The handler is read at each opening, so the host has to set it before; a later change
        // counts from the next opening.
        GetPanel<PanelFind>().Open(YHDelegate.FindGuestAccountHandler);
    }

    public override void Close()
    {
        base.Close();
        GetPanel<PanelFind>().Close();
    }
}

public class PanelFind : PanelBase
{
    /// <summary>
    /// Counted from the empty answer and not from the press: an answer after 2 seconds is told
    /// after 2.5. Even an instant one leaves the searching picture up for half a second.
    /// </summary>
    static readonly WaitSeconds ShortestSearch = new(0.5f);

    FindGuestAccountAsyncDelegate? findGuestAccountHandler;

    protected override void OnCreated() => Transform.OnClick("ButtonFind", OnBtnFindClick);

    public override void Open()
    {
        base.Open();
        // An earlier search may have been left showing when the dialog was closed, so each opening
        // starts with the button.
        ResetButton();
    }

    public void Open(FindGuestAccountAsyncDelegate? handler)
    {
        Open();
        findGuestAccountHandler = handler;
    }

    public void ResetButton() => ShowSearching(false);

    void ShowSearching(bool searching)
    {
        Transform.Show("ButtonFind", !searching);
        Transform.Show("ImageSearching", searching);
    }

    public void OnBtnFindClick()
    {
        ShowSearching(true);
        Transform.Child<Animator>("ImageSearching").Play("loading");
        if (findGuestAccountHandler != null) findGuestAccountHandler(FindGuestAccountCallback);
        else FindGuestAccountCallback(null);
    }

    /// <summary>Roles are shown even if the player has closed the dialog meanwhile.</summary>
    public void FindGuestAccountCallback(List<GuestAccountData>? list)
    {
        // The pattern needs at least one role, so null and an empty list both count as not found.
        // That is told only while this panel is open.
        if (list is [_, ..]) AccountPages.Turn<DialogFindGuest, PanelRoleInfo>().Open(list);
        else if (Opening) StartTask(SayNotFound());
    }

    IEnumerator SayNotFound()
    {
        yield return ShortestSearch;
        PopMsg("没有找到游客角色");
        ResetButton();
    }
}

public class PanelRoleInfo : PanelBase
{
    public SceneObject contentGameObject = null!, roleItemPreafab = null!;

    readonly List<SceneObject> itemsList = [];

    public void Open(List<GuestAccountData>? rolesList)
    {
        Open();
        // The template only serves for copying and stays hidden; each copy is switched on by
        // itself.
        roleItemPreafab.Active = false;
        if (rolesList != null) AddRoles(rolesList);
    }

    /// <summary>
    /// Adds to the rows that are there already; Close is what takes them away.
    /// </summary>
    public void AddRoles(List<GuestAccountData> rolesList) => rolesList.ForEach(AddRoleButton);

    public void AddRoleButton(GuestAccountData roleInfo)
    {
        SceneObject row = Copy(roleItemPreafab, contentGameObject.Transform);
        row.Active = true;
        itemsList.Add(row);
        // Wired before the check for a RoleItem, so a row without one can still be chosen. Each
        // row keeps its own role.
        row.GetComponent<Button>()!.Clicked.Add(() => OnSelectItem(roleInfo));

        RoleItem? item = row.GetComponent<RoleItem>();
        if (item == null) return;

        item.SetRoleId(roleInfo.RoleId);
        item.SetRoleName(roleInfo.RoleName);
        item.SetRoleLevel(roleInfo.RoleLevel);
    }

    /// <summary>
    /// The dialog stays open, and without a handler a press does nothing.
    /// </summary>
    public void OnSelectItem(GuestAccountData roleInfo) => YHDelegate.OnSelectGuestAccountDataHandler?.Invoke(roleInfo);

    public override void Close()
    {
        base.Close();
        // The rows are made here and so are destroyed here; the list is emptied with them, so that
        // no later Close meets them again.
        foreach (SceneObject row in itemsList) Destroy(row);
        itemsList.Clear();
    }
}

/// <summary>What a role lacks stays as the template has it.</summary>
public class RoleItem : Component
{
    public void SetRoleId(string? id) => Set("RoleID", id);

    public void SetRoleName(string? name) => Set("RoleName", name);

    public void SetRoleLevel(string? level) => Set("RoleLevel", level);

    void Set(string text, string? value)
    {
        if (!string.IsNullOrEmpty(value)) Transform.Say(text, value);
    }
}

/// <summary>One role, for a host that has it confirmed.</summary>
public class PanelSelected : PanelBase
{
    public PubText txtName = null!, txtId = null!, txtLevel = null!;
    public Button button = null!;

    public void Init(string roleName, int id, int level, Action? onClickAction)
    {
        txtName.SetKey(roleName);
        txtId.SetKey($"{id}");
        txtLevel.SetKey($"{level}");
        // Adds to the button's handlers and doesn't replace them, so call this once for each
        // panel: after a second call with an action, one press would run both.
        if (onClickAction != null) button.Clicked.Add(onClickAction);
    }
}
