/*
 * Plays voice messages through from microphone to another player's ear, with game clients running
 * against test servers. The tests speak through the Talk button, let a stranger send a clip with
 * Say, or call VTCallManager directly, then check the screen, the files below VTCall, the recorded
 * web requests and the logs. Speech.Text sets what the speech service hears and Servers.Web.Spoil
 * which requests fail; both stay as set until they are assigned again, so they must be changed
 * before the step they are meant for. Callbacks report through Heard.Listener, and Hears awaits
 * the notes.
 */
using EngineTests;
using Peers;
using Q7B3;
using Utility;
using VTPublic.VTCall;
using Wire;
using static VTPublic.VTCall.VTCallDefine;

namespace GameTests;

public sealed class VoiceMessageTests : VoiceTest
{
    const string Sentence = "我在三号场地等你们一起热身";     // the service has heard 2 s when it has told all of it

    SpeechService Speech => Servers.Get<SpeechService>();

    /// <summary>
    /// Built anew from Requests at each reading, so a Length kept earlier can be compared with a
    /// later one to see whether the service was asked again.
    /// </summary>
    WebCall[] Transcriptions => [.. Requests.Where(call => call.Path == "/voice_rec")];

    /// <summary>
    /// Returns only once recording is switched on, so that a press on Talk straight afterwards
    /// counts.
    /// </summary>
    static Player OpenChat(Player player) => player.Press("ChatBar").Until(() => VTCallInitHelper.bRecordOn);

    static string[] Files(Player player, string folder) => Directory.GetFiles(Path.Combine(player.Data, "VTCall", folder));

    /// <summary>
    /// A valid clip made without a microphone. A tone of 0 gives the one in which the transcription
    /// test expects no sound to be found.
    /// </summary>
    static byte[] Clip(int tone = AnnsTone, int seconds = 2)
    {
        // One encoder packs the whole clip. Select is lazy, so the frames of 160 samples are
        // packed in order while Write reads them.
        var encoder = VoiceCodec.ClipEncoder();
        return VoiceClip.Write(Tone.Make(tone, VoiceCodec.ClipRate, seconds * VoiceCodec.ClipRate).Chunk(160).Select(frame => encoder.Pack(frame)));
    }

    /// <summary>A stranger's message; answers its address.</summary>
    string Say(string? address = null)
    {
        // Without an address a new clip is put on the file service. A given one is sent as it is,
        // so a test can repeat a clip or name one that cannot be fetched.
        address ??= Servers.Get<ClipService>().Add(Clip());
        Servers.Memory.Change(() => Servers.Get<ChatService>().Say(new(9, "林间"), 1, "2 " + address));
        return address;
    }

