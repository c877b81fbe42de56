/*
 * Maps the names that passes use to borrowed textures, and the screen to Own. Allocate borrows a
 * texture, Publish shows it to shaders under a global name, and Release gives it back and clears
 * those globals. ReleaseAll must run at the end, or the borrowed textures are not returned.
 */
namespace Engine;

/// <summary>The textures behind the names that one camera's passes use.</summary>
sealed class CameraTargets
{
    readonly Dictionary<string, RenderTexture> _temporary = [];
    readonly List<(string Global, string Target)> _published = [];

    /// <summary>Where the camera's picture ends up.</summary>
    internal RenderTexture? Own { get; set; }

    internal void Allocate(Target target, TargetFormat format, bool smooth)
    {
        // A name used again gives its old texture back first. That also clears its globals, so the
        // new texture has to be published again.
        Release(target);
        var texture = RenderTexture.Borrow(format);
        texture.Smooth = smooth;
        _temporary[target.Name] = texture;
    }

    /// <summary>Globals that name it read black from now on.</summary>
    internal void Release(Target target)
    {
        if (!_temporary.Remove(target.Name, out var texture)) return;

        texture.GiveBack();
        // Runs backwards because RemoveAt moves up the entries behind it.
        for (int i = _published.Count - 1; i >= 0; i--)
        {
            if (_published[i].Target != target.Name) continue;

            ShaderValues.Global.Set(_published[i].Global, (Texture?)null);
            _published.RemoveAt(i);
        }
    }

    internal void ReleaseAll()
    {
        // Release changes the dictionary, so each round takes a new enumerator and just its first
        // name.
        while (_temporary.Count > 0)
        {
            using var names = _temporary.Keys.GetEnumerator();
            names.MoveNext();
            Release(new Target(names.Current));
        }
        Own = null;
    }

    /// <summary>Lets shaders read it.</summary>
    internal void Publish(string global, Target target)
    {
        ShaderValues.Global.Set(global, Find(target));
        // The screen is not borrowed, so no Release will have to clear its global.
        if (target != Target.Screen) _published.Add((global, target.Name));
    }

    internal void Copy(Target from, Target to, bool depth)
    {
        var source = Get(from);
        var pixels = depth ? source.DrawnDepth ?? throw new InvalidOperationException($"{from} has no depth to copy") : source.Drawn;
        Allocate(to, new TargetFormat { Width = pixels.Width, Height = pixels.Height, Format = pixels.Format }, smooth: !depth);
        Framebuffers.Copy(pixels, Get(to).Drawn);
    }

    internal RenderTexture Get(Target target)
    {
        var texture = Find(target);
        return texture ? texture : throw new InvalidOperationException($"There is no target {target}");
    }

    /// <summary>
    /// A null name would make the dictionary lookup throw, so it is looked up as "".
    /// </summary>
    RenderTexture? Find(Target target) => target == Target.Screen ? Own : _temporary.GetValueOrDefault(target.Name ?? "");
}
