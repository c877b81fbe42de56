/*
 * Carries log lines from the threads that write them to rows on the screen. XLog2Screen only
 * queues a line; OnFrame empties the queue, and Log2Screen turns each line into coloured text in a
 * list of at most 150. ShowRows then fills the labels, but only if stringDirty is set and the
 * panel is active. Labels are thus touched only from OnFrame, not from the writing threads.
 */
using System.Collections.Concurrent;
using Engine;
using Q7B3;
using VTPublic.XLog;
using LogLevel = VTPublic.XLog.LogLevel;

namespace Utility;

/// <summary>The latest lines of the log file, on the screen. The first error opens it; while it is closed, only texts are kept.</summary>
public class LogPanelCtrl : Component
{
    public class LogData
    {
        public string text = "";
        /// <summary>
        /// Null until the row is first drawn. It then stays with its LogData and is reused, which
        /// limits the labels to 150.
        /// </summary>
        public Label? instance;
        public Label m_Prefab = null!;
    }

    const int _saveCount = 150;

    /// <summary>Nothing is added behind the first error, so that it stays in sight.</summary>
    public static bool ErrorInterdict = true;

    /// <summary>The template of a row.</summary>
    public Label prefab = null!;

    readonly LinkedList<LogData> _textQueue = [];
    SceneObject _panelObj = null!;
    Button _showPanelBtn = null!;
    bool _isShowPanel, _isError, stringDirty;

    protected override void OnCreated()
    {
        _panelObj = Transform.Find("LogPanel")!.Owner;
        _showPanelBtn = Transform.Child<Button>("ShowLogBtn");
        _showPanelBtn.Clicked.Add(ShowLogPanel);
        DisplayShowLogButton(false);
        Logger.logMessageReceived += XLog2Screen;
    }

    protected override void OnDestroyed() => Logger.logMessageReceived -= XLog2Screen;

    public void DisplayShowLogButton(bool isDisplay)
    {
        _showPanelBtn.Owner.Active = isDisplay;
        Show(isDisplay);
    }

    /// <summary>Opens it, or closes it.</summary>
    public void ShowLogPanel() => Show(!_isShowPanel);

    /// <summary>
    /// Opening also sets stringDirty, so that the next frame draws the texts gathered while the
    /// panel was closed.
    /// </summary>
    void Show(bool show) => _panelObj.Active = _isShowPanel = stringDirty = show;

    readonly ConcurrentQueue<(string Log, string? StackTrace, LogKind Kind)> _arrived = [];

    /// <summary>Runs on the thread that wrote the line.</summary>
    public void XLog2Screen(string log, string? stackTrace, LogLevel level)
    {
        LogKind? kind = level switch
        {
            LogLevel.LevelWarn => LogKind.Warning,
            LogLevel.LevelError or LogLevel.LevelFatal => LogKind.Error,
            LogLevel.LevelAll or LogLevel.LevelDebug or LogLevel.LevelInfo or LogLevel.LevelNone => LogKind.Log,
            _ => null,
        };
        // A level that the switch doesn't name gives null, and its line is dropped.
        if (kind != null) _arrived.Enqueue((log, stackTrace, kind.Value));
    }

    public void Log2Screen(string logString, string? stackTrace, LogKind logType)
    {
        if (_isError && ErrorInterdict) return;

        LinkedListNode<LogData> row = _textQueue.Count < _saveCount ? new(new LogData { m_Prefab = prefab }) : _textQueue.First!;
        if (row.List != null) _textQueue.Remove(row);
        _textQueue.AddLast(row);
        row.Value.text = logType switch
        {
            LogKind.Log => logString,
            LogKind.Warning => $"<color=yellow>{logString}</color>",
            _ => $"<color=red>{logString}\n{stackTrace}</color>",
        };
        // Only flags are set here; OnFrame makes the panel visible.
        if (logType is not (LogKind.Log or LogKind.Warning)) _isShowPanel = _isError = true;
        stringDirty = _isShowPanel;
    }

    protected override void OnFrame()
    {
        while (_arrived.TryDequeue(out var line)) Log2Screen(line.Log, line.StackTrace, line.Kind);
        if (!stringDirty) return;

        // Done before Active is checked below, so that the error which opens the panel is drawn in
        // the same frame. A published build doesn't open it by itself.
        if (_isError && !AppPublishConfig.isPublishMode) _panelObj.Active = _showPanelBtn.Owner.Active = true;
        stringDirty = false;
        if (_panelObj.Active) ShowRows();
    }

    void ShowRows()
    {
        int place = 1;    // behind the template
        foreach (LogData row in _textQueue)
        {
            if (row.instance == null) row.instance = Copy(row.m_Prefab, row.m_Prefab.Transform.Parent);
            row.instance.Owner.Active = true;
            row.instance.Text = row.text;
            // Set anew on each pass, because a reused row has moved from the front of the list to
            // its end and its label has to follow.
            row.instance.Transform.Index = place++;
        }
    }
}
