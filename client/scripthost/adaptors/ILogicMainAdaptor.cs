/*
 * Makes ILogicMain an interface that script classes may implement, by giving the domain a wrapper
 * type for it. The wrapper holds the script instance but, unlike the adaptors that forward, has no
 * ILAdaptorMethod slots. A call to any ILogicMain member through the wrapper therefore throws,
 * even if the script class has that method.
 */
using Engine;
using Interpreter;
using Q7B3;
using Q7B3.UI;

namespace ScriptHost;

/// <summary>Lets script classes implement the logic front. The host never calls them: it goes to the module's entry class.</summary>
public class ILogicMainAdaptor : HostAdaptor
{
    public override Type HostType => typeof(ILogicMain);
    public override Type InstanceType => typeof(ILLogicMainAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILLogicMainAdaptor(domain, instance);

    public class ILLogicMainAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), ILogicMain
    {
        /// <summary>
        /// To make a member reach the script, give it a slot with its name and parameter count and
        /// pass that to Call or CallWith.
        /// </summary>
        public void Init() => throw new NotImplementedException();
        public void EngineUpdate() => throw new NotImplementedException();
        public void LogicUpdate() => throw new NotImplementedException();
        public void FixedUpdate() => throw new NotImplementedException();
        public void OnInitGameFinished() => throw new NotImplementedException();
        public void OnApplicationQuit() => throw new NotImplementedException();
        public void OnApplicationPause(bool pause) => throw new NotImplementedException();
        /// <summary>
        /// A caller gets an exception here, not a 0 that could pass for a real latency.
        /// </summary>
        public int GetNetLatency() => throw new NotImplementedException();
        public string GetGSTime() => throw new NotImplementedException();
        public RichTextItem GetRichTextItem(RichTextTagType tagType, object[] TagInfo) => throw new NotImplementedException();
        public float GetMePropValue(int dropTypeEnumValue) => throw new NotImplementedException();
        public Vector3 GetMePos() => throw new NotImplementedException();
    }
}
