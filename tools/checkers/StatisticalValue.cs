namespace ResourceTool;

public class StatisticalValue<T> where T : struct
{
    public T AverageValue;

    /// <summary>The worst sample: the smallest frame rate, the largest of all else.</summary>
    public T ExtremeValue;
}
