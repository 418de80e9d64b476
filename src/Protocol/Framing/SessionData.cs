using System.Buffers.Binary;

namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>The encryption key and command offset of a connection. The key applies only to packets from the client. The server can change
/// both.</summary>
public sealed class SessionData
{
    public const int OffsetChgCmdId = 21;
    public const int GenerateKeyCmdId = 24;

    /// <summary>Commands up to this ID are never shifted.</summary>
    private const int LastUnshiftedId = 100;

    private byte _key = DataHelper.SortKey;

    public ushort CmdOffset { get; private set; }

    public int Shift(int command) => command > LastUnshiftedId ? command + CmdOffset : command;

    public int Unshift(int sent) => sent > LastUnshiftedId ? sent - CmdOffset : sent;

    /// <summary>Encrypts or decrypts bytes.</summary>
    public void SortBytes(Span<byte> bytes)
    {
        foreach (ref var part in bytes) part ^= _key;
    }

    /// <summary>Applies a new key or offset that the server has sent.</summary>
    /// <returns>False if the body is too short.</returns>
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
