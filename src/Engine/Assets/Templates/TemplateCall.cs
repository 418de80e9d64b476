namespace Dawnmere.Engine;

/// <summary>A call that a template names: a method of a component, with one text at most. Written <c>#id.Method</c> or <c>#id.Method(text)</c>.</summary>
[TemplateRecord]
public sealed class TemplateCall
{
    public SceneObject? Target;
    public string Method = "";
    public string? Argument;

    public void Invoke()
    {
        if (Target.Exists())
            Target.SendMessage(Method, Argument);
    }
}
