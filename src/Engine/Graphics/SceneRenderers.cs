namespace Dawnmere.Engine;

/// <summary>All enabled renderers, and which of them were seen in this frame.</summary>
internal static class SceneRenderers
{
    private static readonly List<Renderer> All = [];

    public static ReadOnlySpan<Renderer> Span => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(All);

    public static void Initialize() => LifeCycle.EnabledChanged += static (behaviour, on) =>
    {
        if (behaviour is not Renderer renderer)
            return;
        if (on)
        {
            renderer.Index = All.Count;
            All.Add(renderer);
            return;
        }
        var last = All[^1];
        (All[renderer.Index], last.Index) = (last, renderer.Index);
        All.RemoveAt(All.Count - 1);
        SetVisible(renderer, false);
    };

    /// <summary>Raises OnBecameVisible and OnBecameInvisible for renderers that have entered or left the view.</summary>
    public static void RaiseVisibility()
    {
        for (var i = All.Count - 1; i >= 0; i--)
            if (i < All.Count && All[i] is var renderer && renderer.IsVisible != (renderer.SeenInFrame == GameTime.Frame))
                SetVisible(renderer, !renderer.IsVisible);
    }

    private static void SetVisible(Renderer renderer, bool visible)
    {
        if (renderer.IsVisible == visible)
            return;
        renderer.IsVisible = visible;
        var components = renderer.Host.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Behaviour { IsOn: true } behaviour && BehaviourTraits.Of(behaviour.GetType()).Visibility)
                LifeCycle.CallSafely(behaviour, visible ? static it => it.OnBecameVisible() : static it => it.OnBecameInvisible());
    }
}
