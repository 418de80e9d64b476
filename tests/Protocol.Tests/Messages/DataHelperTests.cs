using System.IO.Compression;
using Server.Data;
using Server.Tools;
using Xunit;

namespace Dawnmere.Protocol.Tests.Messages;

/// <summary>The bodies of packets: plain, packed, and those that no record comes out of.</summary>
public class DataHelperTests
{
    /// <summary>Tag and length take three bytes: the first body has 256 bytes, the second one more.</summary>
    [Theory]
    [InlineData(253, false)]
    [InlineData(254, true)]
    public void ALongBodyIsPacked(int nameLength, bool packed)
    {
        var name = new string('a', nameLength);
        var body = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON1 { UserID = name });
        Assert.Equal(packed ? 0x78 : 0x12, body[0]);
        Assert.Equal(packed, body.Length < 256);
        byte[] packet = [1, 2, 3, .. body, 4];
        Assert.Equal(name, DataHelper.BytesToObject<SC_CMD_LOGIN_ON1>(packet, 3, body.Length)!.UserID);
    }

    [Fact]
    public void WhatDoesNotGetShorterStaysPlain()
    {
        var noise = new byte[400];
        new Random(1).NextBytes(noise);
        Assert.Equal(0x3A, DataHelper.ObjectToBytes(new ClientExchangeOrderResultData { recipent_data = noise })[0]);
    }

    [Fact]
    public void NumbersMapsAndMessagesTravelToo()
    {
        Assert.Equal(77, Back(77));
        Assert.Equal(7, Back(new Dictionary<int, long> { [5] = 7 })![5]);
        Assert.Equal([1, 300], Back(new SpriteMoveData { pathString = [1, 300] })!.pathString);
        Assert.Empty(DataHelper.ObjectToBytes<RoleData>(null));

        static T? Back<T>(T sent)
        {
            var body = DataHelper.ObjectToBytes(sent);
            return DataHelper.BytesToObject<T>(body, 0, body.Length);
        }
    }

    [Fact]
    public void DamagedBodiesGiveNoRecord()
    {
        var name = new string('a', 5000);
        var packed = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON1 { UserID = name, UserToken = "b" });
        Assert.Equal(name, Read(packed)?.UserID);
        for (var cut = 1; cut < packed.Length; cut++) Assert.Null(Read(packed[..^cut]));
        for (var i = 2; i < packed.Length; i++)
        {
            packed[i] ^= 0x10;
            // A few bits of the stream mean nothing.
            Assert.Equal(name, Read(packed)?.UserID ?? name);
            packed[i] ^= 0x10;
        }
        Assert.Null(Read([0x78, 0x9C, 1, 2]));
        Assert.Null(Read([]));

        static SC_CMD_LOGIN_ON1? Read(byte[] body) =>
            DataHelper.BytesToObject<SC_CMD_LOGIN_ON1>(body, 0, body.Length);
    }

    [Fact]
    public void APackedBodyCannotFillTheMemory()
    {
        var bomb = new MemoryStream();
        using (var zlib = new ZLibStream(bomb, CompressionLevel.Optimal))
            for (var i = 0; i < 100; i++) zlib.Write(new byte[1 << 20]);
        var body = bomb.ToArray();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(DataHelper.BytesToObject<RoleData>(body, 0, body.Length));
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 64 << 20);
    }
}
