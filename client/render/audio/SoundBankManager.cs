using Engine;
using Q7B3.Res;
using static Engine.SoundEngine;

namespace VTPublic.Audio;

/// <summary>
/// The game's one way to sound. The interface's bank is built in and comes with the sound engine, so a click needs no resource
/// manager; all others are resources, which patches can replace.
/// </summary>
public class SoundBankManager : Component
{
    static SoundBankManager? instance;

    SceneObject SoundBankManagerObj => Owner;
    SoundEngine _engine = null!;

    /// <summary>Whoever moves the camera moves it along.</summary>
    public SoundListener SoundBankListener { get; private set; } = null!;

    public static SoundBankManager Instance
    {
        get
        {
            if (instance != null) return instance;

            EngineLog.Log("InitSoundBankManager");
            instance = new SceneObject("SoundBankManager").AddComponent<SoundBankManager>();
            instance.Init();
            return instance;
        }
    }

    void Init()
    {
        _engine = Copy(Bundle.BuiltIn.Load<SceneObject>("Extend/SoundBankInit")!, Transform).GetComponent<SoundEngine>()!;
        EngineLog.Log("Create soundBankInitGo done");

        var listener = new SceneObject("SoundBankListener", Transform);
        EngineLog.Log("Create Listener done");
        listener.AddComponent<SoundEmitter>();
        SoundBankListener = listener.AddComponent<SoundListener>();
        SoundBankListener.MakeDefault();
        EngineLog.Log("Create soundBankInitGo done");

        SoundBankPool = new SceneObject("SoundBankPool", Transform);
        SoundBankManagerObj.KeepOverLoads = true;
    }

    public void Stop()
    {
        UnloadAllBank();
        _engine.StopAll();
        foreach (uint playing in PlayingObjMap.Keys.ToList()) RemoveObjToPool(playing);
    }

    // Banks

    /// <summary>Also those that are on their way, or could not be loaded.</summary>
    public List<string> BankList { get; } = [];

    readonly Dictionary<string, SoundBank> _loaded = [];

    /// <param name="isAsync">The bank's events are there from the next frame on.</param>
    public void LoadBank(string bankName, bool isAsync = false)
    {
        EngineLog.Log("SoundBank加载Bank:" + bankName);
        if (string.IsNullOrEmpty(bankName) || BankList.Contains(bankName)) return;

        BankList.Add(bankName);
        if (isAsync) App.Post(() => Load(bankName));
        else Load(bankName);
    }

    void Load(string bankName)
    {
        if (!BankList.Contains(bankName) || _loaded.ContainsKey(bankName)) return;

        // Static, since no template refers to it and the cache would let it go. But past that cache, which would keep an unloaded one.
        ResManager resources = ResManager.Instance;
        ResUtility.AnalyzeLocalPath($"Sound/{ResUtility.GetSoundBankDirName()}/{bankName}", out string abName, out string assetName);
        SoundBank? bank = resources.LoadAB(abName, isStatic: true).ab.Living()?.Load<SoundBank>(assetName);
        if (bank != null) _engine.Load(_loaded[bankName] = bank);
        else EngineLog.LogWarningFormat("There is no sound bank {0}", bankName);
    }

    public void UnLoadBank(string bankName)
    {
        if (BankList.Remove(bankName) && _loaded.Remove(bankName, out SoundBank? bank)) _engine.Unload(bank);
    }

    public void UnloadAllBank()
    {
        while (BankList.Count > 0) UnLoadBank(BankList[0]);
    }

    // Events. The answer is the playing id, or 0.

    public uint PostEvent(uint eventId, SceneObject gameObject, SoundCallback? callback = null) => _engine.Post(eventId, gameObject, callback);

    public uint PostEvent(string eventName, SceneObject gameObject, SoundCallback? callback = null)
    {
        uint playing = PostEvent(IdOf(eventName), gameObject, callback);
        if (playing == 0) EngineLog.LogWarningFormat("There is no sound {0}", eventName);
        return playing;
    }

