/*
 * Checks the tile map, the markers on it and the ways a player's place is found, against map and
 * address services that the test controls. Most tests open the map by a console command, wait for
 * a number of drawn tiles and then count the requests, which tells tiles fetched from tiles kept.
 * WrongPixels compares the screen with the same town drawn in one piece, so gaps and shifted tiles
 * show up as a number. The last test runs a small HTTPS server of its own to try certificates.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Peers;
using StandIns;
using VTPublic.LBS;

namespace GameTests;

public sealed class MapTests : GameTest
{
    /// <summary>Pixels at edges that scaling may mix beyond recognition. A seam across the screen has far more.</summary>
    const int Blurred = 150;

    MapService Maps => Servers.Get<MapService>();

    /// <summary>
    /// Read anew at each use and covering the whole test, so the counts below add up over several
    /// openings of the map.
    /// </summary>
    string[] Asked => [.. Requests.Where(call => call.Path == "/static_map").Select(call => call["location"])];

    static int Drawn() => Scene.FindComponents<Mask>().Count(mask => mask.Name.StartsWith("Map_Image_", StringComparison.Ordinal));

    /// <summary>Compares the screen with the town drawn in one piece.</summary>
    static int WrongPixels(int zoom)
    {
        // Reads the screen and the scene, so it has to run inside the game, through Ask.
        Picture screen = GameProcess.Draw();
        Vector2 centre = MapTileMgr.Instance.GetMapCenterGPS();
        float scale = Scene.FindComponent<Map>()!.Transform.WorldScale.x;
        // Clearing the lowest bit makes both sizes even, so that half of them is a whole pixel and
        // the two middles coincide: 1111 becomes 1110.
        int width = (int)(screen.Width / scale) & ~1, height = (int)(screen.Height / scale) & ~1, wrong = 0;
        byte[] town = Town.Draw(centre.x, centre.y, zoom, width, height);
        // The town has four bytes a pixel, row by row. Only the first is compared with red, and a
        // difference below 24 of 255 passes.
        bool Fits(Color seen, int x, int y) => Math.Abs(seen.r * 255 - town[4 * (y * width + x)]) < 24;

        // All but the edges, where the buttons are. Each pixel has to look like the town at its place or beside it.
        for (int y = screen.Height / 20; y < screen.Height * 19 / 20; y++)
        {
            for (int x = screen.Width / 10; x < screen.Width * 9 / 10; x++)
            {
                // Measures from the middle of the screen to the middle of the pixel, undoes the
                // scale and counts from the town's middle. At scale 1 and width 1334, x = 133
                // gives 133.5 - 667 + 667, cut to 133.
                int across = (int)((x + 0.5f - screen.Width / 2f) / scale + width / 2), up = (int)((y + 0.5f - screen.Height / 2f) / scale + height / 2);
                Color seen = screen.GetPixel(x, y);
                // The numbers 0 to 8 stand for the 3 by 3 pixels around the place: 5 gives +1
                // across and 0 up. The exact place is tried first, as it nearly always fits.
                if (!Fits(seen, across, up) && !Enumerable.Range(0, 9).Any(near => Fits(seen, across + near % 3 - 1, up + near / 3 - 1))) wrong++;
            }
        }
        return wrong;
    }

    [Fact]
    public void Tiles_fit_together_follow_a_drag_and_are_fetched_once()
    {
        Player ann = Start().EnterHall().Command("#map 113.3 23.1").Until(() => Drawn() == 9).Picture("map");
        Vector2 tile = MapTile.GPS2Tile(113.3f, 23.1f, 12);
        // Whole tiles plus the fraction within one. At zoom 12 the world is 4096 tiles wide, and
        // (113.3 + 180) / 360 * 4096 is about 3337.10.
        Assert.Equal((3337.1023f, 1777.7493f), (tile.x, tile.y));
        Assert.Equal(9, Asked.Length);
        // The latitude comes back from the tile calculation as 23.100004, not as the 23.1 that was
        // asked for.
        Assert.Contains("113.3,23.100004", Asked);
        Assert.Equal(0, ann.Ask(() => WrongPixels(12)));
        // The larger window scales the picture, which mixes colours at edges, so a few wrong
        // pixels are allowed here but none at the first size.
        Assert.InRange(ann.Resize(1625, 914).Picture("map-large").Ask(() => WrongPixels(12)), 0, Blurred);

        ann.Resize(1334, 750).Drag(new Vector2(1000, 300), new Vector2(-500, 0)).Step(5);
        // Half a thousand pixels are still covered by the nine tiles. The next hundred bring three
        // more into reach, which makes 12.
        Assert.Equal(9, Asked.Length);
        ann.Drag(new Vector2(1000, 300), new Vector2(-100, 0)).Until(() => Drawn() == 12);
        Assert.Equal(12, Asked.Length);
        Assert.Equal(0, ann.Ask(() => WrongPixels(12)));

        ann.Press("CloseBtn").Command("#map 113.3 23.1").Until(() => Drawn() == 9);
        // Opening the first place again draws nine tiles without a single new request.
        Assert.Equal(12, Asked.Length);

        ann.Drag(new Vector2(1000, 300), new Vector2(-600, 0)).Press("ZoomInBtn").Until(() => Drawn() == 9).Drag(new Vector2(1000, 300), new Vector2(-600, 0)).Until(() => Drawn() == 12);
        Assert.InRange(ann.Ask(() => WrongPixels(13)), 0, Blurred);
    }

    /// <summary>
    /// The second value is the number of requests for one opening. Nine means that the bad tile is
    /// asked for once; 12 means that it is asked for three more times after a status 500.
    /// </summary>
    [Theory]
    [InlineData(null, 9)]
    [InlineData("html", 9)]
    [InlineData("status500", 12)]
    public void A_tile_that_fails_stays_empty_and_comes_with_the_next_opening(string? trouble, int requests)
    {
        const string Middle = "113.3,23.100004";
        Maps.Refuses = location => location == Middle;
        // Without trouble the request gets through to the map service, which then refuses this
        // location itself. The other cases spoil the answer on its way.
        Servers.Web.Spoil = call => call["location"] == Middle ? trouble : null;
        Player ann = Start().Expect("请求失败,result:1,desc:no such picture", "请求出错:500").EnterHall().Command("#map 113.3 23.1").Until(() => Drawn() == 8);
        Assert.Equal(requests, Asked.Length);

        (Maps.Refuses, Servers.Web.Spoil) = (null, null);
        ann.Press("CloseBtn").Command("#map 113.3 23.1").Until(() => Drawn() == 9);
        // Eight tiles were kept, so only the missing one is asked for.
        Assert.Equal(requests + 1, Asked.Length);
    }

    [Fact]
    public void The_profile_shows_the_players_place_by_his_address_then_by_the_phone()
    {
        Player ann = Start(PlatformKind.Android).EnterHall().Press("GUI_Hall/Card").WaitFor("湖畔区 晨光公园").Until(() => Drawn() == 9).Picture("profile-map");
        Vector2 middle = ann.PlaceOf("GUI_Place/Map"), marker = ann.PlaceOf("_annoItem/Marker");
        Assert.Equal(middle.x, marker.x, 1f);
        ann.Drag(middle + new Vector2(0, -50), new Vector2(-100, 0));
        // The marker has to move with the map by the same 100 pixels, give or take one.
        Assert.Equal(middle.x - 100, ann.PlaceOf("_annoItem/Marker").x, 1f);

        ann.Press("BtnLocate").Press("允许").WaitFor(Town.NameOf(113.312, 23.108)).Until(() => Drawn() == 9);
        Assert.Equal(middle.x, ann.PlaceOf("_annoItem/Marker").x, 1f);

        // The second opening shows the phone's place at once, without another press on the locate
        // button.
        ann.Hit(Key.Escape).WaitUntilGone("GUI_Profile").Press("GUI_Hall/Card").WaitFor(Town.NameOf(113.312, 23.108)).Until(() => Drawn() == 9);
    }

    [Fact]
    public void A_marker_stands_at_its_place_after_a_drag_and_another_scale_and_the_cache_serves_alone()
    {
        static void Mark() => MapTileMgr.Instance.AddAnnotation(new() { [7] = new() { pos = new Vector2(113.3f, 23.1f), annoObj = new SceneObject("Pin") } });
        Player ann = Start().EnterHall().Command("#map 113.3 23.1").Until(() => Drawn() == 9).Drag(new Vector2(1000, 300), new Vector2(-200, 0)).Do(Mark);
        // The pin is at the coordinates the map was opened on, which began at 667, half of the
        // 1334 pixels, and were dragged 200 to the left.
        Assert.Equal(667 - 200, ann.Ask(() => Eyes.MiddleOf(Scene.Find("Pin")!.Transform)).x, 1f);
        ann.Do(() => MapTileMgr.Instance.DelAnnotation(7)).Until(() => Scene.Find("Pin") == null).Press("CloseBtn");

        // Done while the map is closed, so that the next opening meets the damaged file. With
        // downloads forbidden that tile can't be replaced, which leaves 8 of 9 drawn and the
        // requests at 9.
        File.WriteAllText(Directory.GetFiles(Path.Combine(ann.Data, "lbs/maps"))[0], "damaged");
        ann.Do(() =>
        {
            MapTileMgr.Instance.SetDownloadPermit(false);
            foreach (float multiple in (float[])[1.1f, 1, 2]) MapTileMgr.Instance.SetMapMultiple(multiple);
        }).Command("#map 113.3 23.1").Until(() => Drawn() == 8);
        Assert.Equal((9, new Vector2(1024, 1160)), (Asked.Length, ann.Ask(() => Scene.Find("Map_Image_0")!.Transform[0].SizeDelta)));
    }

    [Fact]
    public void The_phone_tells_each_place_of_a_walk_until_it_is_stopped()
    {
        Player ann = Start(PlatformKind.Android).EnterHall().Command("#follow").Press("允许").WaitFor("位置 113.312 23.108").WaitFor("位置 113.3124 23.1082");
        ann.Do(() => PhoneState.Change(state => state.Track = [.. Enumerable.Range(0, 100).Select(step => new Place(step, 1))]));
        // Seeing the first place of the new track proves that it was being told before the stop;
        // otherwise the silence afterwards would mean nothing.
        ann.Command("#follow").WaitFor("位置 1 1").Command("#unfollow");
        Pass(120);
        Assert.False(ann.Sees("位置 99 1"));
    }

    [Fact]
    public void The_address_gives_the_middle_of_its_area_or_one_failure()
    {
        Player ann = Start();
        // Sets the service's answer, asks inside the game and compares everything that was told.
        // Hears waits two steps more before it looks, so a callback that comes twice fails too.
        void Gives(string rectangle, string? trouble, string answer)
        {
            (Maps.Rectangle, Servers.Web.Spoil) = (rectangle, call => call.Path == "/v3/ip" ? trouble : null);
            ann.Do(AskForPlace).Hears(answer);
        }

        // The middle is the mean of the two corners: (113.1 + 113.5) / 2 = 113.3 and (23.0 + 23.4)
        // / 2 = 23.2.
        Gives("113.1,23.0;113.5,23.4", null, "True 113.3 23.2");
        Gives("", null, "False 0 0");
        Gives("113.1", null, "False 0 0");
        // The rectangle is a good one here and below, so only the spoiled answer can cause the
        // failure.
        Gives("1,2;3,4", "status404", "False 0 0");
        Gives("1,2;3,4", "html", "False 0 0");
    }

    static void AskForPlace()
    {
        // Made on the game's main thread, so an answer from another thread gets a suffix and no
        // longer matches.
        Action<string> told = Heard.Listener();
        IPLocation.StartRequest((found, x, y) => told(FormattableString.Invariant($"{found} {x:0.###} {y:0.###}")));
    }

    /// <summary>
    /// Pictures are drawn only if the configured certificate is the server's own and also names
    /// localhost. The last case has the right certificate with the wrong name.
    /// </summary>
    [Theory]
    [InlineData("localhost", "its own", 9)]
    [InlineData("localhost", "another", 0)]
    [InlineData("localhost", "none", 0)]
    [InlineData("elsewhere.test", "its own", 0)]
    public void The_test_server_is_trusted_only_with_the_configured_certificate_for_its_name(string name, string configured, int drawn)
    {
        using X509Certificate2 own = SelfSigned(name), other = SelfSigned(name);
        // Port 0 lets the system pick a free one, which the settings below then name.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // Not awaited: it serves beside the test until the listener is disposed at the end.
        _ = ServePictures(server, own);

        // RawData is the certificate without its private key.
        string known = configured == "none" ? "" : Convert.ToBase64String((configured == "another" ? other : own).RawData);
        string map = $$"""{ "test": "https://localhost:{{((IPEndPoint)server.LocalEndpoint).Port}}/", "testCertificate": "{{known}}" }""";
        Player ann = Start(settings: $$"""{ "addresses": { "map": {{map}} } }""").Expect("请求出错:0").Do(() =>
        {
            Q7B3.Q7B3PubInterface.Instance.IsOutTest = () => true;
            MapTileMgr.Instance.OpenMap(new Vector2(113.3f, 23.1f), null, "MapPanel");
        });
        Assert.Equal(drawn, ann.Until(() => Scene.Find("_annoItem") != null).Ask(Drawn));    // markers show when no picture is waited for
    }

    static X509Certificate2 SelfSigned(string name)
    {
        using var key = ECDsa.Create();
        // Valid from 1970 to 2070, so the result doesn't depend on today's date, and a refusal
        // comes from the certificate or its name.
        return new CertificateRequest("CN=" + name, key, HashAlgorithmName.SHA256).CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(100));
    }

    static async Task ServePictures(TcpListener server, X509Certificate2 certificate)
    {
        byte[] picture = PngWriter.Write(1, 1, new byte[4]);
        while (true) _ = Answer(await server.AcceptSocketAsync());

        // Answers one request for a connection and closes it. Several can run at once, as the loop
        // above doesn't wait for them.
        async Task Answer(Socket client)
        {
            await using var line = new SslStream(new NetworkStream(client, ownsSocket: true));
            await line.AuthenticateAsServerAsync(certificate);
            using var request = new StreamReader(line, leaveOpen: true);
            // Reads up to the blank line that ends the request's head, or to the end of the
            // stream. What was asked doesn't matter, since each answer is the same picture.
            while (await request.ReadLineAsync() is { Length: > 0 }) { }
            await line.WriteAsync((byte[])[.. Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {picture.Length}\r\n\r\n"), .. picture]);
        }
    }
}
