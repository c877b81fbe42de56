/*
 * Sends web requests and waits for their answers on the calling thread. NewRequest builds each
 * request with its time limits. HttpGet and HttpPost go through TextOrNull, which logs a failure
 * and returns null, while UploadFile packs a multipart form, sends it by way of PostForm and lets
 * errors reach the caller. Download does neither: it reports failure by its result and its error
 * parameter. Calls share no changing state.
 */
using System.Globalization;
using System.Net;
using System.Text;

namespace GameTool;

/// <summary>Requests that block their caller. "process" is told the bytes sent so far and their total.</summary>
public static class HttpUtils
{
    /// <summary>
    /// Bytes written between two progress reports. A body of 10,000 bytes is reported at 4096, 8192
    /// and 10,000.
    /// </summary>
    const int BodyPiece = 4096;

    static readonly Encoding encoding = Encoding.UTF8;

    /// <summary>
    /// A file for a multipart form. GetMultipartFormData replaces a missing name with the form key,
    /// and a missing type with application/octet-stream.
    /// </summary>
    public class FileParameter(byte[] file, string? filename = null, string? contenttype = null)
    {
        public byte[] File { get; set; } = file;
        public string? FileName { get; set; } = filename;
        public string? ContentType { get; set; } = contenttype;
    }

    /// <param name="encode">Without effect: it is always UTF-8.</param>
    public static string UrlEncode(string str, Encoding? encode = null) => Uri.EscapeDataString(str);

    /// <param name="args">Go into the address as they are; see <see cref="UrlEncode"/>.</param>
    /// <returns>Null after any error.</returns>
    public static string? HttpGet(string url, Dictionary<string, string>? args)
    {
        // Null or empty arguments leave the address alone; page=2 and size=10 append
        // "?page=2&size=10".
        if (args is { Count: > 0 }) url += "?" + string.Join('&', args.Select(pair => $"{pair.Key}={pair.Value}"));
        return TextOrNull(url, () =>
        {
            // Both limits are in milliseconds, here one minute each.
            HttpWebRequest request = NewRequest("GET", url, 60_000, 60_000);
            (request.Accept, request.ContentType) = ("application/json, text/javascript, */* q=0.01", "text/html;charset=UTF-8");
            return request.GetResponse();
        });
    }

    /// <param name="args">JSON.</param>
    /// <returns>Null after any error.</returns>
    public static string? HttpPost(string url, string args, Action<int, int>? process = null)
    {
        // Encoded up front because PostForm declares the length in bytes, not characters: "é" is
        // one character but two bytes.
        byte[] body = encoding.GetBytes(args);
        return TextOrNull(url, () => PostForm(url, "application/json;charset=UTF-8", body, process));
    }

    /// <summary>
    /// The request is created inside "ask", and so within the try: a malformed address is logged
    /// and gives null just as a refused connection does.
    /// </summary>
    static string? TextOrNull(string url, Func<WebResponse> ask)
    {
        try
        {
            using WebResponse response = ask();
            return TextOf(response);
        }
        catch (Exception error)
        {
            EngineLog.LogException(error);
            EngineLog.LogError("request url " + url);
            return null;
        }
    }

    /// <summary>
    /// Reads the whole body as UTF-8 without consulting the charset that the server declares.
    /// Closing the reader closes the response's stream as well.
    /// </summary>
    static string TextOf(WebResponse response)
    {
        using var reader = new StreamReader(response.GetResponseStream(), encoding);
        return reader.ReadToEnd();
    }

    // The old client is the one that blocks, and that has a time limit for each read and write.
    static HttpWebRequest NewRequest(string method, string url, int timeout, int readWriteTimeout)
    {
#pragma warning disable SYSLIB0014
        HttpWebRequest request = System.Net.WebRequest.CreateHttp(url);
#pragma warning restore SYSLIB0014
        (request.Method, request.Timeout, request.ReadWriteTimeout) = (method, timeout, readWriteTimeout);
        return request;
    }

