using Engine;
using Q7B3.UI;

/// <summary>What a step of a tutorial points at. Only the logic reads it.</summary>
[Stored]
public class GuideConfig
{
    public int moduleID, stepID;
    public List<Transform> highLightTransList = [];
    public B3ScrollGridView? scrollGridView;
    public Transform? maskTrans;
    public List<Transform> hideTransList = [];
}

public class GuideLink : Component
{
    public List<GuideConfig> guideConfigList = [];
}