    [Fact]
    public void Spoken_message_reaches_another_with_its_text()
    {
        Speech.Text = Sentence[..2];    // the rest only once this was seen: a slow frame gets all partial texts at once
        Player ann = OpenChat(Humming(AnnsTone, "晨风")), bob = Humming(BobsTone, "晚霞", PlatformKind.Android);
        // The first press only brings up the question for permission. The button's place is taken
        // after the answer, for the raw presses below.
        Vector2 button = ann.Press("Talk").Press("允许").Reach("Talk");
        ann.Step(4, 0.1f).Do(() =>
        {
            // Within one frame: the microphone goes by the real clock, however long frames take
            App.Push(RawInput.Mouse(button));
            App.Push(RawInput.Button(PointerButton.Left, true));
            App.Push(RawInput.Button(PointerButton.Left, false));
        }).WaitFor("说话时间太短").Step(4, 0.1f);

        // The first upload fails
        Servers.Web.Spoil = call => call.Path == "/gp" ? "status404" : null;
        HasMicrophone(ann.Point(Phase.Began, button), open: true);
        ann.WaitFor("Recording/" + Speech.Text);
        Speech.Text = Sentence;
        // The finger lifts only when the full sentence is on the screen, and the picture has to be
        // taken before that, while the recording view still stands.
        ann.WaitFor("Recording/" + Sentence).PictureNow("chat-recording").Point(Phase.Ended, button);
        HasMicrophone(ann.WaitFor("上传语音文件失败"), open: false);
        // A failed upload has no address, so it must not leave an entry that maps one to the file.
        Assert.Empty(ann.Ask(() => VTCallManager.Url2FileMap));
        // Must come before the retry, which would otherwise fail in the same way.
        Servers.Web.Spoil = null;
        ann.Press("重试").WaitFor("VoiceBubble/" + Sentence);

        OpenChat(bob.WaitFor("[语音]")).WaitFor("VoiceBubble/" + Sentence).Picture("chat-voice");
        WebCall asked = Transcriptions[^1];
        Assert.Equal("POST 452 mvta 8000", $"{asked.Method} {asked.Headers["product"]} {asked.Headers["type"]} {asked.Headers["rate"]}");
        // The service must get the very bytes that were recorded. Single also demands that the
        // press that was too short left no file and that the retry used the first recording again.
        Assert.Equal(File.ReadAllBytes(Files(ann, "Audiorec").Single()), asked.Body);

        Assert.True(bob.Press("VoiceBubble/Play").Ask(() => AudioOutput.SourcesMuted));
        // Other sources stay muted while the clip plays, so their return marks its end; only then
        // is the whole of it in what Bob has played.
        bob.Until(() => !AudioOutput.SourcesMuted);
        Assert.InRange(Tone.Levels(Played(bob), AnnsTone).Count(level => level > 0.5), 180, int.MaxValue);

        // Neither the background nor closing the chat leaves a microphone open, or sends what was said
        HasMicrophone(ann.Point(Phase.Began, button), open: true);
        HasMicrophone(ann.Do(() => App.SetPause(true)), open: false);
        ann.Do(() => App.SetPause(false)).Point(Phase.Ended, button).PadTo("Talk");
        HasMicrophone(ann.Pad(PadButton.South), open: true);
        HasMicrophone(ann.Pad(PadButton.East), open: false);
        // Still the one file from before: neither the hold cut off by the pause nor the one left
        // with East was kept.
        Assert.Single(Files(ann, "Audiorec"));
        Assert.DoesNotContain(Sentence, bob.Quit().ReadLogs());
    }

    [Fact]
    public void Message_that_goes_up_slowly_waits_for_its_role_and_for_no_other()
    {
        // Starts unset, so an upload to /gp hangs in the server until Set. The handler then
        // returns null, which lets the request through unspoiled.
        using var up = new ManualResetEventSlim();
        Servers.Web.Spoil = call =>
        {
            if (call.Path == "/gp") up.Wait();
            return null;
        };
        Speech.Text = Sentence;
        Player ann = SwitchRole(Humming(AnnsTone, "晨风")).Press("BtnNew").MakeRole("晚霞").EnterRole();
        OpenChat(ann).Press("Talk").Press("允许");

        Speak(ann).Press("GUI_Chat/Close");
        // The first role is back in the game before its upload is let go, so the message would now
        // go out under the wrong name if it did not remember who spoke.
        SwitchRole(ann).Press("GUI_Role/晨风").EnterRole();
        up.Set();
        // The folder shows that the upload arrived. The pause after it gives a wrong message time
        // to be sent, without which the check for its absence would prove nothing.
        Until(() => Directory.Exists(Path.Combine(Servers.Folder, "clips")));
        Pass(1);
        Assert.DoesNotContain(Packets, packet => packet.StartsWith("7801", StringComparison.Ordinal));

        // Holds the second upload too. The connection is cut while it hangs, so the clip arrives
        // but the chat message cannot be sent, and the retry has to wait until the session is let
        // back in.
        up.Reset();
        Speak(OpenChat(ann));
        Session lost = KeepOut();
        up.Set();
        ann.WaitFor("网络异常");
        LetBackIn(lost);
        ann.Press("重试").WaitFor("VoiceBubble/" + Sentence);
    }

    /// <summary>
    /// Ends at the choice of roles; the caller still has to pick or make one and call EnterRole.
    /// </summary>
    static Player SwitchRole(Player player) => player.Press("BtnSettings").Press("帐号").Press("切换角色");

    /// <summary>
    /// Needs an open chat, the permission already given and Speech.Text set to Sentence, as it
    /// waits for that text before letting go. It returns without waiting for the upload.
    /// </summary>
    static Player Speak(Player player)
    {
        Vector2 button = player.Reach("Talk");
        HasMicrophone(player.Point(Phase.Began, button), open: true);
        return player.WaitFor("Recording/" + Sentence).Point(Phase.Ended, button);
    }

