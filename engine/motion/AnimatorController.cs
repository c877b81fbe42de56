namespace Engine;

/// <summary>The states that an animator can be in, each with its clip. It begins with the first.</summary>
public sealed class AnimatorController : EngineObject
{
    [Stored]
    internal sealed class State
    {
        public string name = "";
        public AnimationClip? clip;
    }

    [Stored] List<State> states = [];

    internal IReadOnlyList<State> States => states;

    internal State? Find(string name) => states.Find(s => s.name == name);

    internal static AnimatorController Read(AssetFile file)
    {
        var controller = new AnimatorController();
        new FieldReader(file.Assets, file.Faults).Fill(controller, file.Tree);
        return controller;
    }
}
