using System.Text;

namespace Dawnmere.Engine;

/// <summary>A text file, or any other file as bytes, from a bundle.</summary>
public sealed class TextAsset(string name, byte[] bytes) : EngineObject
{
    private string? _text;

    public override string Name { get; set; } = name;

    public byte[] Bytes { get; } = bytes;

    public string Text => _text ??= Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');
}
