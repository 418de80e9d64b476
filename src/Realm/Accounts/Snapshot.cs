using System.IO.Compression;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using ProtoBuf;

namespace Dawnmere.Realms.Accounts;

/// <summary>All that a realm keeps, as it was at a moment and as it stands in the file. Each account is a text of its own, packed tight: those that
/// have not changed are taken over from the last one.</summary>
internal sealed class Snapshot
{
    public static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        WriteIndented = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutWhatIsNeverSent } },
    };

    private readonly byte[] _realm;
    private readonly Dictionary<string, byte[]> _accounts;

    /// <param name="changed">By their ids. Null for who has gone.</param>
    public Snapshot(SavedRealm saved, IReadOnlyDictionary<string, Account?> changed, Snapshot? last = null)
    {
        _realm = JsonSerializer.SerializeToUtf8Bytes(saved with { Accounts = [] }, Format);
        _accounts = new(last?._accounts ?? []);
        // At the start of an old realm these are thousands.
        foreach (var (id, text) in changed.AsParallel().Select(static one => (one.Key, one.Value is { } account ? Pack(account) : null)).ToList())
            if (text == null) _accounts.Remove(id);
            else _accounts[id] = text;
    }

    /// <param name="known">If there is one, only who has changed since then is written.</param>
    public void Write(Stream file, Snapshot? known = null)
    {
        // The list of accounts is the last thing in it, and empty.
        var end = _realm.AsSpan().LastIndexOf((byte)']');
        file.Write(_realm.AsSpan(..end));
        var mark = "\n"u8;
        foreach (var (id, text) in _accounts)
        {
            if (known?._accounts.GetValueOrDefault(id) == text)
                continue;
            file.Write(mark);
            mark = ",\n"u8;
            using var account = new BrotliStream(new MemoryStream(text), CompressionMode.Decompress);
            account.CopyTo(file);
        }
        file.Write(_realm.AsSpan(end..));
    }

    private static byte[] Pack(Account account)
    {
        var packed = new MemoryStream();
        using (var text = new BrotliStream(packed, CompressionLevel.Fastest)) JsonSerializer.Serialize(text, account, Format);
        return packed.ToArray();
    }

    private static void LeaveOutWhatIsNeverSent(JsonTypeInfo type)
    {
        if (!type.Type.IsDefined(typeof(ProtoContractAttribute), false)) return;
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i].AttributeProvider?.IsDefined(typeof(ProtoMemberAttribute), false) != true)
                type.Properties.RemoveAt(i);
    }
}
