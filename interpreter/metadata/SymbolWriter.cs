/*
 * Builds a portable PDB image for the translated methods. Write goes through the method rows in
 * order, takes each method's source points from the old symbols, has Move shift them to the new
 * code offsets, and stores what Encode makes of them. Files with the same name share one document
 * row.
 */
using System.Collections.Immutable;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Interpreter;

/// <summary>Writes symbols for translated code, so that the runtime gives exceptions their source lines.</summary>
static class SymbolWriter
{
    const int HiddenLine = 0xFEEFEE;

    public static byte[] Write(ISymbolReader symbols, TranslatedBody?[] bodies, ImmutableArray<int> rowCounts)
    {
        var rows = new MetadataBuilder();
        var files = new Dictionary<string, DocumentHandle>();
        for (int row = 1; row <= bodies.Length; row++)
        {
            var points = bodies[row - 1] is { } body ? Move(symbols.GetPoints(MetadataTokens.GetToken(MetadataTokens.MethodDefinitionHandle(row))), body.Offsets) : [];
            if (points.Count == 0)
            {
                // Debug rows match method definitions by row number, so a method without points
                // still needs an empty row. Otherwise later methods would get the wrong lines.
                rows.AddMethodDebugInformation(default, default);
                continue;
            }

            // A method in several files is rare; its lines count for the first one.
            string name = points[0].File;
            if (!files.TryGetValue(name, out var file)) files[name] = file = rows.AddDocument(rows.GetOrAddDocumentName(name), default, default, default);
            rows.AddMethodDebugInformation(file, rows.GetOrAddBlob(Encode(points.FindAll(point => point.File == name))));
        }

        var content = new BlobBuilder();
        new PortablePdbBuilder(rows, rowCounts, default).Serialize(content);
        return content.ToArray();
    }

    static List<SourcePoint> Move(IEnumerable<SourcePoint> points, int[] offsets)
    {
        var moved = new List<SourcePoint>();
        // New offsets must strictly rise, since Encode writes unsigned distances and a later
        // distance of 0 would announce a document change. With offsets [0, -1, 5, 5], points at 0,
        // 1, 2 and 3 leave only those at 0 and 5.
        foreach (var point in points)
            if (point.Offset < offsets.Length && offsets[point.Offset] >= 0 && (moved.Count == 0 || offsets[point.Offset] > moved[^1].Offset))
                moved.Add(point with { Offset = offsets[point.Offset] });
        return moved;
    }

    static BlobBuilder Encode(List<SourcePoint> points)
    {
        var blob = new BlobBuilder();
        blob.WriteCompressedInteger(0);     // no signature of locals
        int lastOffset = 0, lastLine = 0;
        foreach (var point in points)
        {
            blob.WriteCompressedInteger(point.Offset - lastOffset);
            lastOffset = point.Offset;

            // A line is given as its length in lines and columns (0 and 1) and its distance from the last one.
            blob.WriteCompressedInteger(0);
            // Two zero lengths mean hidden, and no position follows. lastLine stays, so the next
            // distance counts from the last visible line.
            if (point.Line is 0 or HiddenLine)
            {
                blob.WriteCompressedInteger(0);     // hidden
                continue;
            }
            blob.WriteCompressedInteger(1);
            if (lastLine == 0)
            {
                blob.WriteCompressedInteger(point.Line);
                blob.WriteCompressedInteger(1);
            }
            else
            {
                blob.WriteCompressedSignedInteger(point.Line - lastLine);
                blob.WriteCompressedSignedInteger(0);
            }
            lastLine = point.Line;
        }
        return blob;
    }
}
