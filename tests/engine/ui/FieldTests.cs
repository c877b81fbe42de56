/*
 * Tests text fields alone and in forms: which text they take, where the keys go and what a form
 * sends. Fields are made from templates, and keys and texts are pushed as raw input that the next
 * Step works off. A form begins at its first empty field, which the test of typing relies on.
 */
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
        // The field has not been switched on yet, so the text must be fitted when it is set, and
        // switching on must not change it again.
        field.Text = given;
        Assert.Equal(taken, field.Text);
        field.Owner.Active = true;
        Assert.Equal(taken, field.Text);
    }

    static void Hit(params Key[] together)
    {
        foreach (Key key in together) App.Push(RawInput.Press(key, true));
        // Keys are let go only after all are down, so Shift is still held when Tab is pressed.
        foreach (Key key in together) App.Push(RawInput.Press(key, false));
    }

    [Fact]
    public void Form_takes_the_keys_and_texts_of_one_frame_in_their_order()
    {
        SceneObject form = Make("Form\n  + FieldForm  submit=Send\n  Account  at=0,100  size=99,50\n    + InputField\n  Password  size=99,50\n    + InputField\n  Send  at=0,-100  size=99,50\n    + Button");
        InputField[] fields = [.. form.FindAllBelow<InputField>()];
        string sent = "";
        form.FindBelow<Button>()!.Clicked.Add(() => sent += $"{fields[0].Text}/{fields[1].Text}");
        Step();

        // Everything up to the next Step falls into one frame: an goes to Account, Tab leads to
        // Password, Shift and Tab lead back, n is added at the end and Return presses Send.
        // Handling texts apart from keys would mix up the fields.
        App.Push(RawInput.Typed("an"));
        Hit(Key.Tab);
        App.Push(RawInput.Typed("secret"));
        Hit(Key.LShift, Key.Tab);
        App.Push(RawInput.Typed("n"));
        Hit(Key.Return);
        Step();
        Assert.Equal("ann/secret", sent);
    }

    [Theory]
    [InlineData("", "86", "Second")]
    [InlineData("86", "", "Third")]
    [InlineData("86", "138", "First")]
    public void First_empty_field_of_a_form_has_the_keys(string second, string third, string focused)
    {
        // First always holds 0, so it gets the keys only when no field is empty. The quotes let a
        // text be empty.
        SceneObject form = Make($"Form\n  + FieldForm\n  First\n    + InputField  text=0\n  Second\n    + InputField  text=\"{second}\"\n  Third\n    + InputField  text=\"{third}\"");
        Step();
        Assert.Equal(focused, form.FindAllBelow<InputField>().Find(field => field.Focused)!.Name);
    }
}
