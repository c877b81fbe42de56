namespace VTPublic.Purchasing.Public;

/// <summary>What players are told for the results of a purchase. A store's texts are here once it has been made.</summary>
public class ErrorPrompt
{
    static ErrorPrompt? s_instance;

    readonly Dictionary<Type, Dictionary<object, string>> Dict = [];
    readonly LogUtil Logger = new("ErrorPrompt Obj");

    ErrorPrompt() => RegisterAll(
        (OrderError.Maintenance, "充值系统正在维护中，请稍后再试，给您造成不便敬请谅解，祝您游戏愉快！"),
        (OrderError.AccountNotBind, "账号未绑定"),
        (OrderError.Authentication, "请先进行实名认证"));

    public static ErrorPrompt GetInstance() => s_instance ??= new ErrorPrompt();

    internal ErrorPrompt RegisterAll<T>(params ReadOnlySpan<(T Code, string Prompt)> texts) where T : Enum
    {
        foreach ((T code, string prompt) in texts) Register<T>(code, prompt);
        return this;
    }

    /// <summary>A text that is there already stays.</summary>
    public void Register<T>(object enumNum, string prompt)
    {
        if (TextsOf<T>(enumNum)?.TryAdd(enumNum, prompt) == false) Logger.Log("Register method not support modify");
    }

    public void Modify<T>(object enumNum, string prompt) => TextsOf<T>(enumNum)?[enumNum] = prompt;

    Dictionary<object, string>? TextsOf<T>(object enumNum)
    {
        if (enumNum.GetType() == typeof(T)) return Dict.GetValueOrDefault(typeof(T)) ?? (Dict[typeof(T)] = []);

        Logger.Log("enumNum's Type is Invalid");
        return null;
    }

    /// <param name="enumNum">As the stores report it, with its type: a plain number has no text.</param>
    /// <returns>Empty if there is none.</returns>
    public string Get(object enumNum)
    {
        Logger.Log($"type={enumNum.GetType()}");
        return Dict.GetValueOrDefault(enumNum.GetType())?.GetValueOrDefault(enumNum) ?? "";
    }
}
