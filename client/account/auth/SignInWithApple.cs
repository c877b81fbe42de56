namespace VTPublic.SignInWithApple;

/// <summary>The user that the phone's own sign-in names.</summary>
public struct UserInfo
{
    public string userId;
    public string idToken;
    public string displayName;
}
