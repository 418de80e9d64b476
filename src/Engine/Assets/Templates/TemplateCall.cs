namespace Dawnmere.Engine;

/// <summary>An entry of a callback list. Either a method of a component, written in templates as <c>#id.Method</c> or
/// <c>#id.Method(text)</c>, or a delegate.</summary>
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

    /// <summary>Called instead of a named method. Not copied when the object is instantiated.</summary>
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
