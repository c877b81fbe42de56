using System.Buffers.Binary;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Reads the meshes of a binary glTF file as one, at the places that its scene gives them, with a part for each material
/// use. Its x axis points to the other side than ours.
/// </summary>
sealed class GlbReader
{
    const uint Magic = 0x46546C67, JsonChunk = 0x4E4F534A, BinaryChunk = 0x004E4942;

    readonly JsonElement _root;
    readonly ReadOnlyMemory<byte> _binary;
    readonly List<Vector3> _vertices = [], _normals = [];
    readonly List<Vector2> _uv = [], _uv2 = [];
    readonly List<Color> _colors = [];
    readonly List<int[]> _triangles = [];

    internal static Mesh? Read(AssetFile file)
    {
        try
        {
            return new GlbReader(file.Bytes).Read();
        }
        catch (Exception error) when (error is InvalidDataException or JsonException or KeyNotFoundException or InvalidOperationException or ArgumentException or IndexOutOfRangeException or FormatException)
        {
            file.Faults.Add(new TextPlace(file.Path, 1), "this is no mesh that can be read: " + error.Message);
            return null;
        }
    }

    GlbReader(byte[] file)
    {
        if (file.Length < 20 || Number(file, 0) != Magic || Number(file, 4) != 2) throw new InvalidDataException("it is no binary glTF 2");

        for (int at = 12; at + 8 <= file.Length;)
        {
            int length = checked((int)Number(file, at));
            ReadOnlyMemory<byte> chunk = file.AsMemory(at + 8, length);
            if (Number(file, at + 4) == JsonChunk) _root = JsonDocument.Parse(chunk).RootElement;
            else if (Number(file, at + 4) == BinaryChunk) _binary = chunk;
            at += 8 + length;
        }
    }

