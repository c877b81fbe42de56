/*
 * Names a timeline by its path and hands out the loaded asset; playing it is left to the inherited
 * logic.
 */
using Engine;
using Q7B3.Res;
using Q7B3.UI.UIAnimation.Clip;

namespace Q7B3.UI.UIAnimation.Timeline;

[Stored]
public class UITimelineCom : UIAnimationClip
{
    public string timelineAssetPath = "";

    Engine.Timeline? m_TimelineAsset;

    public override UIAnimationClipType clipType => UIAnimationClipType.Timeline;

    /// <summary>Loaded when it is first asked for.</summary>
    public Engine.Timeline? timeline
    {
        get
        {
            // With an empty path the result stays null; a load that gave null is tried again on
            // the next read.
            if (m_TimelineAsset == null && timelineAssetPath != "") m_TimelineAsset = ResManager.Instance.Load<Engine.Timeline>(timelineAssetPath, false);
            return m_TimelineAsset;
        }
    }
}
