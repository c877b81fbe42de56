namespace Q7B3;

public static class B3MainFunction
{
    /// <summary>The logic calls this where another build asks for a rating in its store.</summary>
    public static void ShowEvaluate() { }
}
