/*
 * Reads the command line in one pass into paths, limits and plain words, by which Program picks
 * the job. What can't be read ends in a CheckException, whose message Program prints. ToVector is
 * called later, for the view command's words.
 */
using System.Globalization;

namespace Starter;

/// <summary>A check can't be done. The message is for people.</summary>
sealed class CheckException(string message) : Exception(message);

/// <summary>What the starter was started with.</summary>
sealed class Options
{
    internal const string Usage = """
        check dynamic | particle | pixel | scene    runs a checker
        check view SCENE NAME X,Y,Z RX,RY,RZ        adds or moves a view point
        check overdraw ASSET                        measures one asset, once
        check pixelsum FILE.png                     runs the summing passes over a picture
        check prepare                               sets the automatic check back
          --limit FIGURE=N    for pixel and scene: the most that a sample may show, such as Triangles=50000
          --package DIR       the packed content
          --project DIR       holds Assets, with the configurations
          --out DIR           for reports, status files and the log
        """;

    internal Options(string[] args)
    {
        All = args;
        // Value takes from the same queue, so an option's value is never looked at as a word of
        // its own.
        for (var rest = new Queue<string>(args); rest.TryDequeue(out string? word);)
        {
            string Value() => rest.TryDequeue(out string? value) ? value : throw new CheckException($"{word} needs a value");

            switch (word)
            {
                case "--package": Package = Path.GetFullPath(Value()); break;
                case "--project": Project = Path.GetFullPath(Value()); break;
                case "--out": Out = Path.GetFullPath(Value()); break;
                case "--limit": AddLimit(Value()); break;
                case InScene: IsInScene = true; break;
                // Unknown options land here too: "dynamic --fast" makes two words, which fits no
                // command in Program and so shows the usage.
                default: Words.Add(word); break;
            }
        }
    }

    /// <summary>The starter adds this for the process that runs the tool scene.</summary>
    internal const string InScene = "--in-scene";

    /// <summary>
    /// RunScene passes these on with InScene added, so the scene's process reads the same options.
    /// </summary>
    internal string[] All { get; }
    internal List<string> Words { get; } = [];
    internal string Package { get; } = "packaged";
    internal string Project { get; } = "project";
    internal string Out { get; } = "checks";
    internal bool IsInScene { get; }
    internal Dictionary<string, double> Limits { get; } = [];

    void AddLimit(string text)
    {
        // Just one "=" may be there: A=1=2 has three parts and is refused. If a figure is named
        // twice, the last limit holds.
        if (text.Split('=') is not [var figure, var most]) throw new CheckException($"{text} is no limit like Triangles=50000");

        Limits[figure] = ToNumber(most);
    }

    internal static Vector3 ToVector(string text) =>
        text.Split(',') is [var x, var y, var z] ? new Vector3(ToNumber(x), ToNumber(y), ToNumber(z)) : throw new CheckException($"{text} is not three numbers");

    /// <summary>
    /// NaN has to be refused: no comparison with it is true, so such a limit would never be
    /// exceeded.
    /// </summary>
    static float ToNumber(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : throw new CheckException($"{text} is no number");
}
