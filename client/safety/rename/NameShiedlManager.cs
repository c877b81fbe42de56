/*
 * Joins one name checker to one name generator: Init gives the generator nameCheck.IsNameValid as
 * its test, so the link exists for CreateName only once Init has run.
 */
using VTPublic.WordsCheck;

namespace VTPublic.RenameUI;

/// <summary>The checker and the random names that the naming panels share.</summary>
public class NameShiedlManager : Singleton<NameShiedlManager>
{
    public readonly NameGenerate nameGemerater = new();
    public readonly NameCheck nameCheck = new();

    public override void Init()
    {
        nameCheck.Init("");
        nameGemerater.funIsNameValid = nameCheck.IsNameValid;
    }

    public override void UnInit() => nameCheck.Dispose();

    public string CreateName() => nameGemerater.GenerateName();

    public void Refresh() => nameCheck.Refresh();
}
