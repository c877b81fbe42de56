/*
 * Checks a permission request from the call into the plugin, over the question on the screen, to
 * the answer in the listener. The plugin is called by method names as text; Choose answers by
 * clicking the label with a given caption, and the plugin is then asked for the state that
 * results. The constructor starts the engine first and then adds the EventSystem for the clicks
 * and a Watch that notes each pause.
 */
using System.Collections.Concurrent;
using Engine;
using StandIns;

namespace EngineTests;

public sealed class PermissionTests : SteppedByHand, IDisposable
{
    const string Microphone = "android.permission.RECORD_AUDIO";

    sealed class Listener : JavaProxy
    {
        /// <summary>
        /// A blocking collection, so that Answer can wait for a call that comes in from another
        /// thread.
        /// </summary>
        internal readonly BlockingCollection<string> Told = [];

        public void PermissionGranted(string permission) => Told.Add("granted " + permission);
        public void PermissionDenied(string permission) => Told.Add("denied " + permission);
        public void PermissionDeniedAndDotAsk(string permission) => Told.Add("never " + permission);
    }

    sealed class Watch : Component
    {
        internal readonly List<string> Seen = [];

        protected internal override void OnPause(bool paused) => Seen.Add("pause " + paused);
    }

    readonly string _folder = Directory.CreateTempSubdirectory("phone").FullName;
    readonly Java _plugin;
    readonly Listener _listener = new();
    readonly Watch _watch;

    public PermissionTests()
    {
        Provided.Register();
        App.Start(new AppOptions { Video = Video.None, PackagedFolder = PackagedContent.Folder, PersistentFolder = Path.Combine(_folder, "game") });
        new SceneObject("Events").AddComponent<EventSystem>();
        _watch = new SceneObject("Watch").AddComponent<Watch>();
        _plugin = Java.Class("com.vantor.permission.PermissionManager");
    }

    public void Dispose()
    {
        App.Stop();
        Directory.Delete(_folder, recursive: true);
    }

    static void Choose(string caption)
    {
        Step(5, seconds: 0.2f);    // a question that has just come takes no press yet
        // Single fails unless exactly one active label has this caption, so a question that is
        // missing or shown twice is noticed here.
        Click(Scene.FindComponents<Label>().Single(label => label.Text == caption).Owner);
        Step(2);
    }

    /// <summary>
    /// Waits up to ten seconds; after that the text "nothing" fails the comparison instead of
    /// leaving the test hanging.
    /// </summary>
    string Answer() => _listener.Told.TryTake(out string? told, 10000) ? told : "nothing";

    [Theory]
    [InlineData("允许", "granted", true, false)]
    [InlineData("拒绝", "denied", false, true)]
    [InlineData("拒绝且不再询问", "never", false, false)]
    public void The_player_answers_the_phones_question(string choice, string told, bool granted, bool askAgain)
    {
        _plugin.New().Call("RequestPermission", new[] { Microphone }, _listener);
        Choose(choice);
        Assert.Equal($"{told} {Microphone}", Answer());
        // Only the plain refusal sets HaveRefusedRequest. After a final refusal it is false, just
        // as after a grant, so it means something only together with CheckPermission.
        Assert.Equal((granted, askAgain), (_plugin.Call<bool>("CheckPermission", Microphone), _plugin.Call<bool>("HaveRefusedRequest", Microphone)));
        // The question pauses the game once and lets it go on once it is answered.
        Assert.Equal(["pause True", "pause False"], _watch.Seen);
    }

    [Fact]
    public void The_settings_take_a_final_refusal_back()
    {
        _plugin.Call("RequestPermission", new[] { Microphone }, _listener);
        Choose("拒绝且不再询问");
        // The last text becomes the caption that is pressed next. That press leads to the
        // settings, where the microphone is switched on before going back.
        _plugin.Call("AskforPermission", "麦克风权限未开启", "请进入应用打开开关", "取消", "确定");
        Choose("确定");
        Choose("麦克风");
        Choose("返回");
        Assert.True(_plugin.Call<bool>("CheckPermission", Microphone));
        Assert.Null(Scene.Find("Settings"));
    }
}
