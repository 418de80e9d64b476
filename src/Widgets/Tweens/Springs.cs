namespace Dawnmere.Widgets;

/// <summary>Scrolls the content of a clipping panel to a position, with a speed that decreases with the distance.</summary>
public sealed class SpringPanel : Behaviour
{
    public Vector3 target;
    public float strength = 10;
    public Action? onFinished;

    public static SpringPanel Begin(SceneObject sceneObject, Vector3 target, float strength)
    {
        var spring = sceneObject.GetOrAddComponent<SpringPanel>();
        spring.target = target;
        spring.strength = strength;
        spring.onFinished = null;
        spring.Enabled = true;
        return spring;
    }

    public static void Stop(SceneObject sceneObject)
    {
        if (sceneObject.GetComponent<SpringPanel>() is { } spring)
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
    /// <summary>Returns the position after one frame. Jumps to the target when it is close enough.</summary>
    public static Vector3 Step(Vector3 at, Vector3 target, float strength)
    {
        var next = Vector3.Lerp(at, target, 1 - MathF.Exp(-strength * GameTime.RealDelta));
        return Vector3.DistanceSquared(next, target) < 0.01f ? target : next;
    }
}