    [Fact]
    public void Live_text_ends_with_its_last_step_and_obeys_its_switch()
    {
        Player ann = OpenChat(Humming(AnnsTone, "晨风")).Press("Talk").Press("允许").Do(() =>
        {
            Action<string> note = Heard.Listener();
            VTCallManager.VoiceExInfoCB = _ => note("partial");
            VTCallManager.transByAICallback = note;
        });
        Speech.Text = "你好";

        ann.Do(() => VTCallManager.Instance.GetVoiceExInfo("""{"api":204,"step":2,"rstttext":"你"}""")).Hears("partial");
        ann.Do(() =>
        {
            // Without this switch a recording would start no live text.
            VTCallManager.TransTriggerOfAI = true;
            VTCallManager.Instance.StartRecordCall(0, TransTestToken);
            VTCallManager.Instance.StopRecordCall();
            VTCallManager.Instance.GetVoiceExInfo("""{"api":204,"step":3,"rstttext":"late"}""");    // must not end the next stream
            VTCallManager.Instance.StartRecordCall(0, TransTestToken);
            // Set only after the late message, so that one cannot trigger it. The first text of
            // the second recording then stops that recording, which brings its last step.
            VTCallManager.transByAICallback = _ => VTCallManager.Instance.StopRecordCall();
            Action<string> note = Heard.Listener();
            // Lets only last steps through, as the number of partial texts depends on timing.
            VTCallManager.VoiceExInfoCB = message =>
            {
                if (message.Contains("\"step\":3")) note(message);
            };
        });
        ann.Hears("""{"api":204,"step":3,"rstttext":"late"}""", """{"api":204,"step":3,"rstttext":"你好"}""");
        Assert.NotEqual(0, ann.Ask(VoiceEngineApiWrap.StopTranscribe));    // there is none left to stop

        // The last step of a recording's own stream counts, although the one before never came to its end
        Speech.Text = "";    // what is said now shall not come between
        ann.Do(() =>
        {
            // The second start replaces a stream that has not ended, which leaves the state that
            // the recording below must cope with.
            for (int i = 0; i < 2; i++) VTCallManager.Instance.StartTransByAI("1", TransTestToken);
            (VTCallManager.transByAICallback, VTCallManager.VoiceExInfoCB) = (Heard.Listener(), null);
            VTCallManager.Instance.StartRecordCall(0, TransTestToken);
            VTCallManager.Instance.GetVoiceExInfo("""{"api":204,"step":3,"rstttext":"own"}""");
        }).Hears("own");
        Assert.NotEqual(0, ann.Ask(VoiceEngineApiWrap.StopTranscribe));
    }

    [Fact]
    public void Setting_turns_the_live_text_off()
    {
        Player ann = Start().EnterHall().Press("BtnSettings").Press("Voice_LiveText/Control").Hit(Key.Escape).WaitUntilGone("Voice_LiveText");
        // Sets the switch by hand first, so that finding it false afterwards can only come from
        // the press on Talk applying the setting.
        OpenChat(ann).Press("Talk").Press("允许").Do(() => VTCallManager.TransTriggerOfAI = true);
        Assert.False(ann.Point(Phase.Began, ann.Reach("Talk")).WaitFor("请说话").Ask(() => VTCallManager.TransTriggerOfAI));
    }

    [Fact]
    public void Clip_that_the_plugin_has_fetched_can_be_paused_moved_and_turned_down()
    {
        // A minute long, so that it is still playing after the pause and the move and cannot fall
        // silent by ending.
        string address = Servers.Get<ClipService>().Add(Clip(seconds: 60));
        Player bob = OpenChat(Humming(BobsTone, "晚霞")).Do(() => VoiceEngineApiWrap.DownloadAudioWrap(5, 1, address));
        Until(() => Files(bob, "Download").Length > 0);
        // The file can be there before the game has collected the plugin's result, so the game
        // gets time to do so before the poll.
        Pass(1);
        Assert.NotEqual(0, bob.Ask(() => VoiceEngineApiWrap.PollLoadTaskWrap(out _, out _, out _, new(), 0)));    // its result was collected
        string file = Files(bob, "Download").Single();

        Hears(bob.Do(() => VTCallManager.Instance.PlayRecordCall(file)), AnnsTone);
        HearsNothing(bob.Do(() => VTCallManager.Instance.PausePlayRecordCall(file)), AnnsTone);
        bob.Do(() => VTCallManager.Instance.SetRecordCallPosition(file, 1000)).Do(() => VTCallManager.Instance.SetLoudSpeaker(false));
        // Exactly 1000 after five more frames: the move works while paused, and the position
        // stands still.
        Assert.Equal(1000u, bob.Step(5).Ask(() => VTCallManager.Instance.GetRecordCallPosition(file)));
        // PausePlayRecordCall is a toggle: the first call paused the clip, this one resumes it,
        // now at the lower volume that SetLoudSpeaker(false) left.
        Hears(bob.Do(() => VTCallManager.Instance.PausePlayRecordCall(file)), AnnsTone, 0.3f);
        Assert.Contains("SetLoudSpeaker res 0", bob.Quit().ReadLogs());
    }

