/*
 * Collects extra metadata rows and hands out handles for them. The typed methods each build a text
 * key and a row and pass both to Add, which reuses the row of a known key or appends a new one
 * under a lock. Of lists a table's added rows in the order of their numbers.
 */
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>
/// Metadata rows that translated code needs beyond the module's own. They follow the old rows, so every old token keeps
/// its meaning. Several threads translate at once and share this.
/// </summary>
sealed class AddedRows(MetadataReader module)
{
    /// <summary>
    /// The position in a list fixes the row number, so rows are only appended, never removed or
    /// reordered.
    /// </summary>
    readonly Dictionary<TableIndex, List<object>> _rows = [];
    /// <summary>
    /// Row numbers by table and key. Keys spell signatures in hexadecimal, because byte arrays
    /// compare by reference.
    /// </summary>
    readonly Dictionary<(TableIndex, string), int> _known = [];

    public sealed record AssemblyRow(System.Reflection.AssemblyName Name);
    public sealed record TypeRow(EntityHandle Scope, string Namespace, string Name);
    public sealed record MemberRow(EntityHandle Parent, string Name, byte[] Signature);
    public sealed record BlobRow(byte[] Signature);
    public sealed record InstanceRow(EntityHandle Method, byte[] Arguments);

    /// <summary>
    /// Takes no lock and reads the list lazily, so no row may be added while the result is
    /// enumerated.
    /// </summary>
    public IEnumerable<T> Of<T>(TableIndex table) => _rows.TryGetValue(table, out var rows) ? rows.Cast<T>() : [];

    public EntityHandle Assembly(System.Reflection.AssemblyName name) =>
        Add(TableIndex.AssemblyRef, name.FullName, () => new AssemblyRow(name));

    public EntityHandle Type(EntityHandle scope, string space, string name) =>
        Add(TableIndex.TypeRef, $"{MetadataTokens.GetToken(scope)} {space} {name}", () => new TypeRow(scope, space, name));

    public EntityHandle TypeInstance(byte[] signature) =>
        Add(TableIndex.TypeSpec, Convert.ToHexString(signature), () => new BlobRow(signature));

    /// <summary>
    /// Shares BlobRow with TypeInstance; the table in the key keeps equal signatures of the two
    /// apart.
    /// </summary>
    public StandaloneSignatureHandle Locals(byte[] signature) =>
        (StandaloneSignatureHandle)Add(TableIndex.StandAloneSig, Convert.ToHexString(signature), () => new BlobRow(signature));

    public EntityHandle Member(EntityHandle parent, string name, byte[] signature) =>
        Add(TableIndex.MemberRef, $"{MetadataTokens.GetToken(parent)} {name} {Convert.ToHexString(signature)}", () => new MemberRow(parent, name, signature));

    public EntityHandle MethodInstance(EntityHandle method, byte[] arguments) =>
        Add(TableIndex.MethodSpec, $"{MetadataTokens.GetToken(method)} {Convert.ToHexString(arguments)}", () => new InstanceRow(method, arguments));

    /// <summary>
    /// Calls create only for a new key. The row keeps the caller's array, which must not change
    /// afterwards.
    /// </summary>
    EntityHandle Add(TableIndex table, string key, Func<object> create)
    {
        lock (_rows)
        {
            if (!_known.TryGetValue((table, key), out int row))
            {
                if (!_rows.TryGetValue(table, out var rows)) _rows[table] = rows = [];
                rows.Add(create());
                // Counted after the row is added: with 40 rows in the module's table, the first
                // added one gets 41.
                _known[(table, key)] = row = module.GetTableRowCount(table) + rows.Count;
            }
            return MetadataTokens.EntityHandle(table, row);
        }
    }
}
