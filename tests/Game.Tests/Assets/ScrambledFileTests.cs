using Xunit;

namespace Dawnmere.Game.Tests.Assets;

/// <summary>Files that are scrambled for transport, and scrambled bundles in the package.</summary>
public sealed class ScrambledFileTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(7, 0)]
    [InlineData(13, 8)]
    [InlineData(200, 200)]
    public void Scrambled_file_can_be_restored(int length, int scrambled)
    {
        var plain = Enumerable.Range(0, length).Select(static i => (byte)i).ToArray();
        var file = Program.EncryptSceneData(plain);
        Assert.Equal(length + 8, file.Length);
        Assert.Equal(plain[scrambled..], file[scrambled..length]);
        Assert.Equal(scrambled == 0, file.AsSpan(0, length).SequenceEqual(plain));
        Assert.Same(file, Program.EncryptSceneData(file));
        Assert.Equal(plain, Program.DecryptSceneData([.. file])![..length]);
        Assert.Equal(length < 8 ? file : plain, Program.Unwrap([.. file]));
        Assert.Equal(plain, Program.Unwrap(plain));
    }

    /// <summary>Other programs also write these files, so the same marker must always give the same mask.</summary>
    [Fact]
    public void Same_marker_always_gives_the_same_mask()
    {
        var file = new byte[24];
        (file[18], file[19]) = (64 + 28, 64 + 1);
        "LERV"u8.CopyTo(file.AsSpan(20));
        var first = Program.DecryptSceneData([.. file])!;
        var x = 12u;
        for (var i = 0; i < 9; i++)
            x = 18000 * (x % 65536) + x / 65536;
        var mask = (byte)(x % 16 * 16 + x / 256 % 16);
        Assert.Equal((byte)(0xE7 ^ mask), first[0]);
        Assert.Equal((byte)(0x64 ^ mask), first[8]);
    }

    [Fact]
    public void Scrambled_bundle_can_be_read_from_any_position()
    {
        var bytes = Enumerable.Range(0, 100).Select(static i => (byte)(i * 7)).ToArray();
        var path = Path.GetTempFileName();
        File.WriteAllBytes(path, bytes);
        WntStream.WntBytes(ref bytes, 7);
        using (var stream = new WntStream(path, new WntFileData { wntFilePath = "a.wnt$7" }.GetAlloctk(), FileMode.Open, FileAccess.Read,
            FileShare.None, 4096, false))
        {
            stream.Position = 37;
            var part = new byte[30];
            Assert.Equal(20, stream.Read(part, 5, 20));
            Assert.Equal(bytes[37..57], part[5..25]);
            Assert.Equal(bytes[57], stream.ReadByte());
            var rest = new MemoryStream();
            stream.CopyTo(rest);
            Assert.Equal(bytes[58..], rest.ToArray());
        }
        File.Delete(path);
    }
}