    static uint Number(byte[] file, int at) => BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(at));

    Mesh Read()
    {
        int scene = _root.TryGetProperty("scene", out var chosen) ? chosen.GetInt32() : 0;
        foreach (var node in _root.GetProperty("scenes")[scene].GetProperty("nodes").EnumerateArray()) ReadNode(node.GetInt32(), Matrix.Identity, 0);
        if (_triangles.Count == 0) throw new InvalidDataException("it has no triangles");

        return new Mesh
        {
            Vertices = [.. _vertices], Normals = Whole(_normals), Uv = Whole(_uv), Uv2 = Whole(_uv2), Colors = Whole(_colors),
            Triangles = _triangles,
        };
    }

    // Values that only some of the parts have are of no use.
    T[] Whole<T>(List<T> values) => values.Count == _vertices.Count ? [.. values] : [];

    void ReadNode(int number, Matrix outer, int depth)
    {
        if (depth > 64) throw new InvalidDataException("its nodes are nested too deeply");

        var node = _root.GetProperty("nodes")[number];
        Matrix place = outer * Place(node);
        if (node.TryGetProperty("mesh", out var mesh))
            foreach (var part in _root.GetProperty("meshes")[mesh.GetInt32()].GetProperty("primitives").EnumerateArray()) ReadPart(part, place);
        if (node.TryGetProperty("children", out var children))
            foreach (var child in children.EnumerateArray()) ReadNode(child.GetInt32(), place, depth + 1);
    }

    static Matrix Place(JsonElement node)
    {
        if (node.TryGetProperty("matrix", out var columns))
        {
            var matrix = new Matrix();
            for (int i = 0; i < 16; i++) matrix[i % 4, i / 4] = columns[i].GetSingle();
            return matrix;
        }

        Vector4 place = Numbers(node, "translation", default), turn = Numbers(node, "rotation", new Vector4(0, 0, 0, 1)), scale = Numbers(node, "scale", Vector4.one);
        return Matrix.Place(new Vector3(place.x, place.y, place.z), new Quaternion(turn.x, turn.y, turn.z, turn.w), new Vector3(scale.x, scale.y, scale.z));
    }

    static Vector4 Numbers(JsonElement node, string name, Vector4 otherwise)
    {
        if (!node.TryGetProperty(name, out var numbers)) return otherwise;

        return new Vector4(numbers[0].GetSingle(), numbers[1].GetSingle(), numbers[2].GetSingle(), numbers.GetArrayLength() > 3 ? numbers[3].GetSingle() : 0);
    }

    void ReadPart(JsonElement part, Matrix place)
    {
        if (part.TryGetProperty("mode", out var mode) && mode.GetInt32() != 4) return;      // lines and points

        int first = _vertices.Count;
        var values = part.GetProperty("attributes");
        float[] places = Values(values, "POSITION", 3) ?? throw new InvalidDataException("a part has no positions");
        for (int i = 0; i < places.Length; i += 3) _vertices.Add(Mirror(place.Point(new Vector3(places[i], places[i + 1], places[i + 2]))));
        if (Values(values, "NORMAL", 3) is { } normals)
            for (int i = 0; i < normals.Length; i += 3) _normals.Add(Vector3.Normalize(Mirror(place.Direction(new Vector3(normals[i], normals[i + 1], normals[i + 2])))));
        AddUv(_uv, Values(values, "TEXCOORD_0", 2));
        AddUv(_uv2, Values(values, "TEXCOORD_1", 2));
        AddColors(values);

        int count = places.Length / 3;
        int[] corners = part.TryGetProperty("indices", out var indices) ? Array.ConvertAll(Accessor(indices.GetInt32(), 1), i => (int)i) : [.. Enumerable.Range(0, count)];
        if (Array.Exists(corners, c => c >= count)) throw new InvalidDataException("a triangle has a corner that there is not");

        for (int i = 0; i + 2 < corners.Length; i += 3) (corners[i], corners[i + 1], corners[i + 2]) = (corners[i] + first, corners[i + 2] + first, corners[i + 1] + first);
        _triangles.Add(corners);
    }

    // The mirrored axis leaves front sides going round to the left as seen, so their corners change places above.
    static Vector3 Mirror(Vector3 v) => new(-v.x, v.y, v.z);

    static void AddUv(List<Vector2> into, float[]? values)
    {
        for (int i = 0; i < values?.Length; i += 2) into.Add(new Vector2(values[i], 1 - values[i + 1]));    // rows count from the top there
    }

    void AddColors(JsonElement values)
    {
        if (!values.TryGetProperty("COLOR_0", out var number)) return;

        int size = _root.GetProperty("accessors")[number.GetInt32()].GetProperty("type").GetString() == "VEC3" ? 3 : 4;
        float[] colors = Accessor(number.GetInt32(), size);
        for (int i = 0; i < colors.Length; i += size) _colors.Add(new Color(colors[i], colors[i + 1], colors[i + 2], size == 4 ? colors[i + 3] : 1));
    }

    float[]? Values(JsonElement attributes, string name, int size) =>
        attributes.TryGetProperty(name, out var accessor) ? Accessor(accessor.GetInt32(), size) : null;

    /// <summary>So many numbers for each element, of whatever type the file has them.</summary>
    float[] Accessor(int number, int size)
    {
        var accessor = _root.GetProperty("accessors")[number];
        var view = _root.GetProperty("bufferViews")[accessor.GetProperty("bufferView").GetInt32()];
        int type = accessor.GetProperty("componentType").GetInt32(), bytes = type switch { 5120 or 5121 => 1, 5122 or 5123 => 2, _ => 4 };
        int start = Optional(view, "byteOffset", 0) + Optional(accessor, "byteOffset", 0), stride = Optional(view, "byteStride", size * bytes);
        bool normalized = accessor.TryGetProperty("normalized", out var flag) && flag.GetBoolean();
        var values = new float[checked(accessor.GetProperty("count").GetInt32() * size)];
        for (int i = 0; i < values.Length; i++)
        {
            var from = _binary.Span[(start + i / size * stride + i % size * bytes)..];
            values[i] = type switch
            {
                5120 => (sbyte)from[0] / (normalized ? 127f : 1),
                5121 => from[0] / (normalized ? 255f : 1),
                5122 => BinaryPrimitives.ReadInt16LittleEndian(from) / (normalized ? 32767f : 1),
                5123 => BinaryPrimitives.ReadUInt16LittleEndian(from) / (normalized ? 65535f : 1),
                5125 => BinaryPrimitives.ReadUInt32LittleEndian(from),
                _ => BinaryPrimitives.ReadSingleLittleEndian(from),
            };
        }
        return values;
    }

    static int Optional(JsonElement element, string name, int otherwise) => element.TryGetProperty(name, out var value) ? value.GetInt32() : otherwise;
}
