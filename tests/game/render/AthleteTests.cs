/*
 * Observes the athletes from inside the running game: their clips, bones, positions and sounds,
 * and the pixels they leave on screen. Helpers find objects by path and read the current clip or
 * the mixed sound, and the tests call them within Ask so that they run in the game. Since rallies
 * differ in their course, many tests step and poll until a wanted moment comes, then measure
 * there. Steps with a given length move game time on by that amount, which keeps the waits
 * independent of the real clock.
 */
using Q7B3;

namespace GameTests;

/// <summary>The athletes in hall and match, and what is heard of them.</summary>
public sealed class AthleteTests : GameTest
{
    const int Gems = 1, Points = 2;     // the module's PlayerProperty

    /// <summary>
    /// The object must exist, or this throws. Where it may be missing, the tests ask Scene.Find and
    /// compare with null.
    /// </summary>
    static Transform On(string path) => Scene.Find(path)!.Transform;

    /// <summary>
    /// Null while the mixer plays nothing, which callers that poll have to allow for.
    /// </summary>
    static MixerState? Playing(string athlete) => On("MatchStage/" + athlete).Owner.GetComponent<HybridMixer>()!.Current;

    /// <summary>
    /// Tells only that a source plays this clip, not that it can be heard; Peak measures the sound
    /// itself.
    /// </summary>
    static bool IsHeard(string clip) => Scene.FindComponents<AudioSource>().Exists(source => source.Playing && source.Clip!.Name == clip);

    static Player EnterMatch(Player player) => player.EnterHall().Press("BtnMatch").WaitFor("GUI_Match");

    /// <summary>The loudest sample that is mixed meanwhile.</summary>
    static float Peak(Action meanwhile)
    {
        // Stays 0 if no sound is mixed during the action. Absolute values are taken, so a deep
        // negative sample counts as loud too.
        float peak = 0;
        void Listen(float[] block) => peak = Math.Max(peak, block.Max(Math.Abs));
        // Listens only while the action runs, so the action itself must step the game for anything
        // to be measured.
        AudioOutput.Mixed += Listen;
        meanwhile();
        AudioOutput.Mixed -= Listen;
        return peak;
    }

    [Fact]
    public void Hall_has_its_morning_its_wind_and_an_athlete_who_cheers()
    {
        Player player = Start().EnterHall();
        Assert.True(player.Ask(() => IsHeard("Morning") && Peak(() => GameProcess.Step(25, Frame)) > 0));
        // The lower bound catches a prop that stands still, the upper one a prop that jumps
        // instead of moving smoothly within ten frames.
        foreach (string prop in (string[])["Pinwheel", "Flag"])
            Assert.InRange(player.Ask(() =>
            {
                Transform moved = On("HallStage").FindBelow(prop)!;
                Quaternion before = moved.Rotation;
                GameProcess.Step(10, Frame);
                return Quaternion.Angle(before, moved.Rotation);
            }), 0.1f, 40);

        player.Tap(new Vector2(620, 380)).Until(() => On("HallStage/Athlete").Owner.GetComponent<Animator>()!.IsIn("Cheer"));
        player.Step(35).PictureNow("athlete-hall").Until(() => On("HallStage/Athlete").Owner.GetComponent<Animator>()!.IsIn("Idle"));
        Assert.True(player.Press("BtnMatch").Ask(() => IsHeard("Click")));
    }

    [Fact]
    public void Visitor_sits_where_the_roulette_stops_and_waves()
    {
        Player player = Start().EnterHall().Command("#visit").Until(() => Scene.Find("Visit/Marker") != null).PictureNow("visit-roulette");
        player.Until(() => Scene.Find("Visitor") != null).Step(10, 0.1f).PictureNow("visit");
        // Hips less than 0.2 above the ground show that the visitor sits and does not stand.
        Assert.True(player.Ask(() => On("Visitor").Position == On("Visit").Find("Marker")!.Position && On("Visitor").FindBelow("hips")!.Position.y < 0.2f));
        Assert.Equal(["Skull", "Shoulders"], player.Ask(() => On("Visitor").Owner.GetComponent<SpringBoneJobSystem>()!.m_Colliders.Select(collider => collider!.Name).ToArray()));

        static bool Holds(string thing) => On("Visitor").Owner.FindAllBelow<MeshRenderer>().Exists(shown => shown.Name == thing);
        Assert.False(player.Ask(() => Holds("Racket") || Holds("Shuttle")));
        // The shuttle is in hand only for the wave: there after 38 steps of 0.1, gone again 20
        // steps later.
        Assert.True(player.Step(38, 0.1f).PictureNow("visit-wave").Ask(() => Holds("Shuttle")));
        Assert.False(player.Step(20, 0.1f).Ask(() => Holds("Shuttle")));

        // Nobody sits twice, nor in a match
        player.Command("#visit").Step(2).Until(() => Scene.Find("Visitor") != null);
        // One spring bone system means one visitor: the second call has replaced the first and not
        // seated another beside it.
        Assert.Equal(1, player.Ask(() => Scene.FindComponents<SpringBoneJobSystem>().Count));
        player.Press("BtnMatch").WaitFor("GUI_Match").Command("#visit").WaitFor("只能在大厅使用");
    }

