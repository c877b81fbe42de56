namespace Engine;

/// <summary>What the engine itself can't do without.</summary>
static class BuiltInAssets
{
    internal static T Load<T>(string name) where T : EngineObject
    {
        var asset = Bundle.BuiltIn.Load<T>(name);
        return EngineObject.IsAlive(asset) ? asset : throw new FileNotFoundException("The built-in bundle lacks " + name);
    }
}
