/*
 * Loads assets of the emote package by name and copies its prefabs, so that callers need to know
 * neither package nor folder.
 */
using Engine;

namespace VTPublic.Emote;

static class EmotePackage
{
    internal static T? Load<T>(string name) where T : EngineObject => PubABManager.Load<T>("com.vantor.emote", name);

    internal static SceneObject Copy(string template, Transform? parent = null) => EngineObject.Copy(Load<SceneObject>("prefab/" + template)!, parent);

    internal static EmoteButton NewButton(Transform parent) => Copy("EmoteItem", parent).GetComponent<EmoteButton>()!;
}