    [Fact]
    public void Offices_and_overseas_have_services_of_their_own()
    {
        string file = Path.Combine(Folder, "clip.mvta");
        File.WriteAllBytes(file, Clip());
        Player bob = OpenChat(Start().EnterHall());
        // IsOverseasFunc answers true in both cases, so the second also shows that the zone
        // XQInner takes precedence over being overseas.
        foreach ((NetZone zone, string files, string speech) in new[]
            { (NetZone.Unknown, "voice.vantor.test", "speech.overseas.test"), (NetZone.XQInner, "voice-inner.vantor.test", "speech-inner.vantor.test") })
        {
            bob.Do(() =>
            {
                Action<string> note = Heard.Listener();
                (NetZoneUtility.Instance.curNetZone, Q7B3PubInterface.Instance.IsOverseasFunc) = (zone, () => true);
                // Translate starts in the callback of Upload, so one note, "True 0", tells that
                // both are done and the hosts can be read.
                VTCallManager.Instance.Upload(file, ChatChannelType.CCT_PERSON, (sent, _) =>
                    VTCallManager.Instance.Translate(file, (code, _, _) => note($"{sent} {code}"), ChatChannelType.CCT_PERSON));
            }).Hears("True 0");
            Assert.Equal((files, speech), (Requests.Last(call => call.Path == "/pp").Host, Transcriptions[^1].Host));
        }
    }

    [Fact]
    public void Failed_and_hostile_downloads_leave_nothing()
    {
        Player bob = OpenChat(Start().EnterHall());
        Servers.Web.Spoil = call => call.Host == ClipService.Host ? "status404" : null;
        string address = Say();
        bob.WaitFor("请点击语音条重试").Picture("chat-voice-failed");

        string evil = "http://evil.test/";
        // This host would deliver a valid clip, so a "False" below means that the client refused
        // the address and not that the download failed.
        Servers.Web.On("evil.test/*", _ => new WebAnswer(Clip(), "audio/x"));
        // Addresses whose last part leads out of the folder, is no usable file name or hides a
        // slash in the query, and some that are no web address. Each must be answered with its own
        // "False".
        string[] hostile = [evil + @"..\..\HotFixModules\Game\Game_dll.bytes", evil + "a/..", evil + ".", evil, evil + "c:x", evil + "?a/b", "file:///etc/passwd", ""];
        bob.Do(() =>
        {
            Action<string> note = Heard.Listener();
            foreach (string address in hostile) VTCallManager.Instance.DownloadRecordCall(address, ChatChannelType.CCT_GROUP, (fetched, _) => note($"{fetched}"));
        });
        bob.Hears([.. hostile.Select(_ => "False")]);
        Assert.Empty(Files(bob, "Download"));
        Assert.Empty(bob.Ask(() => VTCallManager.Url2FileMap));

        // There is room for it, since old clips go
        using (FileStream old = File.Create(Path.Combine(bob.Data, "VTCall", "Download", "old.mvta"))) old.SetLength(32 << 20);
        Servers.Web.Spoil = null;
        bob.Press("VoiceBubble/Play").WaitFor(Speech.Text);
        // The old file of 32 << 20 bytes (32 MiB) lies in the same folder, so a count of one means
        // that the new clip came and the old one went.
        Until(() => Files(bob, "Download").Length == 1);
        Assert.EndsWith(Path.GetFileName(Files(bob, "Download").Single()), address);

        // One that has gone is fetched again, but not for another address of the same clip
        Assert.Empty(Files(bob.Command("#clips").WaitFor("已删除").CloseConsole(), "Download"));
        bob.Press("VoiceBubble/Play");
        Until(() => Files(bob, "Download").Length == 1);
        // Counted only after the clip is back. The three addresses that follow spell the same one
        // differently: with a query, with %6d for the letter m, and with a detour that /.. takes
        // back.
        int asked = Requests.Count;
        Say(address + "?1");
        Say(address.Replace(".mvta", ".%6dvta"));
        Say(address.Insert(address.LastIndexOf('/'), "/a/.."));
        // Four bubbles are the first message and these three; the extra frames leave time for a
        // request that should not come.
        bob.Until(() => Eyes.Find("VoiceBubble").Count == 4).Step(5);
        Assert.DoesNotContain(Requests.Skip(asked), call => call.Host == ClipService.Host);

        // The chat itself asks nobody but the file service
        Say(evil + "a.mvta");
        bob.WaitFor("这条语音无法播放");
        // Looks at the whole list of requests, so it also covers the addresses given to
        // DownloadRecordCall above.
        Assert.DoesNotContain(Requests, call => call.Host == "evil.test");

        // A later line whose address only looks the same does not stand for the clip
        bob.Press("GUI_Chat/Close").WaitUntilGone("GUI_Chat");
        string said = Speech.Text;
        // The inner Say sends a clip, the outer one the same address with HTTP in capitals. Both
        // arrive while the chat is closed, so on opening the clip is the last bubble but one and
        // must be the one with the text.
        Say(Say().Replace("http:", "HTTP:"));
        OpenChat(bob.Step(5)).Until(() => Eyes.Find("VoiceBubble")[^2].Owner.FindAllBelow<Label>().Exists(label => label.Text == said));

        Assert.Empty(Files(bob.Command("#clips").WaitFor("已删除"), "Download"));
    }