    [Fact]
    public void Point_startles_the_doves_and_a_flight_allocates_nothing()
    {
        static ShaderValues Doves() => On("Doves").Owner.GetComponent<MeshRenderer>()!.SharedMaterials[0]!.Values;
        // Projects a point of the scene into the picture and counts nearly white pixels in a block
        // 30 wide and 20 high above it. Index 31, for example, is the pixel at x - 14, y + 1.
        static int WhiteAboveFence()
        {
            Picture picture = GameProcess.Draw();
            Vector3 perch = On("MatchStage/Camera").Owner.GetComponent<Camera>()!.WorldToViewport(new Vector3(-4.3f, 2.1f, 14));
            (int x, int y) = ((int)(perch.x * picture.Width), (int)(perch.y * picture.Height));
            return Enumerable.Range(0, 30 * 20).Count(i => picture.GetPixel(x - 15 + i % 30, y + i / 30) is { r: > 0.9f, b: > 0.9f });
        }

        Player player = EnterMatch(Start()).Hold(Key.Left);     // he runs away, so a point soon comes
        // Both signs must agree: the texture that holds the animation, and white pixels seen or
        // not seen above the fence. Each poll moves the game on by 0.2.
        void UntilWhite(bool startled) => Until(() => player.Ask(() =>
        {
            GameProcess.Step(4, 0.05f);
            return Doves().GetTexture("_AnimaMap")!.Name == (startled ? "DovesStartled" : "DovesRest") && WhiteAboveFence() > 0 == startled;
        }), () => startled ? "They never fly up" : "They never come down");

        UntilWhite(startled: true);
        // With the key released he no longer runs away, so the doves get time to settle between
        // points.
        player.PictureNow("doves").Hold(Key.Left, down: false);
        UntilWhite(startled: false);

        // Strokes and steps may; between them a clear is long on its way
        Until(() => player.Ask(() =>
        {
            Transform shuttle = On("MatchStage/Shuttle");
            float from = shuttle.Position.z;
            // The conditions run from left to right, so height and distance are read after the ten
            // frames. High up and moved by more than 1 means the shuttle was in flight while they
            // were counted.
            return GameProcess.BytesOfFrames(10) == 0 && shuttle.Position.y > 3 && Math.Abs(shuttle.Position.z - from) > 1;
        }), () => "Every flight allocates");
    }

    [Fact]
    public void Client_learns_the_players_place_and_gems()
    {
        Player player = Start().EnterHall();
        Assert.Equal(new Vector3(-4.4f, 0, -2.2f), player.Ask(() => AppMain.logic!.GetMePos()));
        player.Command("#charge 8 5").Until(() => AppMain.logic!.GetMePropValue(Gems) == 1280).CloseConsole();
        // An unknown property number gives 0 and does not fail.
        Assert.Equal(0, player.Ask(() => AppMain.logic!.GetMePropValue(99)));

        player.Press("BtnMatch").WaitFor("GUI_Match").Hold(Key.Left);
        Until(() => player.Step().Ask(() => AppMain.logic!.GetMePos().x < -1), () => "He does not go to the left");
        // The key is still held, so both places are read in one Ask; a step between them would let
        // him run on.
        Assert.True(player.Ask(() => AppMain.logic!.GetMePos() == On("MatchStage/Own").Position));
    }

