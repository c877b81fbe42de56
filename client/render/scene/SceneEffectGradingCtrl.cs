/*
 * Maps each device tier to the object groups it shows. OnStarted reads the tier, switches the
 * groups on or off by that table and gives the listed renderers their material. OnFrame compares
 * the tier with the one applied last and runs OnStarted again when they differ. Release empties
 * the lists and the table, after which a tier change finds nothing to switch.
 */
using Engine;
using Utility;

/// <summary>Gives a scene the objects and materials of the device's tier, also when that changes.</summary>
public class SceneEffectGradingCtrl : Component
{
    [Stored]
    public class MatConfigObjects
    {
        public SceneObject? target;
        public Material? LowMaterial, MiddleMaterial, HighMaterial;
    }

    /// <summary>From that tier up.</summary>
    public List<SceneObject?> LowObjects = [], MiddleObjects = [], HighObjects = [];

    public List<SceneObject?> OnlyLowObjects = [], OnlyMiddleObjects = [];
    public List<MatConfigObjects> MaterialConfigObjs = [];

    readonly Dictionary<DeviceLevel, List<SceneObject?>[]> _listConfig = [];
    List<SceneObject?>[] _allLists = [];
    DeviceLevel _level;
    bool _isStarted;

    protected override void OnCreated()
    {
        // The table holds the lists themselves, and OnStarted finds them by reference. Members
        // added later are therefore seen, but a new list put in one of the fields is not.
        _listConfig[DeviceLevel.High] = [LowObjects, MiddleObjects, HighObjects];
        _listConfig[DeviceLevel.Mid] = [LowObjects, MiddleObjects, OnlyMiddleObjects];
        _listConfig[DeviceLevel.Low] = [LowObjects, OnlyLowObjects];
        _allLists = [LowObjects, MiddleObjects, HighObjects, OnlyLowObjects, OnlyMiddleObjects];
    }

    protected override void OnStarted()
    {
        _level = DeviceLevelTool.GetDeviceLevel();
        // A tier without an entry gets an empty array, which hides all the groups.
        List<SceneObject?>[] shown = _listConfig.GetValueOrDefault(_level, []);
        // Groups are switched in the order of _allLists, so an object in several takes the state
        // of the last: one in LowObjects and OnlyLowObjects is hidden on High.
        foreach (List<SceneObject?> group in _allLists) SetActive(group, shown.Contains(group));
        foreach (MatConfigObjects entry in MaterialConfigObjs) SetMaterial(entry);
        _isStarted = true;
    }

    protected override void OnFrame()
    {
        if (_isStarted && DeviceLevelTool.GetDeviceLevel() != _level) OnStarted();
    }

    public static void SetActive(List<SceneObject?> group, bool active)
    {
        foreach (SceneObject? member in group)
            if (member != null) member.Active = active;
    }

    void SetMaterial(MatConfigObjects entry)
    {
        Renderer? renderer = entry.target.Living()?.GetComponent<Renderer>();
        if (renderer == null || !_listConfig.ContainsKey(_level)) return;

        Material? material = _level switch { DeviceLevel.Low => entry.LowMaterial, DeviceLevel.Mid => entry.MiddleMaterial, _ => entry.HighMaterial };
        // Replaces the first slot and keeps the rest; the array is assigned as a whole.
        renderer.SharedMaterials = [material, .. renderer.SharedMaterials.Skip(1)];
    }

    /// <summary>From now on the scene stays as it is.</summary>
    public void Release()
    {
        foreach (List<SceneObject?> group in _allLists) group.Clear();
        MaterialConfigObjs.Clear();
        _listConfig.Clear();
        _allLists = [];
    }
}
