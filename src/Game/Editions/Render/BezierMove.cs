using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Moves its object along a Bézier curve, in local coordinates.</summary>
public sealed class BezierMove : Behaviour
{
    /// <summary>Starts a new movement, replacing an unfinished one. The control points are relative to the ends of the curve.</summary>
    public void Move(Vector3 start, Vector3 end, Vector3 up, Vector3 down, float duration)
    {
        StopAllTasks();
        StartTask(MoveAsync(new Bezier(start, down, up, end), duration));
    }

    public IEnumerator MoveAsync(Bezier way, float duration)
    {
        for (var time = 0f; time < duration; time += GameTime.Delta)
        {
            Transform.LocalPosition = way.GetPointAtTime(time / duration);
            yield return null;
        }
        Transform.LocalPosition = way.p3;
    }
}
