using System.Globalization;
using System.Text;

namespace Dawnmere.Realms.Sessions;

/// <summary>The body of a packet from a client. Reading anything else than the body contains throws a <see cref="BadPacketException"/>,
/// which closes the connection.</summary>
internal readonly struct PacketBody(byte[] bytes)
{
    /// <summary>In bytes, also after decompression. Clients send only short messages.</summary>
    public const int MaxSize = 8 << 10;

    private static readonly UTF8Encoding StrictText = new(false, throwOnInvalidBytes: true);

    public T Read<T>() where T : class =>
        DataHelper.BytesToObject<T>(bytes, 0, bytes.Length, MaxSize) ?? throw new BadPacketException($"expected a {typeof(T).Name}");

    /// <summary>Returns the fields of a text with colons. The last field may contain further colons.</summary>
    public string[] Fields(int count)
    {
        string text;
        try
        {
            text = StrictText.GetString(bytes);
        }
        catch (DecoderFallbackException)
        {
            throw new BadPacketException("expected UTF-8 text");
        }
        var fields = text.Split(':', count);
        return fields.Length == count ? fields : throw new BadPacketException($"expected {count} fields, got {fields.Length}");
    }

    public int[] Numbers(int count) => Array.ConvertAll(Fields(count), ParseNumber);

    public static int ParseNumber(string field) =>
        int.TryParse(field, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new BadPacketException("expected a number");
}

/// <summary>The client has sent data that no real client would send.</summary>
internal sealed class BadPacketException(string message) : Exception(message);
