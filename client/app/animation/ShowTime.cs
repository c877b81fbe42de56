/*
 * Describes the cut scenes of a match: the timeline, the objects to bind to its tracks, the
 * camera's start and the places of the players with what they hold. The assets are stored data
 * that other code reads and plays. Only AnimHook acts by itself, since it loads its weapon when
 * somebody asks for it.
 */
using Engine;
using Q7B3.Res;

namespace Q7B3.ShowTime;

public enum ShowTimeType { Begin, MVP, Quarter }

/// <summary>A cut scene of a match.</summary>
public class ShowTimeAnimAsset : DataAsset
{
    public bool isApparelSeries;
    public int seriesId;
    public ShowTimeType timeLineType;
    public Timeline? timeLine;
    public bool hideNet;
    public PlayerPosData[] playerPosData = [];
    public string timeLinePath = "";
    public List<ControlTrackConfig> controlTrackConfigs = [];
    public List<ActivationTrackConfig> activationTrackConfigs = [];
    public Vector3 cameraStartPos;
    public Quaternion cameraStartRot = Quaternion.identity;

    /// <summary>
    /// Private but stored all the same because of the attribute; other code goes through the
    /// methods below.
    /// </summary>
    [Stored] Vector3 m_MvpPos;
    [Stored] Quaternion m_MvpRot = Quaternion.identity;

    public void SetMvpPos(Vector3 position) => m_MvpPos = position;
    public Vector3 GetMvpPos() => m_MvpPos;

    public void SetMvpRot(Quaternion rotation) => m_MvpRot = rotation;
    public Quaternion GetMvpRot() => m_MvpRot;
}

/// <summary>
/// Being a struct without initial values, a default entry has null for its names and not an empty
/// array.
/// </summary>
[Stored]
public struct ControlTrackConfig
{
    public int controlTrackId;
    public string[] bindTransformNames;
}

[Stored]
public struct ActivationTrackConfig
{
    public int activationTrackId;
    public string bindingObjectName;
}

[Stored]
public class PlayerPosData
{
    /// <summary>0 "女性", 1 "男性".</summary>
    public int sex;
    /// <summary>
    /// The rotation is kept as three numbers here, unlike the quaternions of ShowTimeAnimAsset.
    /// </summary>
    public Vector3 position, rotation;
    public AnimHook[] animHooks = [];
}

/// <summary>Something that a player holds in a cut scene.</summary>
[Stored]
public class AnimHook
{
    public string weaponPointName = "";
    public Vector3 weaponPos, weaponRotation, weaponScale;
    public string weaponPath = "";
    /// <summary>
    /// Not marked as stored; it only remembers what the getter below has loaded.
    /// </summary>
    SceneObject? m_WeaponObj;

    /// <summary>Loaded at its first use; after a failure, at the next.</summary>
    public SceneObject? weaponObject
    {
        get
        {
            // With an empty path nothing is loaded and the result is null. A failed load leaves
            // the field null, and that is what makes the next call try again.
            if (m_WeaponObj == null && !string.IsNullOrEmpty(weaponPath)) m_WeaponObj = ResManager.Instance.Load<SceneObject>(weaponPath);
            return m_WeaponObj;
        }
    }
}

public class OpeningShowTime : Component
{
    public TimelineDirector? sceneDirector;

    /// <summary>They move objects of the scene along their paths.</summary>
    public List<DollyCart?> sceneObjsTweenPaths = [];
}
