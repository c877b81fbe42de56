/*
 * Compares the frame rate and memory figures of its owner's other components with those last
 * shown, each frame, and rewrites the label when one differs. Latency and server time are not
 * compared: they come along with any rewrite, at the latest on every 30th counted frame. OnStarted
 * has to find the components and the label before OnFrame can use them.
 */
using System.Globalization;
using Engine;
using Q7B3;

namespace Utility;

/// <summary>A line of figures for developers: frame rate, memory, latency, version and the server's time.</summary>
public class SystemInfoDisplay : Component
{
    const int FramesBetweenRefreshes = 30;

    string display = "  FPS: {0}    totalMemory: {1:0.00}m    mono: {2:0.00}m    ping: {3}ms    B3{4}: {5}  GSTime:{6}";
    MemoryProfiler _memoryProfiler = null!;
    FPSCounter _fpsCounter = null!;
    CountGSTime countGSTime = null!;
    Label _text = null!;

    // What the line shows
    int _currentFps, _ping;
    float _totalMemory, _monoMemory;
    string GSTime = "";

    int _frameNum;

    protected override void OnStarted()
    {
        _memoryProfiler = Owner.GetComponent<MemoryProfiler>()!;
        _fpsCounter = Owner.GetComponent<FPSCounter>()!;
        countGSTime = Owner.GetComponent<CountGSTime>()!;
        _text = Transform.Child<Label>("DebugText");
        // Format ignores surplus arguments, so Refresh can still pass all seven to this shorter
        // text.
        if (AppPublishConfig.isPublishMode) display = "  FPS: {0}";
    }

    protected override void OnFrame()
    {
        // Frames with a hidden label are not counted either.
        if (!_text.Owner.Active) return;

        bool changed = _currentFps != _fpsCounter.currentFps || _totalMemory != _memoryProfiler.totalMemory || _monoMemory != _memoryProfiler.monoMemory;
        // The increment stands first, so it also runs when changed is true; from 29 it gives 30,
        // which refreshes.
        if ((++_frameNum % FramesBetweenRefreshes == 0 || changed) && !AppPublishConfig.isApprovalMode) Refresh();
    }

    void Refresh()
    {
        (_currentFps, _totalMemory, _monoMemory) = (_fpsCounter.currentFps, _memoryProfiler.totalMemory, _memoryProfiler.monoMemory);
        (_ping, GSTime) = (AppMain.logic?.GetNetLatency() ?? 0, countGSTime.currentGSTime);
        _text.Text = string.Format(CultureInfo.InvariantCulture, display,
            _currentFps, _totalMemory, _monoMemory, _ping, AppPublishConfig.config.versionName, App.Options.Version, GSTime);
    }
}
