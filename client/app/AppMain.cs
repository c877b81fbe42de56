using Engine;
using LogicGame;
using Q7B3.Res;
using ScriptHost;
using VTPublic.UI;

namespace Q7B3;

public delegate ILogicMain GameStarterHandler();

/// <summary>The main object, from the end of the update on: it starts the game's logic and moves it on.</summary>
public partial class AppMain : Component
{
    static AppMain? m_AppMainInstance;

    /// <summary>Null before it is made, and if it could not start.</summary>
    public static ILogicMain? logic { get; private set; }
    public static CoroutineUtility coroutineUtility { get; private set; } = null!;

    /// <summary>Makes another logic than the module's.</summary>
    public static GameStarterHandler? gameStarterHandler;

    public static bool isEditor;

    /// <summary>The game is quitting.</summary>
    public static bool gameEnd;

    protected override void OnCreated()
    {
        Q7B3PubInterface.Instance.Register();
        InitVTBugly();
        m_AppMainInstance = this;
        ResManager.CreateInstance();
        coroutineUtility = new CoroutineUtility(this);
        EngineLog.LogWarning("游戏启动");
        Device.StayAwake = true;
        Owner.KeepOverLoads = true;
        (isEditor, gameEnd) = (false, false);

        StartLogic();
        InitPubCanvas();
        VTPublic.Vuzoz.VuzozManager.Init("");
        DebugRedirect.forceAddStackInfo = AppPublishConfig.config.logAddStack;
        EngineLog.LogWarning("Init AppMain Finished.");
    }

    void StartLogic()
    {
        logic = gameStarterHandler?.Invoke() ?? new ILLogic();
        EngineLog.Log("GameStarterType:" + logic.GetType().FullName);
        try
        {
            ResManager.Instance.EvenIfPatchedBadly(logic.Init, undo: ScriptHostManager.GiveUpModule);
        }
        catch
        {
            (logic, Enabled) = (null, false);    // or each frame would fail again
            throw;
        }
        EngineLog.LogWarning("GameStarter Init Finished.");
    }

    /// <summary>Lets the game show itself in its first scene. If it can't with patched files, its logic begins anew with the packaged ones.</summary>
    internal static void EnterGame()
    {
        bool isAnother = false;
        ResManager.Instance.EvenIfPatchedBadly(() =>
        {
            if (isAnother) logic!.Init();
            ResManager.Instance.sceneLoader.LoadScene("Login");
            logic!.OnInitGameFinished();
        }, undo: () =>
        {
            ScriptHostManager.GiveUpModule();
            isAnother = true;
        });
    }

    static void InitPubCanvas()
    {
        TipsManager.Instance.InitTipsManager();
        Scene.Find("TipsManager")!.GetComponent<CanvasScaler>()!.Match = 1;
        PanelManger.Instance.Initialize(null, -1);
        EngineLog.LogWarning("Init Pub Canvas Finished.");
    }

    /// <summary>While it is off, the logic gets no frames, ticks and fixed steps.</summary>
    public static void SetEnable(bool enable)
    {
        if (m_AppMainInstance != null) m_AppMainInstance.Enabled = enable;
    }

    // The logic moves on in ticks. Each comes with a frame and carries all the time since the last one; none is made up for.

    /// <summary>Ticks a second; the logic may change it.</summary>
    public static int logicFrameRate = 30;

    /// <summary>Seconds that the running tick stands for, scaled and not.</summary>
    public static float logicDeltaTime, logicUnscaledDeltaTime;

    /// <summary>The shortest time from tick to tick, in whole hundredths of a second: 0.03 for 30 a second.</summary>
    static float m_UpdateTimeGap => (int)(1f / logicFrameRate * 100) / 100f;

    float m_RecordLogicDeltaTime, m_RecordUnscaledLogicDeltaTime;
    double m_EndFrameTime;

    protected override void OnFrame()
    {
        logic!.EngineUpdate();
        LogicGameMgr.Update();

        m_RecordLogicDeltaTime += Clock.Delta;
        m_RecordUnscaledLogicDeltaTime += Clock.RealDelta;
        if (Clock.RealTime - m_EndFrameTime < m_UpdateTimeGap) return;

        (logicDeltaTime, logicUnscaledDeltaTime) = (m_RecordLogicDeltaTime, m_RecordUnscaledLogicDeltaTime);
        logic.LogicUpdate();
        m_RecordLogicDeltaTime = m_RecordUnscaledLogicDeltaTime = 0;
        m_EndFrameTime = Clock.RealTime;
    }

    protected override void OnAfterFrame() => ResManager.Instance.Update();

    protected override void OnFixedStep() => logic!.FixedUpdate();

    protected override void OnPause(bool paused)
    {
        EngineLog.Log("Appmain::OnApplicationPause=" + paused);
        logic?.OnApplicationPause(paused);
    }

    protected override void OnQuit()
    {
        EngineLog.Log("Appmain::OnApplicationQuit!!!");
        gameEnd = true;
        try
        {
            logic?.OnApplicationQuit();
        }
        finally
        {
            LogicGameMgr.ExitGame();
            if (!LogicGameMgr.WaitForEnd()) EngineLog.LogWarning("The match logic does not end");
            Release();
        }
    }

    static void Release()
    {
        EngineLog.Log("Appmain::OnDestroy!!!");
        PyBridge.PyBridge.Rlease();
        ScriptHostManager.ReleaseAssembly();
        NetworkChecker.Instance.DisconnectNetwork();
        SwitchKeyboardManager.DestroyInstance();
        ResManager.Instance.Release(true);
        EngineLog.Log("Appmain::OnApplicationQuitDone!!!");
    }
}
