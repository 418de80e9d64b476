namespace Dawnmere.Widgets;

/// <summary>Draws the content of a clipping panel to a place as a spring would: fast while it is far, gently at the end. The window it is seen through stands still.</summary>
public sealed class SpringPanel : Behaviour
{
    public Vector3 target;
    public float strength = 10;
    public Action? onFinished;

    public static SpringPanel Begin(SceneObject thing, Vector3 target, float strength)
    {
        var spring = thing.GetOrAddComponent<SpringPanel>();
        spring.target = target;
        spring.strength = strength;
        spring.onFinished = null;
        spring.Enabled = true;
        return spring;
    }

    public static void Stop(SceneObject thing)
    {
        if (thing.GetComponent<SpringPanel>() is { } spring)
            spring.Enabled = false;
    }

    protected override void OnUpdate()
    {
        var before = Transform.LocalPosition;
        var after = Spring.Step(before, target, strength);
        if (GetComponent<UIScrollView>() is { } view)
            view.MoveRelative(after - before);
        else if (GetComponent<UIPanel>() is { } panel)
            panel.clipOffset -= new Vector2(after.X - before.X, after.Y - before.Y);
        Transform.LocalPosition = after;
        if (after != target)
            return;
        Enabled = false;
        onFinished?.Invoke();
    }
}

internal static class Spring
{
    /// <summary>One frame's way; the last bit is taken at once.</summary>
    public static Vector3 Step(Vector3 at, Vector3 target, float strength)
    {
        var next = Vector3.Lerp(at, target, 1 - MathF.Exp(-strength * GameTime.RealDelta));
        return Vector3.DistanceSquared(next, target) < 0.01f ? target : next;
    }
}
