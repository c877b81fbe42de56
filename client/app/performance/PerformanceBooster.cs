using VTPublic;

namespace PerformanceBoost;

public interface IPerformanceBoost
{
    void EnableCPUBoost(bool isEnable);
    void EnableGPUBoost(bool isEnable);
}

/// <summary>Has the device run faster for a while, where a platform brings a way to do so. None does yet.</summary>
public class PerformanceBooster : Singleton<PerformanceBooster>
{
    IPerformanceBoost? m_Booster;

    public void EnableCPUBoostMode(bool isEnable) => m_Booster?.EnableCPUBoost(isEnable);

    public void EnableGPUBoostMode(bool isEnable) => m_Booster?.EnableGPUBoost(isEnable);
}
