namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>Splits a byte stream into packets. Data may arrive in pieces of any size. After an invalid packet the stream is
/// closed.</summary>
public abstract class PacketAssembler(int headerSize)
{
    protected const int InvalidHeader = -1;

    private readonly byte[] _header = new byte[headerSize];
    private int _headerBytesRead;
    private byte[]? _body;
    private int _bodyBytesRead;
    private bool _isClosed;

    /// <summary>Processes received data.</summary>
    /// <returns>False if the connection has to be closed.</returns>
    public bool WriteData(ReadOnlySpan<byte> bytes)
    {
        while (!_isClosed)
        {
            if (_body is null)
            {
                if (!Fill(_header, ref _headerBytesRead, ref bytes)) return true;
                var size = ReadHeader(_header);
                if (size == InvalidHeader) break;
                _body = new byte[size];
                _bodyBytesRead = 0;
            }
            if (!Fill(_body, ref _bodyBytesRead, ref bytes)) return true;
            var packet = _body;
            _body = null;
            _headerBytesRead = 0;
            _isClosed = !HandlePacket(_header, packet);
        }
        _isClosed = true;
        return false;
    }

    /// <returns>The size of the body, or <see cref="InvalidHeader"/>.</returns>
    protected abstract int ReadHeader(Span<byte> header);

    /// <returns>False to close the connection.</returns>
    protected abstract bool HandlePacket(ReadOnlySpan<byte> header, byte[] body);

    private static bool Fill(byte[] target, ref int count, ref ReadOnlySpan<byte> bytes)
    {
        var taken = Math.Min(target.Length - count, bytes.Length);
        bytes[..taken].CopyTo(target.AsSpan(count));
        bytes = bytes[taken..];
        count += taken;
        return count == target.Length;
    }
}
