using ZaVidaRideva.GameEngine.Common;

namespace Server.Tools;

/// <remarks>Conversions between bytes, texts and times.</remarks>
public static partial class DataHelper
{
    /// <summary>The target stands first.</summary>
    public static void CopyBytes(byte[] target, int targetOffset, byte[] source, int sourceOffset, int count) =>
        Buffer.BlockCopy(source, sourceOffset, target, targetOffset, count);

    public static string Bytes2HexString(byte[] bytes) => Convert.ToHexString(bytes);

    /// <summary>A date and time as milliseconds since the year 1; 0 for a text that is none.</summary>
    public static long ConvertToTicks(string? text) => ConvertExt.SafeConvertToTicks(text);
}
