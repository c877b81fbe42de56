using System.Collections;
using System.Globalization;
using Engine;
using VTPublic.UI;
using VTPublic.XQ.International;

/// <summary>Tabs that can't be changed again for a while, since each change asks the server for something.</summary>
public class WaitTabGroup : TabGroup
{
    /// <summary>Hears of each tab that was accepted, save the first.</summary>
    public Action<int>? SetChkCallback;

    float m_WaitTime;           // seconds
    readonly WaitSeconds m_Wait1Second = new(1);
    SceneTask? m_HandleCo;
    int m_CurWaitTime;          // whole seconds left
    int m_PreIndex;             // the tab accepted last
    bool m_IsInit;
    bool _accepting;            // the tabs tell of what the group itself does to them

    public void Init(int index)
    {
        m_IsInit = false;
        Init(SetChk, index);
    }

    public void SetWaitTime(float seconds) => m_WaitTime = seconds;

    public override void SetChk(int index, bool isOn)
    {
        if (_accepting) return;
        if (m_HandleCo is { Done: false })
        {
            base.SetChk(m_PreIndex, true);
            if (index != m_PreIndex && isOn) TellToWait();
            return;
        }
        if (!isOn && AnyTabsOn()) return;    // another tab has closed it

        if (m_IsInit) m_HandleCo = StartTask(HandleSetChk(index));
        m_PreIndex = index;
        _accepting = true;
        try { base.SetChk(index, true); }
        finally { _accepting = false; }
        m_IsInit = true;
    }

    void TellToWait()
    {
        string text = Misc.GetPubLan(Misc.ScanToken("操作过于频繁，请{0}秒后再试"));
        TipsManager.Instance.EasyShowPrompt(text.Replace("{0}", m_CurWaitTime.ToString(CultureInfo.InvariantCulture)));
    }

    IEnumerator HandleSetChk(int index)
    {
        m_CurWaitTime = (int)m_WaitTime;
        SetChkCallback?.Invoke(index);
        for (int passed = 0; passed < m_WaitTime; passed++)
        {
            yield return m_Wait1Second;
            m_CurWaitTime--;
        }
    }
}
