using System.Text;
using System.Text.Json;

namespace Dawnmere.Builder;

/// <summary>The JSON part of a binary glTF file, which lists the contents of the model. It is empty if the file is missing or
/// damaged.</summary>
internal sealed class ModelInfo(string model)
{
    /// <summary>Before the JSON part: format, version and size of the file (12 bytes), size and type of the part (8 bytes).</summary>
    private const int HeaderSize = 20;

    private readonly Lazy<byte[]> _json = new(() => ReadJson(model));

    /// <summary>False if the file is missing, cut off or not a model.</summary>
    public bool IsValid => _json.Value.Length > 0;

    /// <summary>Contains the names of all objects and clips in quotes.</summary>
    public string Text => field ??= Encoding.Latin1.GetString(_json.Value);

    public List<string> GetClipNames() => GetNames("animations");

    /// <summary>Returns the names of the objects with a mesh.</summary>
    public List<string> GetObjectNames() => GetNames("nodes", "mesh");

    /// <param name="requiredProperty">Elements without this property are left out.</param>
    private List<string> GetNames(string array, string requiredProperty = "name")
    {
        if (!IsValid)
            return [];
        using var json = JsonDocument.Parse(_json.Value);
        if (!json.RootElement.TryGetProperty(array, out var elements))
            return [];
        return [.. elements.EnumerateArray().Where(element => element.TryGetProperty(requiredProperty, out _))
            .Select(static element => element.TryGetProperty("name", out var name) ? name.GetString() ?? "" : "")];
    }

    private static byte[] ReadJson(string model)
    {
        if (!File.Exists(model))
            return [];
        using var file = new BinaryReader(File.OpenRead(model));
        var header = file.ReadBytes(HeaderSize);
        if (header.Length < HeaderSize || !header.AsSpan().StartsWith("glTF"u8)
            || BitConverter.ToUInt32(header, 8) != file.BaseStream.Length)
            return [];
        var length = BitConverter.ToInt32(header, 12);
        if (length < 0 || length > file.BaseStream.Length - HeaderSize)
            return [];
        var json = file.ReadBytes(length);
        try
        {
            using var _ = JsonDocument.Parse(json);
            return json;
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