    [Fact]
    public void Chat_stays_at_its_end_when_a_long_text_comes_and_tells_when_none_does()
    {
        string longText = Speech.Text = "我在三号场地等你们一起热身，带上球拍和水，别忘了叫上小羽还有林间，今天的比赛很重要，我们先练习发球，再练习网前，最后打一局，输的人请大家喝水";
        Player bob = OpenChat(Start().EnterHall());
        // Typed lines fill the list first, so that staying at the end really takes scrolling.
        for (int i = 0; i < 8; i++) Servers.Memory.Change(() => Servers.Get<ChatService>().Say(new(9, "林间"), ChatService.Typed, "早上好"));
        Say();
        bob.WaitFor(Speech.Text).Picture("chat-voice-long");
        Assert.InRange(bob.Ask(() => Eyes.Get<ScrollRect>("GUI_Chat/List").NormalizedPosition.y), 0, 0.001f);

        Speech.Text = "21比19，11比21";     // blocked, as any long number
        Say();
        bob.WaitFor("……");
        Pass(20);
        // Dots stand in while the text is awaited. A blocked text brings no answer, so only the
        // time passed can turn them into this notice.
        bob.WaitFor("没能转成文字").Picture("chat-voice-blocked");

        // For who has scrolled back to one, only what stands below it moves
        Speech.Text = longText;
        Say();
        for (int i = 0; i < 4; i++) Servers.Memory.Change(() => Servers.Get<ChatService>().Say(new(9, "林间"), ChatService.Typed, "晚上好"));
        bob.WaitFor("晚上好").Do(() =>
        {
            ScrollRect list = Eyes.Get<ScrollRect>("GUI_Chat/List");
            // Puts the top of the row three quarters of its height above the lower edge of the
            // view. With a row of 40 in a list of 300, the top comes to -270 and the bottom to
            // -310, so 10 are hidden below the edge at -300.
            list.Content!.AnchoredPosition = new Vector2(0, 0.75f * LastSpoken.Rect.height - TopOf(LastSpoken) - list.Transform.Rect.height);
        });
        (float Height, float Top) before = Place(), after = default;
        // The place before must have been measured while the text was still missing; the row
        // growing taller shows that it has come.
        Until(() => (after = Place()).Height > before.Height);
        Assert.Equal(before.Top, after.Top, 0.5f);

        (float, float) Place() => bob.Ask(() => (LastSpoken.Rect.height, TopOf(LastSpoken) + LastSpoken.Parent!.AnchoredPosition.y));
    }

