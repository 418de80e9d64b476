using System.Globalization;
using System.Text;

namespace Dawnmere.Realms.Sessions;

/// <summary>What a packet holds. Whoever sends something else than the command asks for is sent away.</summary>
internal readonly struct PacketBody(byte[] bytes)
{
    /// <summary>All that clients send is short, also when it is unpacked.</summary>
    public const int MaxSize = 8 << 10;

    private static readonly UTF8Encoding StrictText = new(false, throwOnInvalidBytes: true);

    public T Read<T>() where T : class =>
        DataHelper.BytesToObject<T>(bytes, 0, bytes.Length, MaxSize) ?? throw new BadPacketException($"no {typeof(T).Name}");

    /// <summary>The parts of a text; the last one may hold colons of its own.</summary>
    public string[] Fields(int count)
    {
        string text;
        try
        {
            text = StrictText.GetString(bytes);
        }
        catch (DecoderFallbackException)
        {
            throw new BadPacketException("no text");
        }
        var fields = text.Split(':', count);
        return fields.Length == count ? fields : throw new BadPacketException($"a text without {count} fields");
    }

    public int[] Numbers(int count) => Array.ConvertAll(Fields(count), ParseNumber);

    public static int ParseNumber(string field) =>
        int.TryParse(field, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new BadPacketException("a field that is no number");
}

/// <summary>No client of this game sends that.</summary>
internal sealed class BadPacketException(string message) : Exception(message);
