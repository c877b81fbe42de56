/*
 * Forwards the sharing library's questions and notices to a script object, which supplies the
 * texts, may show its own boxes and hears how a share ended. Each IShare member passes its slot to
 * Call or CallWith and casts the answer where there is one. The wrapper makes no decision of its
 * own and has no default texts.
 */
using Interpreter;
using VTPublic.Share;

namespace ScriptHost;

/// <summary>Lets a script class have the say in how the game shares.</summary>
public class IShareAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IShare);
    public override Type InstanceType => typeof(ILIShareAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILIShareAdaptor(domain, instance);

    public class ILIShareAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IShare
    {
        ILAdaptorMethod _noPermissionMessage = new(nameof(NoPermissionMessage), 0);
        ILAdaptorMethod _noPermissionTitle = new(nameof(NoPermissionTitle), 0);
        /// <summary>
        /// Both parameters count, so a script method that takes only the success flag isn't found.
        /// </summary>
        ILAdaptorMethod _openAppCallback = new(nameof(OpenAppCallback), 2);
        ILAdaptorMethod _shareMessage = new(nameof(ShareMessage), 1);
        ILAdaptorMethod _shareTitle = new(nameof(ShareTitle), 0);
        ILAdaptorMethod _showCustomNoPermissionBox = new(nameof(ShowCustomNoPermissionBox), 1);
        ILAdaptorMethod _showCustomShareBox = new(nameof(ShowCustomShareBox), 2);
        ILAdaptorMethod _systemShareCallback = new(nameof(SystemShareCallback), 2);

        public string NoPermissionMessage() => (string)Call(ref _noPermissionMessage)!;
        public string NoPermissionTitle() => (string)Call(ref _noPermissionTitle)!;
        public void OpenAppCallback(bool success, string app) => CallWith(ref _openAppCallback, success, app);
        public string ShareMessage(string app) => (string)CallWith(ref _shareMessage, app)!;
        public string ShareTitle() => (string)Call(ref _shareTitle)!;
        /// <summary>
        /// The answer is the script's own bool. The delegate is only passed on: it runs only if the
        /// script, or something the script gives it to, calls it.
        /// </summary>
        public bool ShowCustomNoPermissionBox(Action ok) => (bool)CallWith(ref _showCustomNoPermissionBox, ok)!;
        public bool ShowCustomShareBox(Action yes, Action no) => (bool)CallWith(ref _showCustomShareBox, yes, no)!;
        public void SystemShareCallback(int code, string message) => CallWith(ref _systemShareCallback, code, message);
    }
}
