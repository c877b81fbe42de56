using Engine;
using VTPublic.UI;
using VTPublic.YhSdk.UI;
using static VTPublic.XQ.International.Misc;
using Ticker = VTPublic.YhSdk.UI.Common.Ticker;

namespace VTPublic.Cert.UI
{
    /// <summary>The tip of these dialogs, which shows among the library's toasts.</summary>
    public class CertTips : FadingTip
    {
        public static float msgFadeTicker;

        private protected override ref float SecondsLeft => ref msgFadeTicker;

        public void PopMsg(string msg, float time, Transform parent, Dictionary<string, string>? paramDict)
        {
            Transform.SetParent(parent, false);
            Transform.LocalScale = Vector3.one;
            Show(msg, time, paramDict);
        }
    }

    /// <summary>Stands from a request until the next answer, a lost line or a long silence. An answer that comes later still counts.</summary>
    public class Loading : DialogBase
    {
        const float SecondsToAnswer = 10, ToastSeconds = 3;

        float _waited;

        public override void Open(object[] args)
        {
            base.Open(args);
            _waited = 0;
            Transform.Spin(true);
        }

        public override void Close()
        {
            base.Close();
            Transform.Spin(false);
        }

        protected override void OnFrame()
        {
            _waited += Clock.Delta;
            bool timedOut = _waited >= SecondsToAnswer;
            if (timedOut) CertUIManager.PopMsg(ScanToken("网络连接超时，请重试"), null, ToastSeconds);
            if (timedOut || Utils.GetPubInterface().IsOffline()) CertUIManager.CloseDialog(this);
        }
    }
}

namespace VTPublic.Cert.UI.Common
{
    /// <param name="onUpdate">Gets the seconds left, rounded up, each frame.</param>
    public class Timer(Action? onStart, Action<int>? onUpdate, Action? onEnd)
    {
        Ticker? _run;
        float maxTime;

        public void SetMaxTime(float seconds) => maxTime = seconds;

        public void Start()
        {
            _run = new Ticker(maxTime, onStart, onUpdate, onEnd);
            _run.Start();
        }

        public void Update() => _run?.Update();
    }

    /// <summary>A button that gives way to a count-down, which goes on while its dialog is closed.</summary>
    public class ButtonCountdownConfirm : Component
    {
        PubText txtBanContent = null!;
        Image banImage = null!;
        Timer? timer;
        Action? endAction;
        int iCountDownTime;

        public void Register(Action action, Action? endAction, Image banImage)
        {
            Owner.GetComponent<Button>()!.OnClick(action);
            (this.endAction, this.banImage, txtBanContent) = (endAction, banImage, banImage.Owner.FindBelow<PubText>(inactive: true)!);
            if (timer == null) CertUIManager.RegisterUpdateAction(CertUpdate);
            timer = new Timer(OnCooldownStart, OnCooldownUpdate, OnCooldownEnd);
        }

        public void UnRegister()
        {
            Owner.GetComponent<Button>()!.Clicked.Clear(stored: true);
            endAction = null;
        }

        void CertUpdate() => timer!.Update();

        public void StartCountDown(float countdownTime)
        {
            timer!.SetMaxTime(countdownTime);
            timer.Start();
        }

        /// <summary>Positive while it runs.</summary>
        public int GetCountDownTime() => iCountDownTime;

        public void OnCooldownStart() => (Owner.Active, banImage.Owner.Active) = (false, true);

        public void OnCooldownUpdate(int ticker)
        {
            if (ticker == iCountDownTime) return;

            iCountDownTime = ticker;
            txtBanContent.SetKey(ScanToken("{0}秒后重试"), new() { ["{0}"] = $"{ticker}" });
        }

        public void OnCooldownEnd()
        {
            (Owner.Active, banImage.Owner.Active) = (true, false);
            endAction?.Invoke();
        }
    }
}
