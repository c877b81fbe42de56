/*
 * Tests Q7B3DownLoader, which reports nothing until its owner calls Update, so Finish steps the
 * client and calls it until a callback is heard. The text has seven letters of three bytes each in
 * UTF-8, and the buffer of 4 bytes cuts through them.
 */
using Q7B3;

namespace ClientTests;

/// <summary>The downloader that its owner moves on.</summary>
public sealed class DownLoaderTests : UpdateTest
{
    const string Name = "news.txt", Text = "新的球场开放了";

    readonly Q7B3DownLoader _loader = new(bufferSize: 4, timeOut: 60_000);    // so that letters come in pieces
    readonly List<string> _heard = [];

    string Url => $"{Server.Address}/{Name}";

    public DownLoaderTests()
    {
        Write(Patches, Name, Text);
        _loader.onDownloadCompleted = _ => _heard.Add("completed");
        _loader.onDownloadFailed = (_, _) => _heard.Add("failed");
    }

    void Finish() => StepUntil(() =>
    {
        _loader.Update();
        return _heard.Count > 0;
    });

    [Theory]
    [InlineData(0, null, "completed")]
    [InlineData(3, null, "completed")]
    [InlineData(7, null, "completed")]      // complete already
    [InlineData(3, "whole", "completed")]
    [InlineData(3, "status503", "failed")]
    public void File_goes_on_where_it_was(int there, string? bad, string outcome)
    {
        // Three letters are 9 of the 21 bytes. When the server answers with the whole file, they
        // must be replaced and not added to.
        Write(Persistent, Name, Text[..there]);
        Server.Spoil = _ => bad;
        _loader.DownLoadFileAsync(Url, Path.Combine(Persistent, Name));
        Finish();
        // One more Update would reveal an outcome that is reported twice.
        _loader.Update();
        Assert.Equal([outcome], _heard);
        Assert.Equal(outcome == "completed" ? Text : Text[..there], Patched(Name));
    }

    [Fact]
    public void Text_comes_whole_and_one_that_was_given_up_is_not_heard_of()
    {
        _loader.DownLoadStringAsync(Url);
        // The task still runs to an end after Release, and only an Update after that end can show
        // that nothing is reported.
        _loader.Release();
        StepUntil(() => _loader.m_AsyncTask.asyncTaskState is AsyncTaskState.Failed or AsyncTaskState.Complete);
        _loader.Update();
        Assert.Empty(_heard);

        _loader.DownLoadStringAsync(Url);
        Finish();
        Assert.Equal(("completed", Text), (Assert.Single(_heard), _loader.m_AsyncTask.requestData.ToString()));
    }
}
