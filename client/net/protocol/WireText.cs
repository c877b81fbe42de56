using System.Text;
using Engine;

namespace VTPublic.XQ;

/// <summary>A text as packets carry it: in UTF-8, behind its length in bytes. A sender asks <see cref="Fit"/> before it begins the packet.</summary>
/// <param name="name">Stands in the log in place of the text, which may be a secret.</param>
/// <param name="lengthSize">1, 2 or 4 bytes.</param>
public readonly struct WireText(string name, string? text, int lengthSize)
{
    readonly string _name = name;

    public byte[] Bytes { get; } = Encoding.UTF8.GetBytes(text ?? "");

    public int LengthSize { get; } = lengthSize;

    /// <summary>False, with an error line, if a length would be cut: the server would misread all behind it.</summary>
    public static bool Fit(params ReadOnlySpan<WireText> texts)
    {
        foreach (WireText text in texts)
        {
            if (text.Bytes.Length < 1L << (8 * text.LengthSize)) continue;

            EngineLog.LogErrorFormat("Packet not sent: {0} has {1} bytes", text._name, text.Bytes.Length);
            return false;
        }
        return true;
    }
}

public static class WireTexts
{
    public static void PacketAddText(this NetInterface net, WireText text)
    {
        net.PacketAddI(text.Bytes.Length, text.LengthSize);
        net.PacketAddBinaryS(text.Bytes, text.Bytes.Length);
    }

    /// <summary>Null if the packet ends before the field does. For results: read as 0, one that is cut off would be a success.</summary>
    public static int? UnpackWhole(this NetInterface net, int width) =>
        net.UnpackBinaryString(width) is { } bytes && bytes.Length == width ? Enumerable.Reverse(bytes).Aggregate(0, (value, part) => value << 8 | part) : null;

    /// <summary>A length of 0 is not read on: it would mean the whole rest of the packet.</summary>
    public static string UnpackText(this NetInterface net, int lengthSize) => net.UnpackInt(lengthSize) is > 0 and int length ? net.UnpackString(length) : "";
}
