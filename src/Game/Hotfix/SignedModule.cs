using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Dawnmere.Game;

/// <summary>The file with the scripts: an assembly, the time of its build, and a signature. Scripts can do everything that the program
/// can do, so only files with the right signature are accepted.</summary>
/// <param name="Code">The assembly.</param>
/// <param name="Made">When it was built. An older module does not replace a newer one.</param>
public sealed record SignedModule(byte[] Code, DateTime Made)
{
    /// <summary>In bytes.</summary>
    private const int TimeSize = 8, SignatureSize = 64, CoordinateSize = 32;

    private static readonly Lazy<ECDsa> PublicKey = new(static () =>
    {
        using var key = typeof(SignedModule).Assembly.GetManifestResourceStream("module.public")!;
        var point = new byte[2 * CoordinateSize];
        key.ReadExactly(point);
        return ECDsa.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, Q = ReadPoint(point) });
    });

    /// <summary>Returns null if the signature is wrong. It also covers the name, so no other module can take its place.</summary>
    public static SignedModule? Read(byte[] file, string name)
    {
        var end = file.Length - SignatureSize;
        if (end < TimeSize || !PublicKey.Value.VerifyHash(Hash(file.AsSpan(0, end), name), file.AsSpan(end)))
            return null;
        var code = end - TimeSize;
        return new SignedModule(file[..code], new DateTime(BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(code)), DateTimeKind.Utc));
    }

    /// <summary>Called by the builder, which has the private key.</summary>
    public byte[] Sign(byte[] privateKey, string name)
    {
        using var key = ECDsa.Create(new ECParameters
        {
            Curve = ECCurve.NamedCurves.nistP256,
            D = privateKey[..CoordinateSize],
            Q = ReadPoint(privateKey[CoordinateSize..]),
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

    private static ECPoint ReadPoint(byte[] key) => new() { X = key[..CoordinateSize], Y = key[CoordinateSize..] };
}
