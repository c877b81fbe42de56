namespace VTPublic.XQ.Login;

/// <summary>The server sends the player on to another one.</summary>
public delegate void OnLoginSkipCallbackDelegate(string skipIP, int skipPort, int skipIdx, string skipKey, int skipServer);
