namespace Dawnmere.Widgets;

/// <summary>Runs a list of callbacks on a click.</summary>
public class UIButton : Behaviour, IPointerTarget
{
    public List<TemplateCall> onClick = [];

    bool IPointerTarget.TakesClick => onClick.Count > 0;

    public virtual void OnClick() => onClick.Run();
}

/// <summary>Calls a method by name on every component of another object, with the clicked object.</summary>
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
    /// <summary>Calls them in order. What they add or remove counts from the next time on.</summary>
    public static void Run(this List<TemplateCall> calls)
    {
        if (calls.Count == 1)
            calls[0].Invoke();
        else if (calls.Count > 1)
            foreach (var call in calls.ToArray())
                call.Invoke();
    }
}
