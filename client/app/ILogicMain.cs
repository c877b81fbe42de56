using Engine;
using Q7B3.UI;

namespace Q7B3;

/// <summary>What the main object asks of the game logic.</summary>
public interface ILogicMain
{
    void Init();
    void EngineUpdate();
    /// <summary>Runs at a fixed rate below that of the frames.</summary>
    void LogicUpdate();
    void FixedUpdate();
    /// <summary>The login screen has been asked for.</summary>
    void OnInitGameFinished();
    void OnApplicationQuit();
    void OnApplicationPause(bool pause);
    /// <summary>Milliseconds.</summary>
    int GetNetLatency();
    string? GetGSTime();
    RichTextItem? GetRichTextItem(RichTextTagType tagType, object[] TagInfo);
    float GetMePropValue(int dropTypeEnumValue);
    Vector3 GetMePos();
}
