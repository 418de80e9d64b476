namespace Dawnmere.Widgets;

/// <summary>Runs a list of callbacks when clicked.</summary>
public class UIButton : Behaviour, IPointerTarget
{
    public List<TemplateCall> onClick = [];

    bool IPointerTarget.TakesClick => onClick.Count > 0;

    public virtual void OnClick() => onClick.Run();
}

/// <summary>When clicked, calls a method by name on all components of the target, with the clicked object as its argument. The default
/// target is the clicked object.</summary>
public sealed class UIButtonMessage : Behaviour, IPointerTarget
{
    public SceneObject? target;
    public string functionName = "";

    bool IPointerTarget.TakesClick => functionName.Length > 0;

    void IPointerTarget.OnClick()
    {
        if (functionName.Length > 0)
            (target.OrNull() ?? Host).SendMessage(functionName, Host);
    }
}

public static class TemplateCallExtensions
{
    /// <summary>Runs the callbacks in order. Changes that they make to the list take effect the next time.</summary>
    public static void Run(this List<TemplateCall> calls)
    {
        if (calls.Count == 1)
            calls[0].Invoke();
        else if (calls.Count > 1)
            foreach (var call in calls.ToArray())
                call.Invoke();
    }
}
