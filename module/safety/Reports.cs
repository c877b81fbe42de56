using Engine;
using Q7B3.UI;
using VTPublic.Report;
using VTPublic.UI;
using VTPublic.XQ.NetReport;

namespace Q7B3;

/// <summary>A tap on another player's line offers to report him, with what he has said as evidence.</summary>
class Reports : Feature
{
    const string Channel = "世界";

    SceneObject? _offer;

    public override void Init()
    {
        NetReport.CreateInstance();
        ReportModule.Instance.SetReportDlg(true);
        NetReport.OnMSG_OpenReportDlgCallback = (player, name) =>
        {
            if (_asks && _asked == null) return;    // nor does the next, if he has asked twice

            _asks = false;
            Open(player, name);
        };
        Chat.LineTapped += Offer;
    }

    public override void OnLeft() => PanelManger.Instance.ClosePanel<ReportPanel>();

    void Offer(ChatLine line, Transform beside)
    {
        bool wasHere = _offer != null && _offer.Transform.Parent == beside;
        EngineObject.Destroy(_offer);
        if (wasHere) return;

        _offer = GameView.Copy("UI/Prefabs/Chat/BtnReport", beside);
        _offer.GetComponent<B3Button>()!.Clicked.Add(() => Begin(line));
    }

    /// <summary>The dialog in which the player waits for the server. If he leaves it, the answer opens nothing elsewhere.</summary>
    ChatDialog? _asked;
    bool _asks;

    void Begin(ChatLine tapped)
    {
        _asked = _offer!.FindAbove<ChatDialog>();
        _asks = _asked != null;
        EngineObject.Destroy(_offer);
        NetReport.C2SApplyOpenReport(tapped.Sender, tapped.Name);
    }

    /// <summary>The evidence is gathered only now, since the dialog puts the name of the server's answer to whatever it is given.</summary>
    static void Open(int player, string name)
    {
        List<ReportModule.Evidence> said = [];
        foreach (ChatLine line in Chat.Lines)
        {
            if (line.Sender != player) continue;

            ReportModule.Evidence evidence = line.Kind.AsEvidence(line);
            evidence.iTime = line.Time;
            evidence.sChannelName = Channel;
            evidence.sRoleName = line.Name;
            said.Add(evidence);
        }
        ReportModule report = ReportModule.Instance;
        report.SetEvidence(said);
        report.SetChannelName(Channel);
        report.SetPublicChannel([Channel]);
        report.OpenReportDlg(player, name);
    }
}
