/*
 * Checks how DataHelper turns messages into bodies and back, including its choice to compress,
 * which the first byte of a body reveals. ObjectToBytes makes a body, the tests embed, cut or
 * alter it, and BytesToObject must then return the message, or null without an exception. The last
 * test compresses its own data to bound the memory that reading may take.
 */
using System.IO.Compression;
using Server.Data;
using Server.Tools;
using Xunit;

namespace Dawnmere.Protocol.Tests.Messages;

/// <summary>Packet bodies: plain, compressed and damaged.</summary>
public class DataHelperTests
{
    /// <summary>Tag and length of the name need three bytes, so the bodies have 256 and 257 bytes. Only bodies above 256 bytes are
    /// compressed.</summary>
    [Theory]
    [InlineData(253, false)]
    [InlineData(254, true)]
    public void Long_body_is_compressed(int nameLength, bool isCompressed)
    {
        var name = new string('a', nameLength);
        var body = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON1 { UserID = name });
        // 0x78 starts a zlib stream. 0x12 is the tag of field 2 with a length, which starts the
        // plain body.
        Assert.Equal(isCompressed ? 0x78 : 0x12, body[0]);
        Assert.Equal(isCompressed, body.Length < 256);
        byte[] packet = [1, 2, 3, .. body, 4];
        Assert.Equal(name, DataHelper.BytesToObject<SC_CMD_LOGIN_ON1>(packet, 3, body.Length)!.UserID);
    }

    [Fact]
    public void Incompressible_body_is_not_compressed()
    {
        var noise = new byte[400];
        new Random(1).NextBytes(noise);
        // Compressing noise does not make it shorter, so the body stays plain and starts with
        // 0x3A, field 7 with a length. The fixed seed repeats the same noise.
        Assert.Equal(0x3A, DataHelper.ObjectToBytes(new ClientExchangeOrderResultData { recipent_data = noise })[0]);
    }

    [Fact]
    public void Numbers_dictionaries_and_messages_are_serialized()
    {
        Assert.Equal(77, RoundTrip(77));
        Assert.Equal(7, RoundTrip(new Dictionary<int, long> { [5] = 7 })![5]);
        Assert.Equal([1, 300], RoundTrip(new SpriteMoveData { pathString = [1, 300] })!.pathString);
        Assert.Empty(DataHelper.ObjectToBytes<RoleData>(null));

        static T? RoundTrip<T>(T sent)
        {
            var body = DataHelper.ObjectToBytes(sent);
            return DataHelper.BytesToObject<T>(body, 0, body.Length);
        }
    }

    [Fact]
    public void Damaged_body_returns_null()
    {
        var name = new string('a', 5000);
        var isCompressed = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON1 { UserID = name, UserToken = "b" });
        Assert.Equal(name, Read(isCompressed)?.UserID);
        // A cut of one byte only touches the checksum at the end of the zlib stream, and must
        // still give null.
        for (var cut = 1; cut < isCompressed.Length; cut++) Assert.Null(Read(isCompressed[..^cut]));
        // Starts behind the two header bytes of zlib. Null is accepted as well as the right name;
        // only a wrong name fails.
        for (var i = 2; i < isCompressed.Length; i++)
        {
            isCompressed[i] ^= 0x10;
            // A few bits of the stream have no effect.
            Assert.Equal(name, Read(isCompressed)?.UserID ?? name);
            isCompressed[i] ^= 0x10;
        }
        Assert.Null(Read([0x78, 0x9C, 1, 2]));
        Assert.Null(Read([]));

        static SC_CMD_LOGIN_ON1? Read(byte[] body) =>
            DataHelper.BytesToObject<SC_CMD_LOGIN_ON1>(body, 0, body.Length);
    }

    [Fact]
    public void Decompression_stops_at_the_size_limit()
    {
        var bomb = new MemoryStream();
        // Disposing the stream writes its last bytes, so it must happen before ToArray.
        using (var zlib = new ZLibStream(bomb, CompressionLevel.Optimal))
            for (var i = 0; i < 100; i++) zlib.Write(new byte[1 << 20]);
        var body = bomb.ToArray();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(DataHelper.BytesToObject<RoleData>(body, 0, body.Length));
        // The counter covers only this thread, so parallel tests do not add to it. The limit of 64
        // MiB is below the 100 MiB of the full data.
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 64 << 20);
    }
}
