namespace ZaVidaRideva.GameEngine.Network.Protocol;

/// <summary>
/// Cuts a stream of bytes into packets, in whatever pieces it arrives. It keeps the one packet that is under way and
/// nothing else; what cannot be a packet ends the stream.
/// </summary>
public abstract class PacketAssembler(int headerSize)
{
    protected const int Refused = -1;

    private readonly byte[] header = new byte[headerSize];
    private int headerCount;
    private byte[]? body;
    private int bodyCount;
    private bool refused;

    /// <returns>False when the connection has to be closed; nothing is taken any more then.</returns>
    public bool WriteData(ReadOnlySpan<byte> bytes)
    {
        while (!refused)
        {
            if (body is null)
            {
                if (!Fill(header, ref headerCount, ref bytes)) return true;
                var size = ReadHeader(header);
                if (size == Refused) break;
                body = new byte[size];
                bodyCount = 0;
            }
            if (!Fill(body, ref bodyCount, ref bytes)) return true;
            var packet = body;
            body = null;
            headerCount = 0;
            refused = !Complete(header, packet);
        }
        refused = true;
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
