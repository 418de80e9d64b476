using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Dawnmere.Game;

/// <summary>The module of scripts as it travels: the assembly, the time it was made, and a signature over both and its name. Whatever runs has
/// all rights of the player, so only the makers of this program can make one.</summary>
/// <param name="Code">The assembly.</param>
/// <param name="Made">Tells a newer module from an older one.</param>
public sealed record SignedModule(byte[] Code, DateTime Made)
{
    private const int TimeSize = 8, SignatureSize = 64, CoordinateSize = 32;

    private static readonly Lazy<ECDsa> PublicKey = new(static () =>
    {
        using var key = typeof(SignedModule).Assembly.GetManifestResourceStream("module.public")!;
        var point = new byte[2 * CoordinateSize];
        key.ReadExactly(point);
        return ECDsa.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, Q = Point(point) });
    });

    /// <summary>Null when anybody else has made or changed it, or when it is another module.</summary>
    public static SignedModule? Read(byte[] file, string name)
    {
        var end = file.Length - SignatureSize;
        if (end < TimeSize || !PublicKey.Value.VerifyHash(Hash(file.AsSpan(0, end), name), file.AsSpan(end)))
            return null;
        var code = end - TimeSize;
        return new SignedModule(file[..code], new DateTime(BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(code)), DateTimeKind.Utc));
    }

    /// <summary>For the builder, who has the private key.</summary>
    public byte[] Sign(byte[] privateKey, string name)
    {
        using var key = ECDsa.Create(new ECParameters
        {
            Curve = ECCurve.NamedCurves.nistP256,
            D = privateKey[..CoordinateSize],
            Q = Point(privateKey[CoordinateSize..]),
        });
        var signed = new byte[Code.Length + TimeSize];
        Code.CopyTo(signed, 0);
        BinaryPrimitives.WriteInt64LittleEndian(signed.AsSpan(Code.Length), Made.Ticks);
        return [.. signed, .. key.SignHash(Hash(signed, name))];
    }

    private static byte[] Hash(ReadOnlySpan<byte> module, string name)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(module);
        hash.AppendData(Encoding.UTF8.GetBytes(name));
        return hash.GetHashAndReset();
    }

    private static ECPoint Point(byte[] key) => new() { X = key[..CoordinateSize], Y = key[CoordinateSize..] };
}
