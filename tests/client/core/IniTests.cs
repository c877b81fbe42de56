using VTPublic;

namespace ClientTests;

public class IniTests
{
    [Fact]
    public void Odd_lines_load_as_the_format_says()
    {
        var ini = new IniFile();
        ini.LoadFromText("""
            above=the first header
            [Gone]
            old=1
              [ Net ]  trailing
            key = value 
            a=b=c
            =no key
              =empty key
            ;comment=1
               ; comment=2
            # note=1
            no sign
            [No end
            Twice=1
            TWICE=2
            []
            unnamed=1
            [gone]
            new=1
            """.ReplaceLineEndings("\r\n") + "\rlone=1\nlast=1");

        Assert.Equal(["Gone", "Net", ""], ini.Keys);    // the second [gone] takes the first one's place
        Assert.Equal(["new=1", "lone=1", "last=1"], Lines(ini["gone"]));
        Assert.Equal(["key= value ", "a=b=c", "=empty key", "# note=1", "Twice=2"], Lines(ini["net"]));
        Assert.Equal(["unnamed=1"], Lines(ini[""]));
    }

    [Fact]
    public void Document_is_written_in_the_order_of_its_keys()
    {
        var ini = new IniFile();
        ini["A"]["x"] = 1;
        ini["Empty"].Clear();
        ini["B"]["y"] = 2;
        ini["B"]["z"] = 3;
        Assert.Equal("[A]\nx=1\n\n[B]\ny=2\nz=3\n\n", ini.ToText().ReplaceLineEndings("\n"));

        ini["B"].Remove("y");
        ini["B"]["new"] = " kept ";
        ini["B"]["Z"] = 4;    // found in any case, spelled as before
        var copy = new IniFile();
        copy.LoadFromText(ini.ToText());
        Assert.Equal(["z=4", "new= kept "], Lines(copy["B"]));
        Assert.Equal(["A", "B"], copy.Keys);
    }

    static IEnumerable<string> Lines(IniSection section) => section.Select(pair => $"{pair.Key}={pair.Value}");

    [Theory]
    [InlineData(" TRUE ", true, -1, -1.0)]
    [InlineData("yes", null, -1, -1.0)]
    [InlineData(" +12 ", null, 12, 12.0)]
    [InlineData("1,000", null, -1, -1.0)]
    [InlineData("3000000000", null, -1, 3e9)]
    [InlineData("1e3", null, -1, 1000.0)]
    [InlineData(null, null, -1, -1.0)]
    public void Typed_reads_fall_back_when_the_text_does_not_fit(string? text, bool? truth, int whole, double number)
    {
        IniValue value = text;
        Assert.Equal(truth ?? true, value.ToBool(true));
        Assert.Equal(truth ?? false, value.ToBool(false));
        Assert.Equal(whole, value.ToInt(-1));
        Assert.Equal(number, value.ToDouble(-1));
    }

    [Theory]
    [InlineData(" \"  a b \" ", "a b")]
    [InlineData("\"x", "\"x")]
    [InlineData("\"\"", "")]
    [InlineData("\"", "\"")]
    [InlineData(null, "")]
    public void One_pair_of_quotes_is_taken_off(string? raw, string text) => Assert.Equal(text, new IniValue(raw).GetString());

    [Fact]
    public void Numbers_are_written_for_every_culture()
    {
        IniValue[] values = [0.1 + 0.2, 0.1f, 0.00001f, -5, true];
        Assert.Equal(["0.3", "0.1", "1E-05", "-5", "True"], values.Select(value => value.ToString()));
    }

    [Fact]
    public void Sections_taken_in_follow_the_rules_of_the_document()
    {
        var ini = new IniFile();
        ini.Add("S", new IniSection(StringComparer.Ordinal) { ["Key"] = 1 });
        Assert.Equal(1, ini["s"]["KEY"].ToInt(0));
        Assert.Throws<ArgumentException>(() => ini.Add("s"));
    }

    /// <summary>Whoever has the old file open goes on reading it whole, and so does the next start after a crash.</summary>
    [Fact]
    public void Saving_puts_a_new_file_in_place_of_the_old_one()
    {
        string folder = Directory.CreateTempSubdirectory().FullName, path = Path.Combine(folder, "a.ini");
        var ini = new IniFile();
        ini["A"]["x"] = "旧";
        ini.Save(path, FileMode.Create);
        const UnixFileMode Private = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(path, Private);

        using (var old = new StreamReader(path))
        {
            ini["A"]["x"] = "新";
            ini.Save(path, FileMode.Create);
            Assert.Contains("x=旧", old.ReadToEnd());
        }

        Assert.Equal("[A]\nx=新\n\n", File.ReadAllText(path).ReplaceLineEndings("\n"));
        if (!OperatingSystem.IsWindows()) Assert.Equal(Private, File.GetUnixFileMode(path));
        Assert.Single(Directory.GetFiles(folder));
        Directory.Delete(folder, true);
    }
}
