namespace Dawnmere.Engine;

/// <summary>One entry of a list of callbacks: a method of a component with one text at most, which templates write as
/// <c>#id.Method</c> or <c>#id.Method(text)</c>, or a piece of code.</summary>
[SerializableRecord]
public sealed class TemplateCall
{
    public SceneObject? Target;
    public string Method = "";
    public string? Argument;

    public TemplateCall()
    {
    }

    public TemplateCall(Action code) => Code = code;

    /// <summary>Called in place of a named method. Copies of the list do not take it over.</summary>
    public Action? Code { get; }

    public void Invoke()
    {
        if (Code != null)
            Code();
        else if (Target.Exists())
            Target.SendMessage(Method, Argument);
    }

    public static implicit operator TemplateCall(Action code) => new(code);
}
