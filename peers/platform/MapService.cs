using System.Globalization;
using Microsoft.AspNetCore.Http;

namespace Peers;

/// <summary>Pictures of the <see cref="Town"/>, the names of its places, and where in it an address of the net lies.</summary>
public sealed class MapService : Service
{
    const string LocationKey = "5a1d9e07b3c42f86e2d1907ab5c3e648";
    const int Width = 512, Height = 580, HighestZoom = 18;

    /// <summary>Where every caller is; empty for unknown.</summary>
    public string Rectangle { get; set; } = "113.1,23.0;113.5,23.2";

    /// <summary>Names the pictures that the service refuses to draw, by their "location".</summary>
    public Predicate<string>? Refuses { get; set; }

    protected override void Start()
    {
        Web.Stream("/static_map", Draw);
        Web.On("/v3/ip", call => WebAnswer.Json(new { status = call["key"] == LocationKey && Rectangle != "" ? "1" : "0", rectangle = Rectangle }));
        Web.On("/v3/geocode/regeo", call => call["key"] != LocationKey || PositionIn(call["location"]) is not var (longitude, latitude) ? WebAnswer.Empty(400)
            : WebAnswer.Json(new { address_component = new { ad_code = "440100", district = Town.NameOf(longitude, latitude) } }));
    }

    static (double, double)? PositionIn(string text) => text.Split(',') is [var x, var y]
        && double.TryParse(x, CultureInfo.InvariantCulture, out double longitude) && double.TryParse(y, CultureInfo.InvariantCulture, out double latitude)
        && Math.Abs(longitude) <= 360 && Math.Abs(latitude) < 90 ? (longitude, latitude) : null;

    /// <summary>Takes some time, so it does without the servers' lock.</summary>
    Task Draw(HttpContext context, string? bad)
    {
        IQueryCollection query = context.Request.Query;
        byte[] Body() => PositionIn($"{query["location"]}") is var (longitude, latitude) && int.TryParse(query["zoom"], out int zoom) && zoom is >= 0 and <= HighestZoom
            && query["size"] == $"{Width}*{Height}" && Refuses?.Invoke($"{query["location"]}") != true
            ? Engine.PngWriter.Write(Width, Height, Town.Draw(longitude, latitude, zoom, Width, Height))
            : WebAnswer.Json(new { result = 1, desc = "no such picture" }).Body;

        return bad != null ? BadAnswer.Send(bad, context, context.Request.Path, Body) : context.Response.Body.WriteAsync(Body()).AsTask();
    }
}
