namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>
/// Cuts a stream of bytes into packets, in whatever pieces it arrives. It keeps the one packet that is under way and
/// nothing else; what cannot be a packet ends the stream.
/// </summary>
public abstract class PacketAssembler(int headerSize)
{
    protected const int Refused = -1;

    private readonly byte[] _header = new byte[headerSize];
    private int _headerCount;
    private byte[]? _body;
    private int _bodyCount;
    private bool _refused;

    /// <returns>False when the connection has to be closed; nothing is taken any more then.</returns>
    public bool WriteData(ReadOnlySpan<byte> bytes)
    {
        while (!_refused)
        {
            if (_body is null)
            {
                if (!Fill(_header, ref _headerCount, ref bytes)) return true;
                var size = ReadHeader(_header);
                if (size == Refused) break;
                _body = new byte[size];
                _bodyCount = 0;
            }
            if (!Fill(_body, ref _bodyCount, ref bytes)) return true;
            var packet = _body;
            _body = null;
            _headerCount = 0;
            _refused = !Complete(_header, packet);
        }
        _refused = true;
        return false;
    }

    /// <returns>The size of the body, or <see cref="Refused"/>.</returns>
    protected abstract int ReadHeader(Span<byte> header);

    /// <returns>False to refuse the packet and all that follows.</returns>
    protected abstract bool Complete(ReadOnlySpan<byte> header, byte[] body);

    private static bool Fill(byte[] target, ref int count, ref ReadOnlySpan<byte> bytes)
    {
        var taken = Math.Min(target.Length - count, bytes.Length);
        bytes[..taken].CopyTo(target.AsSpan(count));
        bytes = bytes[taken..];
        count += taken;
        return count == target.Length;
    }
}
