using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Moves its object from one place to another on a curve, within its parent.</summary>
public sealed class BezierMove : Behaviour
{
    /// <summary>The handles of the curve are measured from its ends. A new way takes the place of an unfinished one.</summary>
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
