using Engine;

[Stored]
public class SceneLinkItem
{
    public string key = "";
    public SceneObject? go;
}

/// <summary>The objects of a scene that the game logic reaches for.</summary>
public class SceneLink : Component
{
    public List<SceneLinkItem> links = [];
}

/// <summary>How the items of an opened box come out. Times are seconds.</summary>
public class BoxConfig : Component
{
    public float showItemDelay = 2, showNextItemInterval = 0.15f, fx2ItemTime = 0.5f, itemMagnifyTime = 0.15f;
    public Vector3 fxStartOffset = new(0.1f, 0.1f, 0.1f);
    public Curve curve = Curve.Linear(0, 0, 1, 1);
}

public class NetSizeConfig : Component
{
    public float netHalfW, netHalfH;
    public Vector3 center;
    public SceneObject? m_NetObj;
}

public class CameraGroupObjSave : Component
{
    public SceneObject? watchGroup;
}

[Stored]
public class EnumKey
{
    public string name = "";
    public int value;
}

// Marks that templates may carry

public class BoneTest : Component;

public class EasyPause : Component;

public class TestCompression : Component;

public class @test : Component
{
    public List<Button?> child = [];
    public float height, width;
}