    public void PostUIEvent(uint eventId) => PostEvent(eventId, SoundBankListener.Owner);
    public void PostUIEvent(string eventName) => PostEvent(eventName, SoundBankListener.Owner);

    public void Post3DEvent(uint eventId, SceneObject gameObject) => PostEvent(eventId, gameObject);
    public void Post3DEvent(string eventName, SceneObject gameObject) => PostEvent(eventName, gameObject);

    public void ExecuteActionOnEvent(string eventName, int actionType) => ExecuteActionOnEvent(IdOf(eventName), actionType);

    /// <param name="actionType">1 stop, 2 pause, 3 resume, 4 break, 5 release envelope.</param>
    public void ExecuteActionOnEvent(uint eventId, int actionType) => _engine.Execute(eventId, (SoundAction)(actionType - 1));

    // Events at a place, on emitters of a pool

    SceneObject SoundBankPool = null!;
    readonly List<SceneObject> PoolList = [];
    readonly Dictionary<uint, SceneObject> PlayingObjMap = [];

    public void Post3DEventInPos(uint eventId, Vector3 position)
    {
        SceneObject emitter = GetObjAndSetPos(position);
        Lend(emitter, PostEvent(eventId, emitter, EndCallback));
    }

    public void Post3DEventInPos(string eventName, Vector3 position)
    {
        SceneObject emitter = GetObjAndSetPos(position);
        Lend(emitter, PostEvent(eventName, emitter, EndCallback));
    }

    void Lend(SceneObject emitter, uint playingID)
    {
        if (playingID != 0) PlayingObjMap[playingID] = emitter;
        else PoolList.Add(emitter);
    }

    public SceneObject GetObjAndSetPos(Vector3 position)
    {
        SceneObject emitter = GetGameObj();
        emitter.Transform.Position = position;
        return emitter;
    }

    public SceneObject GetGameObj()
    {
        if (PoolList.Count == 0) return new SceneObject("SoundBankObj", SoundBankPool.Transform);

        SceneObject oldest = PoolList[0];
        PoolList.RemoveAt(0);
        return oldest;
    }

    public void EndCallback(object? cookie, SoundNotice type, object? info)
    {
        if (type == SoundNotice.EndOfEvent && info is SoundEventInfo ended) RemoveObjToPool(ended.PlayingId);
    }

    /// <summary>An emitter that <see cref="ClearPool"/> has destroyed meanwhile does not come back.</summary>
    public void RemoveObjToPool(uint playingID)
    {
        if (PlayingObjMap.Remove(playingID, out SceneObject? emitter) && emitter != null) PoolList.Add(emitter);
    }

    public void ClearPool()
    {
        if (PoolList.Count == 0) return;

        while (SoundBankPool.Transform.Count > 0) DestroyNow(SoundBankPool.Transform[0].Owner);
        PoolList.Clear();
    }

    // Parameters

    /// <param name="idOutput">0 is the main output, and there is no other.</param>
    public void SetVolume(ulong idOutput, float volume)
    {
        if (idOutput == 0) AudioOutput.Volume = volume;
    }

    public void SetState(uint stateGroup, uint state) => _engine.SetState(stateGroup, state);
    public void SetState(string stateGroup, string state) => SetState(IdOf(stateGroup), IdOf(state));

    public void SetSwitch(uint switchGroup, uint switchState, SceneObject gameObject) => SoundEngine.SetSwitch(switchGroup, switchState, gameObject);
    public void SetSwitch(string switchGroup, string switchState, SceneObject gameObject) => SetSwitch(IdOf(switchGroup), IdOf(switchState), gameObject);

    public void SetRTPCValue(uint id, float value, SceneObject? gameObject) => _engine.SetParameter(id, value, gameObject);
    public void SetRTPCValue(string name, float value, SceneObject? gameObject = null) => SetRTPCValue(IdOf(name), value, gameObject);
}

public static class UserSetting
{
    public const string PackageFolder = "SoundBank";
}
