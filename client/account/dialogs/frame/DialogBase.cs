using Engine;

namespace VTPublic.YhSdk.UI;

/// <summary>A dialog of the SDK, or a page in one.</summary>
public class YHDialogBehavior : Component
{
    public bool Opening => Owner.ActiveInScene;

    public virtual void Open() => Owner.Active = true;

    public virtual void Close() => Owner.Active = false;

    /// <summary>Shows a tip in place of the last one. Nothing is shown before the SDK has had a request or a dialog.</summary>
    /// <param name="paramDict">Values by placeholder, such as "{0}".</param>
    public static void PopMsg(string msg, Dictionary<string, string>? paramDict = null, float time = 3)
    {
        SceneObject? tips = YHUIManager.goMsg;
        if (tips != null) tips.GetComponent<YHUITips>()!.PopMsg(msg, time, paramDict);
    }

    /// <summary>What requests name the device by.</summary>
    protected internal static string DeviceId => PubInterfaceMgr.Instance.GetPubInterface()?.GetDeviceUniqueID() ?? "";

    private protected void OpenInFront()
    {
        Owner.Active = true;
        Transform.Index = Transform.Parent!.Count - 1;
    }
}

/// <summary>Its template is saved active, so that it is created even if it is closed unseen.</summary>
public class DialogBase : YHDialogBehavior
{
    List<PanelBase>? panels;

    public override void Open()
    {
        OpenInFront();
        YHUIManager.SoftMask();
        TakeKeysFromOthers();
    }

    /// <summary>The mask stops fingers alone: a field beneath it would still be typed in.</summary>
    void TakeKeysFromOthers()
    {
        EventSystem? events = EventSystem.Current;
        if (events != null && events.Selected != null && !events.Selected.Transform.IsBelow(Transform)) events.Select(null);
    }

    public override void Close()
    {
        base.Close();
        YHUIManager.SoftMask();
    }

    /// <summary>Closes all other pages, but does not open this one.</summary>
    public virtual T GetPanel<T>() where T : PanelBase
    {
        T? found = Owner.FindBelow<T>(inactive: true);
        if (found == null) throw new InvalidOperationException($"The dialog:{Name} doesn't have the type:{typeof(T)} of panel.");

        foreach (PanelBase panel in CachePanels())
            if (panel != found) panel.Close();
        return found;
    }

    List<PanelBase> CachePanels() => panels ??= Owner.FindAllBelow<PanelBase>(inactive: true);

    public virtual T OpenPanel<T>() where T : PanelBase
    {
        T panel = GetPanel<T>();
        panel.Open();
        return panel;
    }
}

/// <summary>A page of a dialog. One is open at a time.</summary>
public class PanelBase : YHDialogBehavior
{
    public override void Open() => OpenInFront();
}

public class DialogPopups : DialogBase;

/// <summary>The spinner. The mask beneath it is what keeps a button from being pressed twice.</summary>
public class DialogLoading : DialogBase
{
    public override void Open()
    {
        base.Open();
        Transform.Spin(true);
    }

    public override void Close()
    {
        base.Close();
        Transform.Spin(false);
    }
}
