using Engine;

namespace EngineTests;

public sealed class FieldTests : CanvasTest
{
    [Theory]
    [InlineData("Lines", "a\nb", "a\nb")]
    [InlineData("Text", "a\nb", "ab")]
    [InlineData("Text  limit=2", "abc", "ab")]
    public void Text_given_before_the_field_is_switched_on_fits_it(string kind, string given, string taken)
    {
        var field = Make($"Field  active=false\n  + InputField  kind={kind}").GetComponent<InputField>()!;
        field.Text = given;
        Assert.Equal(taken, field.Text);
        field.Owner.Active = true;
        Assert.Equal(taken, field.Text);
    }
}
