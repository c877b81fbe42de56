namespace VTPublic.YhAuthSdk;

public enum LoginResultType
{
    ERR_AUTH_DENIED = -1,
    ERR_SUCCESS = 0,
}

/// <summary>How the login with the platform's own app went.</summary>
public delegate void AsyncLoginResultHandler(LoginResultType resultType, string mobileUser, string mobilePassword);
