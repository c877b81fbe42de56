namespace GameTool;

/// <summary>Between numbers and their whole thousandths, which are cut and not rounded.</summary>
public static class CommonUtils
{
    public static long ConvertFloatToLong(float value) => (long)(value * 1000);

    public static float ConvertLongToFloat(long value) => value / 1000f;

    public static int ConvertFloatToInt(float value) => (int)(value * 1000);

    public static float ConvertIntToFloat(int value) => value / 1000f;
}
