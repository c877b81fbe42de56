using Client;
using Engine;
using Newtonsoft.Json;

namespace VTPublic.HMS;

public class HuaweiSignInData
{
    public string? playerId, playerLevel, playerSign, timestamp;
}

/// <summary>Receives the plugin's answer.</summary>
public class GameServiceCallbackManager : Component
{
    public const string GameobjectName = "HuaweiSDK_Engine_GameObject";

    GameService.SignInSuccessHandler? signInSuccessHandler;

    public static GameServiceCallbackManager Instance => Receiver<GameServiceCallbackManager>.On(GameobjectName);

    public void SetSignInSuccessCallback(GameService.SignInSuccessHandler? handler) => signInSuccessHandler = handler;

    public void OnSignInSuccess(string json)
    {
        HuaweiSignInData data = JsonConvert.DeserializeObject<HuaweiSignInData>(json) ?? new();
        signInSuccessHandler?.Invoke(data.playerId, data.playerLevel, data.playerSign, data.timestamp);
    }
}
