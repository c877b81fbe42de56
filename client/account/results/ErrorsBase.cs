namespace VTPublic.YhSdk;

/// <summary>What the player is told for each error code.</summary>
public abstract class ErrorsBase
{
    Dictionary<string, string> errors = [];

    /// <summary>A code without a text stands for itself.</summary>
    public virtual string ParseErrorCode(string code) => errors.GetValueOrDefault(code, code);

    /// <summary>Only for a code that has a text already.</summary>
    public virtual void SetNewErrorCodes(string code, string text)
    {
        if (errors.ContainsKey(code)) errors[code] = text;
    }

    public void SetErrorCodes(Dictionary<string, string> map) => errors = map;
}
