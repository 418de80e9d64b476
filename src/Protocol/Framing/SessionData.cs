using System.Buffers.Binary;

namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>
/// What the two ends of one connection have agreed on: the key that the client's packets are scrambled with, and what
/// is added to command ids. The server may change both at any time with two commands of its own.
/// </summary>
public sealed class SessionData
{
    public const int OffsetChgCmdId = 21;
    public const int GenerateKeyCmdId = 24;

    /// <summary>Ids up to this one are never shifted.</summary>
    private const int LastUnshiftedId = 100;

    private byte _key = DataHelper.SortKey;

    public ushort CmdOffset { get; private set; }

    public int Shift(int command) => command > LastUnshiftedId ? command + CmdOffset : command;

    public int Unshift(int sent) => sent > LastUnshiftedId ? sent - CmdOffset : sent;

    /// <summary>Scrambles bytes, and brings scrambled ones back.</summary>
    public void SortBytes(Span<byte> bytes)
    {
        foreach (ref var part in bytes) part ^= _key;
    }

    /// <summary>Takes over what the server announces in one of its two commands.</summary>
    /// <returns>False when the body is too short.</returns>
    public bool Change(int command, ReadOnlySpan<byte> body)
    {
        if (command == GenerateKeyCmdId)
        {
            if (!BinaryPrimitives.TryReadUInt16LittleEndian(body, out var number)) return false;
            _key = DataHelper.GenerateEncpyptKey(number);
        }
        else
        {
            if (!BinaryPrimitives.TryReadUInt32LittleEndian(body, out var numbers)) return false;
            CmdOffset = DataHelper.GenerateOffsetKey((ushort)(numbers >> 16), (ushort)numbers);
        }
        return true;
    }
}
