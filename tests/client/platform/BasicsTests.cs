/*
 * Pins the exact results of the client's platform helpers: digests, two ciphers, a JSON post, the
 * server addresses and the channel tag that chooses them. Two of these keep state between calls.
 * RC4Tool goes on from where its key stream stopped, and CommonInteraction.Instance carries its
 * flags from one tag to the next, so the tests set a known state before they check anything.
 */
using System.Security.Cryptography;
using System.Text;
using Engine;
using Peers;
using VTPublic.DataCenter.Domain;
using VTPublic.GamePlatform;
using VTPublic.XQ.CommonInteraction;

namespace ClientTests.Platform;

public sealed class BasicsTests : RunningClient
{
    [Fact]
    public void Digests_and_hex_have_their_case()
    {
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", PlatformUtil.GetMD5(""));
        // Upper-case hex of the UTF-8 bytes, three for each character, whereas GetMD5 answers in
        // lower case.
        Assert.Equal("E5BCA0E4B889", PlatformUtil.String2Hex("张三"));
        Assert.Equal(1700000000, PlatformUtil.TimeToGreenwich(PlatformUtil.TimeFromGreenwich(1700000000)));
    }

    [Fact]
    public void The_key_stream_runs_on_until_its_key_is_set_again()
    {
        // The text has nine bytes, so a second call is encrypted with the stream from its tenth
        // byte on and differs from the first.
        static string Next() => DesTool.Byte2Hex(RC4Tool.Encrypt("Plaintext"u8.ToArray()));

        RC4Tool.InitKey("Key");
        Assert.Equal(["bbf316e8d940af0ad3", "4926490ed836f07529"], [Next(), Next()]);
        RC4Tool.InitKey("Key");
        Assert.Equal("bbf316e8d940af0ad3", Next());
    }

    [Fact]
    public void Des_takes_eight_characters_of_the_key_and_outlives_bad_input()
    {
        const string Known = "9da6e0091ab2cd3b04ec040d9f79a65b";
        Assert.NotEqual(Known, DesTool.Encrypt("abcdefgh", "otherkey"));
        // The ninth character of the key changes nothing: the eight-character key below decrypts
        // the same bytes.
        Assert.Equal(Known, DesTool.Encrypt("abcdefgh", "kx47pqzm9"));

        // The short key is tried twice because a failed call must not leave anything behind that
        // lets the next one pass.
        for (int i = 0; i < 2; i++) Assert.Throws<CryptographicException>(() => DesTool.Encrypt("a", "short"));
        // Eleven bytes are not a whole number of eight-byte blocks.
        Assert.Throws<CryptographicException>(() => DesTool.Decrypt(new byte[11], "kx47pqzm"));
        Assert.Equal("abcdefgh", Encoding.UTF8.GetString(DesTool.Decrypt(Convert.FromHexString(Known), "kx47pqzm")));
    }

    /// <summary>
    /// Has no behaviour of its own; it is there to run the posting task.
    /// </summary>
    sealed class Poster : Component;

    [Fact]
    public void Json_is_posted_in_chunks_and_a_refusal_only_logged()
    {
        string? got = null;
        using var server = new WebServer(async context =>
        {
            got = $"{context.Request.Headers.TransferEncoding} {context.Request.ContentType} {await new StreamReader(context.Request.Body).ReadToEndAsync()}";
            context.Response.StatusCode = 503;
        });

        new SceneObject("Poster").AddComponent<Poster>().StartTask(PlatformUtil.GetPostHttpResponse(server.Address, """{"名":1}""", 600));
        // The body is recorded before the 503 goes back, so the wait is for the log line and not
        // for the body.
        StepUntil(() => Logged.Any(line => line.Contains("GetPostHttpResponse", StringComparison.Ordinal)));

        Assert.Equal("""chunked application/json {"名":1}""", got);
        Assert.Contains(Logged, line => line.EndsWith($"GetPostHttpResponse {server.Address}responseCode=503", StringComparison.Ordinal));
    }

    [Fact]
    public void A_path_goes_behind_each_address_of_the_chosen_set()
    {
        var manager = new DomainManager();
        Assert.Equal("Did you call SetDomain first?", Assert.Throws<InvalidOperationException>(() => manager.GetUrls("/a")).Message);

        manager.SetDomain(new Product_CN_Mainland());
        // The main address comes first, then the three backups, and a path without its slash gets
        // one.
        Assert.Equal(((string[])["dc", "dc-a", "dc-b", "dc-c"]).Select(host => $"https://{host}.vantor.test/a"), manager.GetUrls("a"));
        Assert.Equal(3, manager.GetBackupUrls("/a").Length);

        manager.SetDomain(new ExternalReview_CN());
        // A null path gives the bare address, with no slash at the end.
        Assert.Equal(["https://dc-review.vantor.test"], manager.GetBackupUrls(null));
    }

    [Theory]
    [InlineData("PUB", typeof(Product_CN_Mainland), false, false, false)]
    [InlineData("TW", typeof(Product_TW), false, false, false)]
    [InlineData("INNER", typeof(InternalDevelop_CN), true, false, false)]
    [InlineData("HWTEST", typeof(ExternalDevelop_TW), false, true, false)]
    [InlineData("SHENHE_NEW", typeof(ExternalReview_CN), false, false, true)]
    [InlineData("_", typeof(InternalDevelop_CN), false, false, false)]
    [InlineData("pub", typeof(InternalDevelop_CN), false, true, false)]    // unknown: the flags of the tag before stay
    public void A_tag_chooses_the_domains_and_the_flags(string tag, Type set, bool inner, bool outTest, bool audit)
    {
        CommonInteraction told = CommonInteraction.Instance;
        Domain? chosen = null;
        told.SetAutoSetDomainCB(domain => chosen = domain);
        // Puts the flags into a known state first. The unknown tag "pub" then shows outTest still
        // true, whereas "_" clears it.
        told.SetCIPType("TEST");
        told.SetCIPType(tag);
        // Sets the opposite of the expected flag, so the reset has to bring back the tag's own
        // value.
        told.SetAuditVersion(!audit);
        told.ReSetAuditVersion();

        Assert.IsType(set, chosen);
        Assert.NotEmpty(chosen.BackupUrls);
        Assert.Equal((inner, outTest, audit), (told.IsInnerNet(), told.IsOutTest(), told.IsAuditVersion()));
    }
}
