using System.Text;

namespace VTPublic;

public static class GlobalPool
{
    static ObjectPool<StringBuilder>? s_StringBuilderPool;

    public static ObjectPool<StringBuilder> StringBuilderPool => s_StringBuilderPool ??= new(null, Empty);

    /// <summary>A long text would otherwise hold its memory for good.</summary>
    static void Empty(StringBuilder builder)
    {
        builder.Length = 0;
        builder.Capacity = 0;
    }
}
