/*
 * Checks the name generator twice: with the packaged tables, where the names must pass the game's
 * own checker, and with tiny tables set by hand, where the outcome can be worked out.
 */
using VTPublic.RenameUI;
using VTPublic.WordsCheck;

namespace ClientTests;

public class NameGenerateTests : WithWordLists
{
    [Fact]
    public void Packaged_tables_give_many_names_and_all_of_them_will_do()
    {
        string[] names = [.. Enumerable.Range(0, 3000).Select(_ => NameShiedlManager.Instance.CreateName())];
        Assert.All(names, name => Assert.Equal(NAME_ERROR.NONE, NameShiedlManager.Instance.nameCheck.NormaNameCheck(name, false)));
        Assert.True(names.Distinct().Count() > 1000);
        Assert.DoesNotContain(Logged, line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void Weights_choose_the_pattern_and_the_checker_the_name()
    {
        var names = new NameGenerate();
        names.DicTypeNames = new() { ["A"] = ["x"], ["B"] = [], ["C"] = ["y"] };
        // No pattern has been added yet, so the name is empty.
        Assert.Equal("", names.GenerateNameRaw());

        // The third argument is the weight and the fourth the start of its range: 0 to 2 choose
        // the first pattern, 3 the last, and B with weight 0 is never chosen.
        names.listNameWeight.AddRange([new("A+B+C", 2, 3, 0), new("B", 1, 0, 3), new("C", 1, 1, 3)]);
        names.maxWeight = 4;
        Assert.Equal([0, 0, 0, 2], Enumerable.Range(0, 4).Select(names.GetWeighIndex));

        List<string> tried = [];
        names.funIsNameValid = name =>
        {
            tried.Add(name);
            return false;
        };
        // A fixed seed makes the 50 tries repeatable. B has no words, so A+B+C gives "xy".
        Engine.App.Random = new Random(1);
        Assert.Equal("", names.GenerateName());
        Assert.Equal(50, tried.Count);
        Assert.Equal(["xy", "y"], tried.Distinct().Order());
    }
}
