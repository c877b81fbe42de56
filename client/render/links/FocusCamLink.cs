using Engine;
using Q7B3;

namespace Effect;

/// <summary>The camera that an effect brings along.</summary>
public class FocusCamLink : Component
{
    public VirtualCamera? cam;
    public CameraRigTimelineCart? cart;
}
