namespace Engine;

/// <summary>
/// A field that templates fill and copies take over. Public fields are stored, private ones when marked
/// <see cref="StoredAttribute"/>; engine classes keep what the property "Volume" shows in the stored field "volume".
/// </summary>
sealed class StoredField
{
    internal string Name => throw new NotImplementedException();

    internal Type Type => throw new NotImplementedException();

    internal object? Get(object owner) => throw new NotImplementedException();

    internal void Set(object owner, object? value) => throw new NotImplementedException();
}

/// <summary>The one description of stored fields that templates, copies and the packer share.</summary>
static class StoredFields
{
    internal static IReadOnlyList<StoredField> Of(Type type) => throw new NotImplementedException();

    internal static StoredField? Find(Type type, string name) => throw new NotImplementedException();
}
