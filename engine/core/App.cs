namespace Engine;

/// <summary>Starts the engine, moves it on by frames and ends it. One engine at a time runs in a process.</summary>
public static class App
{
    static bool _quitting;
    static bool _inFrame;

    // Fixed steps that scaled time still asks for, in seconds.
    static double _fixedTime;

    /// <summary>For any thread.</summary>
    public static AppOptions Options { get; private set; } = new();

    public static bool Running { get; private set; }

    public static string EngineVersion { get; } = typeof(App).Assembly.GetName().Version!.ToString(3);

    public static Random Random { get; set; } = Random.Shared;

    public static event Action? LowMemory;

    public static void Start(AppOptions options)
    {
        if (Running) throw new InvalidOperationException("The engine runs already");

        using MainThreadContext.Scope scope = MainThreadContext.Enter();
        Options = options;
        Running = true;
        try
        {
            PlatformFrame.Start(options);
            DrawFrame.Start(options);
            AssetFrame.Start(options);
            AudioFrame.Start(options);
            InputFrame.Start();
            CanvasFrame.Start();
            if (options.FirstScene != "") Scene.Load(options.FirstScene);
            Scene.Change();
        }
        catch
        {
            Stop();
            throw;
        }
    }

    /// <summary>The window's loop: up to 60 frames a second, each counted as a second at most. Answers the program's exit code.</summary>
    public static int Run()
    {
        RunFor(double.PositiveInfinity);
        return 0;
    }

    /// <param name="seconds">After these it ends, though the engine may still run.</param>
    internal static void RunFor(double seconds)
    {
        Clock.Measure(true);
        double last = Clock.RealTime, end = last + seconds;
        while (Running && last < end)
        {
            double now = Clock.RealTime;
            Step((float)Math.Min(now - last, 1));
            last = now;
            if (Running) DrawFrame.WaitForNext();
        }
        Clock.Measure(false);
    }

    /// <summary>One frame that takes the time given. Tests call this by hand.</summary>
    public static void Step(float seconds)
    {
        if (!Running || _inFrame) throw new InvalidOperationException(Running ? "A frame can't run inside another" : "The engine does not run");

        using MainThreadContext.Scope scope = MainThreadContext.Enter();
        _inFrame = true;
        try
        {
            RunFrame(seconds);
        }
        finally
        {
            _inFrame = false;
        }
        if (_quitting) Stop();
    }

    static void RunFrame(float seconds)
    {
        Clock.Advance(seconds);
        Hooks.StartNewcomers();
        Mailbox.Deliver();
        InputFrame.Update();
        CanvasFrame.DispatchEvents();
        RunFixedSteps();
        Hooks.Frame.Run(static c => c.OnFrame());
        TaskList.Run();
        MotionFrame.Update();
        Hooks.AfterFrame.Run(static c => c.OnAfterFrame());
        AudioFrame.Update();
        EngineObject.RemoveDoomed();
        Hooks.DropDestroyed();
        Preferences.StoreLater();
        DrawFrame.Show();
        if (Scene.IsChanging) Scene.Change();
        else Draw();
    }

    static void RunFixedSteps()
    {
        // Frame times are rounded: without some leeway, a frame as long as a step would miss it now and then.
        const double Leeway = 1e-6;

        _fixedTime += Clock.Delta;
        while (_fixedTime >= Clock.FixedStep - Leeway)
        {
            _fixedTime -= Clock.FixedStep;
            Hooks.FixedStep.Run(static c => c.OnFixedStep());
            PhysicsFrame.FindContacts();
        }
    }

    /// <summary>Left out when the scene changes: the old one's bundle may be gone already, so the last picture stays.</summary>
    static void Draw()
    {
        CanvasFrame.Rebuild();
        Counting.Begin();
        DrawFrame.Draw();
        Counting.End();
        TaskList.RunAfterDrawing();
        DrawFrame.Present();
    }

    /// <summary>Ends the engine after the running frame, or the next one.</summary>
    public static void Quit() => _quitting = true;

    /// <summary>Ends the engine at once, inside a frame after it.</summary>
    public static void Stop()
    {
        if (!Running) return;
        if (_inFrame) { Quit(); return; }

        Running = false;
        Disk.Wait();    // while those who asked for the work are still there
        Hooks.Quit.RunBackwards(static c => c.OnQuit());
        Scene.Close();
        Disk.Wait();    // for what they asked for as they went
        MotionFrame.Stop();
        PhysicsFrame.Stop();
        CanvasFrame.Stop();
        InputFrame.Stop();
        AudioFrame.Stop();
        AssetFrame.Stop();
        DrawFrame.Stop();
        PlatformFrame.Stop();
        Reset();
    }

    /// <summary>So that the next engine of the process, in tests, starts from nothing.</summary>
    static void Reset()
    {
        Mailbox.Clear();
        Clock.Reset();
        EngineLog.Reset();
        (_quitting, _fixedTime) = (false, 0);
        Random = Random.Shared;
        LowMemory = null;
    }

    /// <summary>Runs on the main thread, early in the next frame. For any thread.</summary>
    public static void Post(Action call) => Mailbox.Calls.Enqueue(call);

    /// <summary>
    /// Calls the method, by name, on each component that has it on the active object of that name. Early in the next
    /// frame; for any thread.
    /// </summary>
    public static void Send(string objectName, string method, string text) =>
        Mailbox.Messages.Enqueue(() => Mailbox.Deliver(objectName, method, text));

    public static void Push(RawInput input) => InputFrame.Push(input);

    /// <summary>Tells all components in the next frame, if it is news. For any thread.</summary>
    public static void SetFocus(bool focused) => Mailbox.FocusChanges.Enqueue(() => Mailbox.DeliverFocus(focused && !Mailbox.Covered));

    public static void SetPause(bool paused) => Mailbox.PauseChanges.Enqueue(() => Mailbox.DeliverPause(paused || Mailbox.Covered));

    /// <summary>Behind a screen of the system the game is paused and without the focus, whatever happens to its window.</summary>
    public static void SetCovered(bool covered)
    {
        Mailbox.Covered = covered;
        SetFocus(!covered);
        SetPause(covered);
    }

    /// <summary>The last frame as it was drawn.</summary>
    public static Picture TakePicture() => Screen.Take();

    internal static void TellLowMemory() => Hooks.Call(LowMemory);
}
