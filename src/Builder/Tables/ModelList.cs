using System.Text;
using System.Text.Json;

namespace Dawnmere.Builder;

/// <summary>The second part of a model's file, behind its length: it lists what is in the model.</summary>
internal sealed class ModelList(string model)
{
    private readonly Lazy<byte[]> _bytes = new(() => Read(model));

    /// <summary>Meshes and movements stand there by name.</summary>
    public string Text => field ??= Encoding.Latin1.GetString(_bytes.Value);

    public List<string?> Moves()
    {
        using var list = JsonDocument.Parse(_bytes.Value);
        return list.RootElement.TryGetProperty("animations", out var moves) ? [.. moves.EnumerateArray().Select(static move => move.GetProperty("name").GetString())] : [];
    }

    private static byte[] Read(string model)
    {
        if (!File.Exists(model))
            return [];
        using var file = new BinaryReader(File.OpenRead(model));
        file.BaseStream.Position = 12;
        var length = file.ReadInt32();
        file.BaseStream.Position = 20;
        return file.ReadBytes(length);
    }
}
