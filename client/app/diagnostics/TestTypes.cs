using Engine;

// Types without behaviour, for test scenes and test scripts to name.

public class TestManager : Component
{
    [Stored]
    public class TestUnit
    {
        public int maxCount = 6;
        public float interval = 2;
        public Vector3 offset;
        public SceneObject? target;
    }

    public List<Component> components = [];
    public List<TestUnit> testUnits = [];
}

public class TestMono : Component { }

public class CertMonoHotfix : Component { }

[AttributeUsage(AttributeTargets.All)]
public class ILTestAttribute : Attribute { }
