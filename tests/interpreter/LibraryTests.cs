/*
 * Runs the Markdig library inside the interpreter and takes the same library, called natively, as
 * the measure. The module is read from the very assembly that the tests reference, so both sides
 * have the same code and must give equal HTML. Tests share one domain, loaded on first use and
 * kept for the whole run.
 */
using Interpreter;
using Markdig;

namespace InterpreterTests;

/// <summary>A large library that nobody wrote for the interpreter runs in it as a module.</summary>
public class LibraryTests
{
    static readonly Lazy<ScriptDomain> Domain = new(() =>
    {
        var domain = Modules.Welcome(new ScriptDomain());
        domain.LoadAssembly(new MemoryStream(File.ReadAllBytes(typeof(Markdown).Assembly.Location)));
        return domain;
    });

    [Fact]
    public void Every_method_becomes_machine_code()
    {
        // PreWarm throws if a method cannot be translated, which is the whole check. Types with
        // open parameters have no concrete code, and delegates have no bodies in the module. The
        // copy lets the domain add types during the loop.
        foreach (TypeRecord type in Domain.Value.LoadedTypes.Values.Where(t => t is { IsScriptType: true, HasOpenParameters: false, IsDelegate: false }).ToArray())
            Domain.Value.PreWarm(type.FullName, recursive: false);
    }

    [Theory]
    [InlineData("# Title\n\nSome *emphasis*, `code` and a [link](https://example.com \"tip\").\n\n> quote\n> goes on")]
    [InlineData("1. one\n2. two\n   - inner\n   - more\n\n```cs\nint a = 1 < 2;\n```\n\n***\n<div>raw &amp; html</div>")]
    [InlineData("| a | b |\n|---|:-:|\n| 1 | **2** |\n\n- [x] done\n- [ ] open\n\nTerm\n:   Definition\n\nNote[^1] and H~2~O, x^2^ :smile:\n\n[^1]: foot")]
    public void Real_calls_give_the_native_result(string text)
    {
        Assert.Equal(Markdown.ToHtml(text), Call("Markdown", "ToHtml", null, text, null, null));

        object builder = Domain.Value.Instantiate("Markdig.MarkdownPipelineBuilder")!;
        // An extension method is static, so the builder goes in as an argument, while Build below
        // gets it as the instance.
        Call("MarkdownExtensions", "UseAdvancedExtensions", null, builder);
        object? pipeline = Call("MarkdownPipelineBuilder", "Build", builder);
        // Each side builds its own pipeline, since a script object is no Markdig object to the
        // native code.
        Assert.Equal(Markdown.ToHtml(text, new MarkdownPipelineBuilder().UseAdvancedExtensions().Build()), Call("Markdown", "ToHtml", null, text, pipeline, null));
    }

    static object? Call(string type, string method, object? instance, params object?[] arguments) => Domain.Value.Invoke("Markdig." + type, method, instance, arguments);
}
