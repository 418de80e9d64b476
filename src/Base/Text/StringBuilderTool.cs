using System.Text;

namespace Dawnmere.Base;

/// <summary>A shared StringBuilder. Main thread only: clear it, append, and take the text before anything else uses it.</summary>
public sealed class StringBuilderTool
{
    private readonly StringBuilder _builder = new();

    private StringBuilderTool() { }

    public static StringBuilderTool Instance { get; } = new();

    public int Length => _builder.Length;

    public void Clear() => _builder.Clear();

    public static void Clear(StringBuilder builder) => builder.Clear();

    public StringBuilder Append(string? text) => _builder.Append(text);

    public StringBuilder AppendFormat(string format, params ReadOnlySpan<object?> texts) => _builder.AppendFormat(null, format, texts);

    public void Remove(int start, int length) => _builder.Remove(start, length);

    public string ParseString() => _builder.ToString();

    public override string ToString() => _builder.ToString();
}
