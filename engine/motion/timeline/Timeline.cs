namespace Engine;

/// <summary>Has several objects of a scene act together: tracks side by side, each with clips one after the other.</summary>
public class Timeline : DataAsset
{
    [NotStored] public List<TimelineTrack> Tracks = [];

    /// <summary>Seconds to the end of the last clip.</summary>
    public double Duration => Tracks.SelectMany(track => track.Clips).Select(clip => clip.End).DefaultIfEmpty().Max();

    /// <summary>A line names the class of each track, and below it one the class of each clip, with "start" and "duration" beside its fields.</summary>
    internal static new Timeline Read(AssetFile file)
    {
        var timeline = new Timeline();
        var fields = new FieldReader(file.Assets, file.Faults);
        foreach (TextNode node in file.Tree.Children)
        {
            if (Make<TimelineTrack>(node, file.Faults) is not TimelineTrack track) continue;

            fields.FillValues(track, node);
            foreach (TextNode line in node.Children) ReadClip(line, fields, file.Faults, track);
            track.Clips.Sort(static (a, b) => a.Start.CompareTo(b.Start));
            timeline.Tracks.Add(track);
        }
        return timeline;
    }

    static void ReadClip(TextNode line, FieldReader fields, Faults faults, TimelineTrack track)
    {
        if (Make<PlayableAsset>(line, faults) is not PlayableAsset asset) return;

        var clip = new TimelineClip { Asset = asset };
        TextNode span = new(line.Kind, line.Name, line.Place), rest = line.Clone();
        span.Fields.AddRange(line.Fields.Where(IsOfSpan));
        rest.Fields.RemoveAll(IsOfSpan);
        fields.FillValues(clip, span);
        fields.Fill(asset, rest);
        if (clip.Duration > 0) track.Clips.Add(clip);
        else faults.Add(line.Place, "a clip needs a duration");
    }

    static bool IsOfSpan(TextField field) => field.Name is "start" or "duration";

    static object? Make<T>(TextNode node, Faults faults) =>
        TypeNames.Find(node.Name, typeof(T), node.Place, faults) is { } type ? Activator.CreateInstance(type, nonPublic: true) : null;
}