    /// <summary>
    /// The row that holds the newest voice bubble, two levels above it. It is looked up again at
    /// each use, within Do or Ask.
    /// </summary>
    static Transform LastSpoken => Eyes.Find("VoiceBubble")[^1].Parent!.Parent!;

    /// <summary>
    /// The row's upper edge as its parent measures it: a position of -100 with a rect from -20 and
    /// a height of 40 gives -80.
    /// </summary>
    static float TopOf(Transform row) => row.LocalPosition.y + row.Rect.y + row.Rect.height;

    [Fact]
    public void Transcripts_are_filtered_and_outlast_a_restart()
    {
        Player bob = OpenChat(Start().EnterHall());
        Speech.Text = "你好，，";
        string greeting = Say();
        // A file that still has an extension does not count as the finished transcript.
        Until(() => Files(bob.WaitFor("你好"), "AudioToString").Any(file => !Path.HasExtension(file)));
        Assert.Equal("你好", File.ReadAllText(Files(bob, "AudioToString").Single()));

        // The ban takes a while to reach the client, and the next transcript would slip through
        // unfiltered before it does.
        bob.Command("$ban word abc").CloseConsole().Until(() => AudioShieldManager.Instance.ShieldWorld("abc", ChatChannelType.CCT_GROUP) == "***");
        string file = Path.Combine(Folder, "clip.mvta");
        // Writes over the same file each time and returns before the answer is there; the caller
        // awaits it with Hears. Code -9999 is noted as "no answer", without its text.
        Player Transcribe(byte[] clip, string text, ChatChannelType kind)
        {
            File.WriteAllBytes(file, clip);
            Speech.Text = text;
            return bob.Do(() =>
            {
                Action<string> note = Heard.Listener();
                VTCallManager.Instance.Translate(file, (code, _, said) => note(code == -9999 ? "no answer" : $"{code} {said}"), kind);
            });
        }

        Transcribe(Clip(), "ABC def", ChatChannelType.CCT_GROUP).Hears("0 *** def");
        int asked = Transcriptions.Length;
        Transcribe(Clip(), "加我123456", ChatChannelType.CCT_GROUP);        // blocked, so no answer
        Transcribe(Clip(), "加我123456", ChatChannelType.CCT_PERSON).Hears("0 加我123456");
        // Two more requests: the blocked text was asked for as well, and the same clip was asked
        // for again for the other kind of channel.
        Assert.Equal(asked + 2, Transcriptions.Length);
        Transcribe(Clip(tone: 0), "", ChatChannelType.CCT_GROUP).Hears("3 没有听到声音");
        Transcribe(Clip()[..^3], "", ChatChannelType.CCT_GROUP).Hears("2 无法解码");

        // Only one host still answers, so the text can arrive only if the client goes on to it
        // after the others fail.
        Servers.Web.Spoil = call => call.Path == "/voice_rec" && call.Host != "speech-c.vantor.test" ? "down" : null;
        Transcribe(Clip(), "第四个", ChatChannelType.CCT_PERSON).Hears("0 第四个");
        Servers.Web.Spoil = call => call.Path == "/voice_rec" ? "down" : null;
        Transcribe(Clip(), "", ChatChannelType.CCT_PERSON).Hears("no answer");

        asked = Transcriptions.Length;
        // The new run has only the files of the old one to go by. The text must come from there,
        // as the count of requests stays the same.
        OpenChat(bob.Start().ReturnToHall());
        Say(greeting);
        bob.WaitFor("你好");
        Assert.Equal(asked, Transcriptions.Length);
    }

    [Fact]
    public void Spoken_message_backs_a_report()
    {
        Speech.Text = Sentence;
        Player player = OpenChat(Humming(BobsTone, "晚霞"));
        string address = Say();
        // The frames before PlaceOf let the list come to rest, as the tap goes to a fixed point.
        player.Tap(player.Step(20).PlaceOf("VoiceBubble/" + Sentence)).Press("BtnReport").Press("辱骂他人").Press("ReportEvidence/" + Sentence).Press("提交举报");

        ComplaintService service = Servers.Get<ComplaintService>();
        Until(() => service.Complaints.Length == 1);
        // The report must name the channel, the speaker and the clip's address and carry the
        // transcript between its two marks; what stands before them is left open.
        Assert.EndsWith($"【世界】[林间]{address}#voicetext{Sentence}voicetext#", service.Complaints[0].Content);
    }
}
