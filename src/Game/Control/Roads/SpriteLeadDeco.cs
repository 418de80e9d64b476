using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On an arrow of the scenery: it lies at the leader's feet and shows where his route leads, or his task. Near the goal, and
/// while he fights by himself, it is hidden.</summary>
public sealed class SpriteLeadDeco : Behaviour
{
    private const float AboveGround = 0.2f, HalfLength = 0.6f;

    /// <summary>In metres: so much farther ahead it lies where he would stand before it, above his name.</summary>
    private const float BehindHim = 2.6f;

    protected override void OnLateUpdate()
    {
        if (Global.Data.GameScene is not { Leader.CurrTrans: { } leader } scene)
        {
            Transform.LocalScale = Vector3.Zero;
            return;
        }
        var way = GoalOn(scene.MapCode) is { } goal ? new Vector3(goal.X - leader.Position.X, 0, goal.Y - leader.Position.Z) : Vector3.Zero;
        var isShown = way.LengthSquared() > 1;
        Transform.LocalScale = isShown ? Vector3.One : Vector3.Zero;
        if (!isShown)
            return;
        way = Vector3.Normalize(way);
        var place = leader.Position;
        if (Global.MainCamera.OrNull() is { } eye) place += way * BehindHim * Math.Max(0, Vector3.Dot(way, Vector3.Cross(eye.Transform.Right, Vector3.UnitY)));
        var (end, tip) = (Ground(place - way * HalfLength), Ground(place + way * HalfLength));
        Transform.Position = (end + tip) / 2 + Vector3.UnitY * AboveGround;
        Transform.Rotation = Angles.Look(tip - end);

        Vector3 Ground(Vector3 at) => EngineUtils.GetGroundPosition2(at.X, at.Z, leader.Position.Y);
    }

    /// <summary>In whole metres; null when nothing on this map is to be reached.</summary>
    private static Vector2? GoalOn(int map)
    {
        if (Global.IsAutoFighting())
            return null;
        if (Global.Data.Journey is var journey && (journey.Walked ?? journey.Legs?.ElementAtOrDefault(journey.Next)) is { } leg && leg.MapID == map)
            return new Vector2(leg.ToPos.X / 100, leg.ToPos.Y / 100);
        var task = Super.GData.LeadInfo;
        return task.MapCode == map ? new Vector2(task.TaskTargetPos.X, task.TaskTargetPos.Z) : null;
    }
}
