/*
 * Stands between the runtime's async support and a state machine defined in script: both interface
 * members forward to the script method of the same name.
 */
using System.Runtime.CompilerServices;
using Interpreter;

namespace ScriptHost;

/// <summary>Lets script code have asynchronous methods.</summary>
public class IAsyncStateMachineAdaptor : HostAdaptor
{
    public override Type HostType => typeof(IAsyncStateMachine);
    public override Type InstanceType => typeof(ILAsyncStateMachineAdaptor);
    public override object CreateInstance(ScriptDomain domain, IScriptObject instance) => new ILAsyncStateMachineAdaptor(domain, instance);

    public class ILAsyncStateMachineAdaptor(ScriptDomain appdomain, IScriptObject instance) : AdaptorInstance(appdomain, instance), IAsyncStateMachine
    {
        ILAdaptorMethod _moveNext = new(nameof(MoveNext), 0);
        ILAdaptorMethod _setStateMachine = new(nameof(SetStateMachine), 1);

        /// <summary>
        /// The runtime calls this to start the method and again after each await that had to wait,
        /// so the slot spares the later steps a lookup.
        /// </summary>
        public void MoveNext() => Call(ref _moveNext);
        public void SetStateMachine(IAsyncStateMachine stateMachine) => CallWith(ref _setStateMachine, stateMachine);
    }
}