    /// <returns>The caller closes it.</returns>
    public static HttpWebResponse PostForm(string postUrl, string contentType, byte[] formData, Action<int, int>? process = null)
    {
        // Ten minutes for the request and a hundred for each single read or write. The length set
        // next is required, because without buffering the client cannot work it out from the body.
        HttpWebRequest request = NewRequest("POST", postUrl, 600_000, 6_000_000);
        (request.ContentType, request.ContentLength) = (contentType, formData.Length);
        request.AllowWriteStreamBuffering = false;      // else the progress would be that of a copy in memory
        // The body must be complete and closed before the response is asked for.
        using (Stream body = Connect(request))
        {
            // The last piece may be shorter. An empty body skips the loop, so "process" is then
            // not called at all.
            for (int sent = 0; sent < formData.Length;)
            {
                int piece = Math.Min(BodyPiece, formData.Length - sent);
                body.Write(formData, sent, piece);
                sent += piece;
                process?.Invoke(sent, formData.Length);
            }
        }
        return (HttpWebResponse)request.GetResponse();
    }

    /// <summary>
    /// Opens the body's stream. A connection failure can arrive wrapped in an AggregateException;
    /// it is unwrapped here so that handlers for WebException, such as the one in Upload, recognise
    /// it. Other errors pass unchanged.
    /// </summary>
    static Stream Connect(HttpWebRequest request)
    {
        try
        {
            return request.GetRequestStream();
        }
        catch (AggregateException error) when (error.InnerException is WebException refusal)
        {
            throw refusal;      // as all other calls of the client do
        }
    }

    public static HttpWebResponse MultipartFormDataPost(string postUrl, Dictionary<string, object?> postParameters, Action<int, int>? process = null)
    {
        // A new GUID for each form makes it very unlikely that the boundary also occurs within a
        // file's bytes. The header and the body must carry the same one.
        string boundary = $"----------{Guid.NewGuid():N}";
        return PostForm(postUrl, "multipart/form-data; boundary=" + boundary, GetMultipartFormData(postParameters, boundary), process);
    }

    /// <param name="postParameters">Each value is a <see cref="FileParameter"/> or goes as its text.</param>
    public static byte[] GetMultipartFormData(Dictionary<string, object?> postParameters, string boundary)
    {
        var body = new MemoryStream();
        foreach ((string key, object? value) in postParameters)
        {
            // The line break before a boundary belongs to the separator, not to the value ahead of
            // it, so file bytes stay exact. The first part has nothing ahead of it and goes
            // without. Each header line stays open here, for the branches below to finish.
            Write($"{(body.Length > 0 ? "\r\n" : "")}--{boundary}\r\nContent-Disposition: form-data; name={Quoted(key)}");
            if (value is FileParameter file)
            {
                Write($"; filename={Quoted(file.FileName ?? key)}\r\nContent-Type: {file.ContentType ?? "application/octet-stream"}\r\n\r\n");
                // Copied as raw bytes; passing them through text would damage binary files. A null
                // value, by contrast, takes the other branch and is sent as an empty field.
                body.Write(file.File);
            }
            else Write($"\r\n\r\n{value}");
        }
        // The two extra dashes after the boundary mark the end of the form.
        Write($"\r\n--{boundary}--\r\n");
        return body.ToArray();

        void Write(string text) => body.Write(encoding.GetBytes(text));
    }

