using System.Net;

namespace Peers;

/// <summary>The look of all pages that the web board shows.</summary>
public static class Pages
{
    /// <param name="body">HTML; what comes from a client goes through <see cref="Safe"/>.</param>
    public static WebAnswer Page(string title, string body) => WebAnswer.Html($$"""
        <!doctype html><html lang=zh-CN><meta charset=utf-8><title>{{Safe(title)}}</title>
        <style>
          body { max-width: 900px; margin: 0 auto; padding: 16px 32px; font: 22px/1.6 sans-serif; color: #12322c; background: #fff }
          h1 { font-size: 32px; margin: 8px 0 } h2 { font-size: 26px; margin: 24px 0 4px } a { color: #0c7a65 } small { color: #4a675f }
          input, button { font: inherit; box-sizing: border-box; height: 64px; padding: 0 24px; border-radius: 10px }
          input { width: 70%; border: 2px solid #7f978d } button { border: 0; background: #ffd033; color: inherit }
        </style>
        <h1>{{Safe(title)}}</h1>
        {{body}}
        """);

    public static string Safe(string text) => WebUtility.HtmlEncode(text);
}
