namespace Engine;

/// <summary>The states that an animator can be in, each with its clip. It begins with the first.</summary>
public sealed class AnimatorController : EngineObject
{
    [Stored]
    internal sealed class State
    {
        public string name = "";
        public AnimationClip? clip;
        public float speed = 1;

        /// <summary>A number of the animator that the speed is multiplied by.</summary>
        public string speedParameter = "";

        /// <summary>The state that follows at the clip's end, and the seconds in which it takes over.</summary>
        public string next = "";
        public float fade;

        public List<StateBehaviour?> behaviours = [];
    }

    [Stored] List<State> states = [];

    readonly Dictionary<string, AnimationClip> _replaced = [];

    internal List<State> States => states;

    internal State? Find(string name)
    {
        foreach (State state in states)
            if (state.name == name) return state;
        return null;
    }

    /// <summary>Shows the other clip wherever a state names this one, in all animators that have the controller: so copy it first.</summary>
    public void Replace(string clipName, AnimationClip other) => _replaced[clipName] = other;

    internal AnimationClip? ClipOf(State state) => state.clip == null ? null : _replaced.GetValueOrDefault(state.clip.Name, state.clip);

    internal override EngineObject CopyAsset()
    {
        var copy = new AnimatorController { Name = Name, states = states };
        foreach ((string name, AnimationClip clip) in _replaced) copy.Replace(name, clip);
        return copy;
    }

    internal static AnimatorController Read(AssetFile file)
    {
        var controller = new AnimatorController();
        new FieldReader(file.Assets, file.Faults).Fill(controller, file.Tree);
        return controller;
    }
}
