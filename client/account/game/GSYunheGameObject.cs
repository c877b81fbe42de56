namespace VTPublic.YhSdk.GameServer;

public interface IGameServerCallbackHandler
{
    void OnGameServerResponse_10(string json);
    void OnGameServerResponse_19(string json);
}

/// <summary>Takes the game transport's replies to the implementation's handlers.</summary>
public class GSYunheGameObject : YunheGameObject, IGameServerCallbackHandler
{
    public IGameServerYunheResultHandler? GSYunheImpl => (IGameServerYunheResultHandler?)Yunhe;

    public override void OnInitComplete(string message)
    {
        base.OnInitComplete(message);
        YunheLogger.Info("GSYunhe Object Initialized!");
    }

    public virtual void OnGameServerResponse_10(string json)
    {
        switch (Utilities.FromJson(json)?.GetValueOrDefault(Constants.ServerApiKey)?.ToString())
        {
            case "1": GSYunheImpl?.OnYunheToMobileResponse(json); break;
            case "2": GSYunheImpl?.OnYunheBoundToMobileResponse(json); break;
            case "3": GSYunheImpl?.OnSwitchYunheAccountResponse(json); break;
            case "4": GSYunheImpl?.OnVerifyYunhePasswordResponse(json); break;
            case "5": GSYunheImpl?.OnReAndBindResponse(json); break;
        }
    }

    public virtual void OnGameServerResponse_19(string json) => GSYunheImpl?.OnRequestMailInfoResponse(json);

    public void OnGameServerResponse_21(string json) => GSYunheImpl?.OnQueryRoleInfoResponse(json);

    public void OnGameServerResponse_SignUpAndBindEmailWithPhone(string json) => GSYunheImpl?.OnSignUpAndBindEmaiWithPhoneResponse(json);

    public void OnGameServerResponse_23_ChannelAccount(string json) => GSYunheImpl?.OnChannelAccountResponse(json);
}

public class GSYunheLoader : YH.CompiledYunheLoader
{
    protected override YunheGameObject YHGameObject
    {
        get
        {
            GSYunheGameObject holder = ComponentFactory.GetComponent<GSYunheGameObject>()!;
            holder.Yunhe = new GSYunhe();
            return holder;
        }
    }
}
