/*
 * Turns the .png and .jpg pictures of a folder into page images and a text that tells each
 * picture's page and rectangle. Check reports faults without making anything; Pack decodes the
 * pictures and calls FillPage until its list is empty, and FillPage both shortens that list and
 * writes into the text's nodes. The text starts as the folder's own atlas file, so what is said
 * there is kept, and pictures it doesn't mention get a node added.
 */
using System.Text;
using Engine;

namespace Packer;

/// <summary>Lays the pictures of a folder on as few pages as possible.</summary>
static class AtlasPacker
{
    internal const string Ending = ".atlas";

    /// <summary>The file that makes a folder an atlas.</summary>
    internal const string FileName = "atlas";

    /// <summary>A picture of an atlas, for those who look for a sprite.</summary>
    internal static readonly AssetKind SpriteKind = new("", typeof(Sprite), _ => null);

    /// <summary>Pixels that a picture's edge goes on outwards: drawn at a quarter of its size, it still has no foreign colour.</summary>
    const int Edge = 4;

    /// <summary>
    /// Must ascend, because FillPage stops at the first side that holds everything. The last one
    /// also sets the largest picture: 4096 - 2 * 4 = 4088 pixels.
    /// </summary>
    static readonly int[] Sides = [256, 512, 1024, 2048, 4096];

    internal static bool IsAtlas(string folder) => File.Exists(Path.Combine(folder, FileName));

    internal static string[] PicturesOf(string folder)
    {
        // The endings are compared with their case, so "a.PNG" is passed over.
        string[] pictures = [.. Directory.GetFiles(folder).Where(f => Path.GetExtension(f) is ".png" or ".jpg")];
        // The file system promises no order. Sorted by ordinal, the same pictures are offered to
        // the pages in the same order on every system.
        Array.Sort(pictures, StringComparer.Ordinal);
        return pictures;
    }

    static TextNode ReadText(ContentFile atlas, Faults faults)
    {
        string path = Path.Combine(atlas.Source, FileName);
        return TextForm.Read(path, File.ReadAllText(path), faults);
    }

    internal static void Check(ContentFile atlas, Faults faults)
    {
        TextNode text = ReadText(atlas, faults);
        // Called for the faults it adds; the result is not needed here.
        AtlasText.Read(text, faults);

        string[] pictures = [.. PicturesOf(atlas.Source).Select(p => Path.GetFileNameWithoutExtension(p))];
        // Only a name without a picture is a fault. A picture without a name is fine, since
        // NodeFor adds its node when packing.
        foreach (TextNode node in text.Children)
        {
            if (!pictures.Contains(node.Name)) faults.Add(node.Place, $"there is no picture {node.Name}");
        }
    }

    /// <summary>Adds the pages and the text that tells where each picture lies.</summary>
    internal static void Pack(ContentFile atlas, IDictionary<string, byte[]> entries, Faults faults)
    {
        TextNode text = ReadText(atlas, faults);
        List<(TextNode Node, Picture Picture)> rest = [];
        foreach (string path in PicturesOf(atlas.Source))
        {
            var picture = Picture.Decode(File.ReadAllBytes(path));
            // The loop below ends only when the list is empty, so a picture that would not fit
            // even on an empty page of the largest side has to be kept out here.
            if (picture != null && Math.Max(picture.Width, picture.Height) + 2 * Edge <= Sides[^1]) rest.Add((NodeFor(path, text), picture));
            else faults.Add(new TextPlace(path, 1), $"this is no picture of {Sides[^1] - 2 * Edge} pixels at most");
        }

        for (int page = 0; rest.Count > 0; page++)
        {
            entries[$"{atlas.Path}/{AtlasText.PageName(page)}.png"] = FillPage(page, rest).EncodePng();
        }

        // Printed last, because FillPage sets "page" and "rect" in these nodes while it fills the
        // pages.
        entries[atlas.Path + Ending] = Encoding.UTF8.GetBytes(TextPrinter.Print(text));
    }

    static TextNode NodeFor(string path, TextNode text)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        if (text.Find(NodeKind.Named, name) is { } said) return said;

        var node = new TextNode(NodeKind.Named, name, new TextPlace(path, 1));
        text.Children.Add(node);
        return node;
    }

    /// <summary>Takes those that find a place off the list.</summary>
    static Picture FillPage(int page, List<(TextNode Node, Picture Picture)> rest)
    {
        // Has the order of the list, so that places[i] belongs to rest[i] further down.
        List<(int, int)> sizes = rest.ConvertAll(r => (r.Picture.Width + 2 * Edge, r.Picture.Height + 2 * Edge));
        Skyline sheet = null!;
        (int X, int Y)?[] places = [];
        int side = 0;
        // If no side holds all pictures, the loop runs out with the largest sheet and its places,
        // some of them null. Those pictures stay on the list for the next page.
        foreach (int longer in Sides)
        {
            side = longer;
            sheet = new Skyline(side, side);
            places = sheet.Place(sizes);
            if (!places.Contains(null)) break;
        }

        // Only as high as the sheet was filled, so a page need not be square.
        var filled = new Picture(side, sheet.Top);
        // Goes backwards, because RemoveAt moves the later entries down and would otherwise spoil
        // the match with places.
        for (int i = places.Length - 1; i >= 0; i--)
        {
            if (places[i] is not var (x, y)) continue;

            (TextNode node, Picture picture) = rest[i];
            filled.Paste(picture, x + Edge, y + Edge, Edge);
            node.Set("page", TextValues.Write(page));
            // The rectangle leaves out the edge: a picture of 100 by 50 placed at 0,0 takes up 108
            // by 58 pixels, but is noted as 4,4 with its own 100 by 50.
            node.Set("rect", TextValues.Write(new Rect(x + Edge, y + Edge, picture.Width, picture.Height)));
            rest.RemoveAt(i);
        }

        return filled;
    }
}
