using System.Text;
using System.Text.Json;

namespace Dawnmere.Builder;

/// <summary>The second part of a model's file, behind its length: it lists what is in the model. Of a file that is missing or damaged it is empty.</summary>
internal sealed class ModelList(string model)
{
    /// <summary>Before the list stand the file's mark, version and length, and the list's own length and kind.</summary>
    private const int Head = 20;

    private readonly Lazy<byte[]> _bytes = new(() => Read(model));

    /// <summary>False when the file is cut off or no model at all.</summary>
    public bool IsWhole => _bytes.Value.Length > 0;

    /// <summary>Meshes and movements stand there by name.</summary>
    public string Text => field ??= Encoding.Latin1.GetString(_bytes.Value);

    public List<string> Moves() => Names("animations");

    /// <summary>The objects that are seen.</summary>
    public List<string> Parts() => Names("nodes", "mesh");

    /// <param name="having">Only those that have this, too.</param>
    private List<string> Names(string kind, string having = "name")
    {
        if (!IsWhole)
            return [];
        using var list = JsonDocument.Parse(_bytes.Value);
        return list.RootElement.TryGetProperty(kind, out var things)
            ? [.. things.EnumerateArray().Where(thing => thing.TryGetProperty(having, out _))
                .Select(static thing => thing.TryGetProperty("name", out var name) ? name.GetString() ?? "" : "")] : [];
    }

    private static byte[] Read(string model)
    {
        if (!File.Exists(model))
            return [];
        using var file = new BinaryReader(File.OpenRead(model));
        var head = file.ReadBytes(Head);
        if (head.Length < Head || !head.AsSpan().StartsWith("glTF"u8) || BitConverter.ToUInt32(head, 8) != file.BaseStream.Length)
            return [];
        var length = BitConverter.ToInt32(head, 12);
        if (length < 0 || length > file.BaseStream.Length - Head)
            return [];
        var list = file.ReadBytes(length);
        try
        {
            using var _ = JsonDocument.Parse(list);
            return list;
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