    /// <summary>A quote or a line break in a name would begin another part of the form.</summary>
    static string Quoted(string name) => $"\"{name.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A")}\"";

    /// <returns>The server's answer.</returns>
    /// <exception cref="WebException">Also for any status but 200.</exception>
    public static string UploadFile(string url, string filePath, string filePostKey, Dictionary<string, string>? args, Action<int, int>? process = null)
    {
        // The file is read into memory whole before sending. The path with its slashes turned
        // serves only for the log; the form gets the name that ParserNameByPath returns.
        if (File.Exists(filePath)) return Upload(url, filePath.Replace('\\', '/'), Document(File.ReadAllBytes(filePath), StringUtils.ParserNameByPath(filePath)), filePostKey, args, process);

        string message = $"file {filePath} is not exist.";
        EngineLog.LogError(message);
        throw new FileNotFoundException(message, filePath);
    }

    /// <summary>
    /// For data already in memory; the file name stands in for the path in the error log.
    /// </summary>
    public static string UploadFile(string url, string fileName, byte[] data, string filePostKey, Dictionary<string, string>? args, Action<int, int>? process = null) =>
        Upload(url, fileName, Document(data, fileName), filePostKey, args, process);

    /// <summary>The servers know every upload under this type.</summary>
    static FileParameter Document(byte[] data, string name) => new(data, name, "application/msword");

    /// <summary>
    /// Both UploadFile overloads end here. It sends the form, accepts only status 200 and returns
    /// the answer's text.
    /// </summary>
    static string Upload(string url, string path, FileParameter file, string filePostKey, Dictionary<string, string>? args, Action<int, int>? process)
    {
        // A copy, so the caller's dictionary stays unchanged, and null arguments count as none. An
        // argument whose key equals filePostKey makes the Add below throw ArgumentException before
        // anything is sent.
        var form = (args ?? []).ToDictionary(pair => pair.Key, pair => (object?)pair.Value);
        form.Add(filePostKey, file);
        using HttpWebResponse response = Post();
        // The client itself throws for codes such as 404 or 500, so this test is for other
        // successes, such as 204. It lies outside Post, whose error log therefore does not cover
        // it.
        if (response.StatusCode != HttpStatusCode.OK) throw new WebException($"upload error. statusCode:{response.StatusCode}");

        string answer = TextOf(response);
        EngineLog.Log("resp : " + answer);
        return answer;

        // Sends the form, and logs the address and any status code before the same exception goes
        // on to the caller. Without a "process" of the caller's, progress goes to the log.
        HttpWebResponse Post()
        {
            try
            {
                return MultipartFormDataPost(url, form, process ?? ((sent, total) => EngineLog.Log($"Post Process {sent} / {total}")));
            }
            catch (Exception error) when (error is WebException or HttpRequestException or IOException)
            {
                EngineLog.LogError($"upload error : {path} URL : {url}");
                // Only a WebException that carries a response has a status code; a failed
                // connection has none.
                if (error is WebException { Response: HttpWebResponse refusal }) EngineLog.LogError("Error code : " + (int)refusal.StatusCode);
                EngineLog.LogException(error);
                throw;
            }
        }
    }

    /// <param name="fileStream">Takes the body in place of the list, and is closed.</param>
    public static bool Download(string url, out Exception? error, out List<byte> byteBuffer, Stream? fileStream = null)
    {
        (error, byteBuffer) = (null, []);
        try
        {
            // Closes the caller's stream on failure too; a null stream is allowed here.
            using (fileStream)
            {
                using WebResponse response = NewRequest("GET", url, 10_000, 10_000).GetResponse();
                // The length is needed for the check below. A missing header, or one too large for
                // an int, throws and so ends as an error.
                int total = int.Parse(response.Headers["Content-Length"]!, CultureInfo.InvariantCulture);
                EngineLog.Log(total);
                // A body that breaks off gives a lower count: 3072 received of 5000 becomes "not
                // complete". The bytes that did arrive stay in the list or the stream.
                if (Receive(response.GetResponseStream(), fileStream, byteBuffer) != total) error = new IOException("not complete");
            }
        }
        catch (Exception failure)
        {
            error = failure;
        }
        return error == null;
    }

    /// <returns>How many bytes came before the body ended or broke off.</returns>
    static int Receive(Stream body, Stream? file, List<byte> list)
    {
        int received = 0;
        byte[] piece = new byte[1024];
        try
        {
            // Read may return fewer bytes than the piece holds, so only "count" of them are
            // copied; 0 means the end.
            for (int count; (count = body.Read(piece)) > 0; received += count)
            {
                if (file != null) file.Write(piece, 0, count);
                else list.AddRange(piece.AsSpan(0, count));
            }
        }
        catch (HttpIOException error) when (error.HttpRequestError == HttpRequestError.ResponseEnded)
        {
            // the count tells it
        }
        return received;
    }
}
