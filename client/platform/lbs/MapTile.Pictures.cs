using System.Collections;
using System.Globalization;
using Client;
using Engine;
using Newtonsoft.Json;
using static VTPublic.LBS.LBSHelper;
using static VTPublic.LBS.MapDefine;

namespace VTPublic.LBS;

// Where the pictures come from: the cache, else the service. Other threads read, decode and store them.
public partial class MapTile
{
    const int TimeLimit = 10;    // seconds

    /// <summary>For all tiles of one opening together.</summary>
    const int MostRetries = 3;

    int _apiCount;

    /// <summary>The addresses of the pictures that are waited for, by position. Tiles are drawn when there is none.</summary>
    readonly Dictionary<Vector2, string> _urlDic = [];

    void GetPicByCenter()
    {
        foreach (MapTileItem item in _tileDic.Values.Where(item => !item.bFlag))
        {
            item.bFlag = true;
            Vector2 position = Tile2GPS(item.tTile.x, item.tTile.y, _zoom);
            _urlDic[position] = string.Format(CultureInfo.InvariantCulture, mapUrl, Game.GetAccountID(), Game.GetRoleID(), Game.GetGSID(), Game.GetGameID(),
                IPLocation.TextOf(position), _zoom, _size);
            StartTask(Fetch(item, position));
        }
    }

    IEnumerator Fetch(MapTileItem item, Vector2 position)
    {
        string file = FormattableString.Invariant($"{filePath}/{position.x}{position.y}{_zoom}.png"), address = _urlDic[position];
        IFileSystem files = FileSystemManager.Instance;
        Task<DecodedPicture?> cached = Task.Run(() => ReadCached(files, file));
        do yield return null;    // a frame at least, so that all tiles of the pass are waited for by then
        while (!cached.IsCompleted);

        item.Picture = cached.IsCompletedSuccessfully ? cached.Result : null;
        if (item.Picture == null) yield return RequestMapTile(address, item, files, file);
        if (item.Picture == null) logger.Info("图片合图地址不存在{0}", file);

        _urlDic.Remove(position);
        if (_urlDic.Count == 0) MergeTile();
    }

    static DecodedPicture? ReadCached(IFileSystem files, string file) =>
        files.FileExists(file, ReadMode.CheckALL) ? DecodedPicture.From(files.ReadAllBytes(file, ReadMode.CheckALL)!) : null;

    IEnumerator RequestMapTile(string url, MapTileItem item, IFileSystem files, string file)
    {
        if (!downloadPermit)
        {
            logger.Info("下载瓦片地图已关闭");
            yield break;
        }

        logger.Info("请求瓦片url：{0}", LogAddress.Of(url));
        using var request = new WebRequest("GET", url) { TimeLimit = TimeLimit, Check = Game.IsOutTest() ? new InnerNetCertCheck(new Uri(url).Host) : null };
        request.Send();
        yield return request;

        if (request.NetworkError || request.Status != 200)
        {
            logger.Error("请求出错:{0}, Error: {1}", request.Status, request.Error);
            if (_apiCount >= MostRetries) yield break;

            _apiCount++;
            logger.Info("下载失败重新下载");
            yield return RequestMapTile(url, item, files, file);
        }
        else if (request.Bytes is [(byte)'{', ..]) LogRefusal(request.Text);
        else
        {
            byte[] bytes = request.Bytes;
            Task<DecodedPicture?> stored = Task.Run(() => Store(bytes, files, file));
            yield return new WaitUntil(() => stored.IsCompleted);

            item.Picture = stored.Result;
        }
    }

    static void LogRefusal(string json)
    {
        var refusal = new { result = "", desc = json };
        refusal = JsonConvert.DeserializeAnonymousType(json, refusal, new JsonSerializerSettings { Error = (_, fault) => fault.ErrorContext.Handled = true }) ?? refusal;
        logger.Error("请求失败,result:{0},desc:{1}", refusal.result, refusal.desc);
    }

    /// <summary>Only a picture is kept: some networks answer everything with their sign-in page.</summary>
    static DecodedPicture? Store(byte[] bytes, IFileSystem files, string file)
    {
        if (DecodedPicture.From(bytes) is not { } picture) return null;

        try
        {
            files.CreateDirectory(Path.GetDirectoryName(file)!);
            files.WriteAllBytes(file, bytes);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            logger.Error("写入图片异常:{0}", error.Message);
        }
        return picture;
    }
}
