using ZaVidaRideva.GameEngine.Common;

namespace Server.Tools;

/// <remarks>Conversions between bytes, text and time.</remarks>
public static partial class DataHelper
{
    /// <summary>Copies bytes. Unlike in <see cref="Buffer.BlockCopy"/>, the target comes first.</summary>
    public static void CopyBytes(byte[] target, int targetOffset, byte[] source, int sourceOffset, int count) =>
        Buffer.BlockCopy(source, sourceOffset, target, targetOffset, count);

    public static string Bytes2HexString(byte[] bytes) => Convert.ToHexString(bytes);

    /// <summary>Converts a text to milliseconds since the year 1; 0 if it is no date.</summary>
    public static long ConvertToTicks(string? text) => ConvertExt.SafeConvertToTicks(text);
}
