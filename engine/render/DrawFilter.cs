namespace Engine;

/// <summary>Which of the visible objects are drawn, and how. What is left out means the first pass, all layers, all queues.</summary>
public struct DrawFilter
{
    /// <summary>Objects whose shader has no pass of this name are left out.</summary>
    public string? ShaderPass;

    /// <summary>A bit for each.</summary>
    public int Layers;

    public int FromQueue;
    public int ToQueue;
    public bool BackToFront;

    /// <summary>In place of the objects' own.</summary>
    public Material? Override;

    internal readonly bool Takes(int layer, int queue) =>
        (Layers == 0 || (Layers >> layer & 1) != 0) && queue >= FromQueue && (ToQueue == 0 || queue <= ToQueue);

    public override readonly string ToString() =>
        FormattableString.Invariant($"{ShaderPass ?? "first pass"} layers {(Layers == 0 ? "all" : $"{Layers:x}")} queues {FromQueue} to {ToQueue}{(BackToFront ? " back to front" : "")}{(Override ? $" with {Override.Shader.Name}" : "")}");
}