    [Fact]
    public void Guest_watches_the_shuttle_and_her_ponytail_swings()
    {
        Player player = EnterMatch(Start());

        // Not in each frame: she may face it anyway, or it may be behind her.
        Until(() => player.Ask(() =>
        {
            GameProcess.Step(5);
            Transform guest = On("MatchStage/Guest"), head = guest.FindBelow("head")!;
            CustomIK eyes = guest.Owner.GetComponent<CustomIK>()!;
            Vector3 way = On("MatchStage/Shuttle").Position - head.Position;
            Quaternion watching = head.Rotation;
            // With the IK off, a step of no time puts the head where the clip alone would have it,
            // without moving the match on. The difference from the pose kept in watching is then
            // the work of the IK.
            eyes.Enabled = false;
            GameProcess.Step(1, 0);
            eyes.Enabled = true;
            // Takes her forward direction into the space of the unaided head and turns it by the
            // watching head. If the IK did nothing, both rotations are the same and the result is
            // her plain forward direction.
            Vector3 turned = watching * (Quaternion.Inverse(head.Rotation) * guest.Forward);
            // The gaze must be more than 20 degrees nearer: with the shuttle 50 degrees off her
            // forward direction, under 30 remain.
            return Vector3.Angle(turned, way) < Vector3.Angle(guest.Forward, way) - 20;
        }), () => "She never turns her head to the shuttle");

        // No clip moves these bones
        Until(() => player.Ask(() =>
        {
            Transform tail = On("MatchStage/Guest").FindBelow("ponytail_1")!;
            // The local rotation leaves out the turning of her head and body, so only the swing
            // against the parent bone counts.
            Quaternion before = tail.LocalRotation;
            GameProcess.Step(10);
            return Quaternion.Angle(before, tail.LocalRotation) > 5;
        }), () => "Her ponytail never swings");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Match_is_played_to_its_result(bool byGamepad)
    {
        Player player = EnterMatch(Start()).WaitFor("扣杀");
        for (int round = 0; player.Sees("扣杀"); round++)
        {
            // Each round plays 8 steps of 0.1, so the limit allows 1600 of game time before the
            // match counts as endless.
            Assert.True(round < 2000, "The match has no end");
            (byGamepad ? player.Pad(PadButton.South) : player.Hit(Key.Space)).Do(() => GameProcess.Step(8, 0.1f));
        }

        // The winner of the last rally holds the serve, so the mark for the server tells who has
        // won.
        string winner = player.Sees("OwnServes") ? "Own" : "Guest";
        // These are the player's own points. As winner he needs at least 21, as loser he may have
        // any number from 0, and 30 is the most in both cases.
        Assert.InRange(player.Ask(() => AppMain.logic!.GetMePropValue(Points)), winner == "Own" ? 21 : 0, 30);
        Until(() => player.Step().Ask(() => Playing(winner)!.Clip.Name == "Cheer"), () => "The winner does not cheer");
        player.WaitFor(winner == "Own" ? "你赢了！" : "再接再厉");
        string[] result = player.Step(8, 0.1f).PictureNow("match-result").Step(50, 0.1f).PictureNow("match-result-end").Texts;
        Assert.Contains("返回大厅", result);
        Assert.Equal("Idle", player.Ask(() => Playing(winner)!.Clip.Name));

        // The cut scene has brought him to the front, and the camera to where he is seen beside the result
        Assert.InRange(player.Ask(() => Vector3.Distance(On("MatchStage/" + winner).Position, new(0, 0, -4))), 0, 0.6f);
        Assert.Equal(new Vector3(0.2f, 1.5f, -8), player.Ask(() => On("MatchStage/Camera").Position));
        // Left of the middle but well inside the picture, so that he is not hidden by the result.
        Assert.InRange(player.Ask(() => On("MatchStage/Camera").Owner.GetComponent<Camera>()!.WorldToViewport(On("MatchStage/" + winner).FindBelow("Shuttle")!.Position).x), 0.2f, 0.5f);
        (byGamepad ? player.PadPress("返回大厅") : player.Press("返回大厅")).WaitFor("GUI_Hall");
        // A new match must not begin with the result of the last one still showing.
        Assert.False(player.Press("BtnMatch").WaitFor("GUI_Match").Step(10).Sees("返回大厅"));
    }

    [Fact]
    public void Smash_meets_the_shuttle_is_heard_and_leaves_afterimages()
    {
        // The command switches the recording of flights on; giving it again at the end switches it
        // off before the file is read.
        Player player = Start().EnterHall().Command("#flights").CloseConsole().Press("BtnMatch").WaitFor("GUI_Match");

        // A swing that is nearly over by the time it is seen won't do
        Until(() => player.Hit(Key.Space).Ask(() => { GameProcess.Step(3); return Playing("Own") is { Time: < 0.4f } swing && swing.Clip.Name == "Smash"; }), () => "No smash came");

        List<(bool Heard, float Peak, float Gap)> frames = [];
        bool sawAfterimage = false;
        // Goes on until the stroke has been heard in eight frames, so that the list also holds
        // frames after the contact.
        for (int i = 0; frames.Count(frame => frame.Heard) < 8; i++)
        {
            Assert.True(i < 300, "The stroke is not heard");
            // Peak makes the one step of this round. The gap and the playing clip are read after
            // it without another step, so the three values belong to the same frame.
            float peak = player.Ask(() => Peak(() => GameProcess.Step()));
            float gap = player.Ask(() =>
            {
                var racket = On("MatchStage/Own").FindBelow("Gear")!.Owner.FindBelow<MeshRenderer>()!;
                Vector3 shuttle = On("MatchStage/Shuttle").Position;
                // Distance from the shuttle to the nearest vertex of the racket, with the vertices
                // brought into world space first.
                return racket.Mesh!.Vertices.Min(vertex => Vector3.Distance(racket.Transform.PointToWorld(vertex), shuttle));
            });
            frames.Add((player.Ask(() => IsHeard("StrokeSmash")), peak, gap));
            if (i % 4 == 0 || frames.Count(frame => frame.Heard) == 1) player.PictureNow($"smash-{i:00}");
            // Gathered over the frames, because an afterimage may be gone again by the last one.
            sawAfterimage |= player.Ask(() => Scene.Find("phantom") != null);
        }

        Assert.True(sawAfterimage);
        int contact = frames.FindIndex(frame => frame.Heard);
        // The sound may start one frame after the touch, so the nearer of two frames counts. This
        // needs at least one silent frame before the contact.
        Assert.InRange(Math.Min(frames[contact - 1].Gap, frames[contact].Gap), 0, 0.2f);
        // The sound may also reach the mixer a frame late, so the louder of two frames is set
        // against the one just before.
        Assert.True(Math.Max(frames[contact].Peak, frames[contact + 1].Peak) > 2 * frames[contact - 1].Peak);

        Assert.Matches(@"^动作：\w+\n\n球路：\d+\n", player.Ask(() => Eyes.Get<Label>("DataText").Text));
        player.Press("BtnBack").WaitFor("GUI_Hall").Command("#flights");
        Assert.Contains("\n4,4001,", File.ReadAllText(Directory.GetFiles(player.Data, "CurveDataLog.csv", SearchOption.AllDirectories).Single()));
    }

    [Theory]
    [InlineData(Key.Left, "StepLeft")]
    [InlineData(Key.Right, "StepRight")]
    [InlineData(Key.Up, "Run")]
    [InlineData(Key.Down, "RunBack")]
    public void Feet_keep_to_the_ground_and_leave_prints(Key key, string gait)
    {
        Player player = EnterMatch(Start());
        Until(() => player.Step().Ask(() => Playing("Own")?.Clip.Name is "Serve" or "Clear"), () => "Nobody serves");
        player.Hold(key);
        // Weight 1 means the blend from the last clip is over; before that the feet would follow a
        // mixture of two gaits.
        Until(() => player.Step().Ask(() => Playing("Own") is { Weight: 1 } state && state.Clip.Name == gait), () => "He never takes that gait");
        float slide = player.Ask(() =>
        {
            Transform own = On("MatchStage/Own");
            Transform[] toes = [own.FindBelow("toes_l")!, own.FindBelow("toes_r")!];
            List<float> slips = [];
            for (int i = 0; i < 30; i++)
            {
                (Vector3 body, Vector3 left, Vector3 right) = (own.Position, toes[0].Position, toes[1].Position);
                GameProcess.Step();
                // The lower foot at the start of the frame is taken as the planted one, and its
                // own movement in that frame is measured.
                Vector3 way = own.Position - body, planted = left.y < right.y ? toes[0].Position - left : toes[1].Position - right;
                // Gives the share of the body's way that the foot goes along: a body moving 0.1
                // and a foot moving 0.02 the same way give 0.2. Frames without movement are left
                // out, as they would divide by zero, and so are those with both feet in the air.
                if (way != Vector3.zero && Math.Min(left.y, right.y) < 0.04f) slips.Add(Vector3.Dot(planted, way) / way.sqrMagnitude);
            }
            // The median, so that a few odd frames around the change of feet do not decide. At
            // least one frame must have counted.
            return slips.Order().ElementAt(slips.Count / 2);
        });

        Assert.InRange(slide, -0.25f, 0.25f);      // 1 would be a foot that is dragged along
        Assert.True(player.PictureNow("feet-" + gait).Ask(() => Scene.Find("FootPrint") != null));
    }
}
