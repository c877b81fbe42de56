using EngineTests;
using VTPublic;

namespace ClientTests;

public class NetworkTests : RunningClient
{
    const string Ok = "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n";

    /// <summary>Asks the probe and steps the client until it calls back.</summary>
    string? Probe(string address, float seconds = 0.02f)
    {
        VTPublic.WebUtil.HttpClient.Establish();
        int calls = 0;
        VTNetZone.wduri = address;
        VTNetZone.Update(() => calls++);
        StepUntil(() =>
        {
            Step(1, seconds);
            return calls > 0;
        });
        Step(5);
        Assert.Equal(1, calls);
        return VTNetZone.GetCurNetZone();
    }

    [Theory]
    [InlineData(Ok + "{\"ip\":\"1.2.3.4\",\"view\":\"蘅汉内网\"}", "蘅汉内网")]
    [InlineData(Ok + "<p>蘅汉中网</p>", "蘅汉中网")]
    [InlineData(Ok + "<p>login</p>", "公网")]
    [InlineData(Ok + "{}", null)]
    [InlineData("HTTP/1.1 500 Error\r\nConnection: close\r\n\r\n{\"view\":\"蘅汉内网\"}", "公网")]
    public void Zone_is_what_the_probe_answers(string answer, string? zone)
    {
        using var server = new LocalServer(answer);
        Assert.Equal(zone, Probe(server.Address));
    }

    [Fact]
    public void Probe_that_cannot_be_reached_means_the_public_internet() => Assert.Equal("公网", Probe("http://127.0.0.1:1/"));
}
