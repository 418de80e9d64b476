using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On an arrow of the scenery: it lies on the ground ahead of the leader and shows where his route leads, or his task. Near the goal, in a
/// fight and during a film it is hidden. Trees, bushes and carts do not hide it, but whoever stands there does.</summary>
public sealed class SpriteLeadDeco : Behaviour
{
    private const float AboveGround = 0.2f;

    /// <summary>In metres: where it begins and ends, before the place of its object.</summary>
    private const float End = 0.85f, Tip = 1.7f;

    /// <summary>In centimetres: from so near he is about to turn.</summary>
    private const int AtCorner = 200;

    /// <summary>So many units of words over a head hide a metre of the ground behind it.</summary>
    private const float WordsAMetre = 70;

    /// <summary>After the land, whose ground comes last, and before all bodies.</summary>
    private const int OverLand = 2;

    protected override void OnStarted()
    {
        foreach (var part in Host.GetComponentsInChildren<Renderer>())
        {
            part.SortingOrder = OverLand;
            part.Material!.SetFloat("_ZTest", 0);
        }
    }

    protected override void OnLateUpdate()
    {
        if (Global.Data.GameScene is not { Leader: { CurrTrans: { } leader } hero } scene)
        {
            Transform.LocalScale = Vector3.Zero;
            return;
        }
        var way = GoalOn(scene) is { } goal ? new Vector3(goal.X - leader.Position.X, 0, goal.Y - leader.Position.Z) : Vector3.Zero;
        var isShown = way.LengthSquared() > 1;
        Transform.LocalScale = isShown ? Vector3.One : Vector3.Zero;
        if (!isShown)
            return;
        way = Vector3.Normalize(way);
        // Where he would stand before it, it lies above his name: he is looked at from as high as from afar.
        var ahead = Nameplates.HeightOf(hero) + (Nameplates.Instance?.Find(hero)?.lookAtCamera?.Top ?? 0) / WordsAMetre;
        ahead *= Global.MainCamera.OrNull() is { } eye ? Math.Max(0, Vector3.Dot(way, Vector3.Cross(eye.Transform.Right, Vector3.UnitY))) : 0;
        var end = Ground(ahead + End);
        var tip = Ground(ahead + Tip);
        Transform.Rotation = Angles.Look(tip - end);
        Transform.Position = end - Transform.Forward * End + Vector3.UnitY * AboveGround;

        Vector3 Ground(float far) => EngineUtils.GetGroundPosition2(leader.Position.X + way.X * far, leader.Position.Z + way.Z * far, leader.Position.Y);
    }

    /// <summary>In whole metres; null when nothing on this map is to be reached.</summary>
    private static Vector2? GoalOn(GScene scene)
    {
        // Before a great foe it would seem to say where one is safe.
        if (Global.IsAutoFighting() || scene.AttackingSprite != null || IsBeset(scene.Leader!) || scene.Telegraphs.HasAny || UIManager.Instance.UIIsOpen(UIDefine.SkipPart))
            return null;
        var map = scene.MapCode;
        if (Global.Data.AutoTravel is var journey && (journey.Walked ?? journey.Legs?.ElementAtOrDefault(journey.Next)) is { } leg && leg.MapID == map)
        {
            // From so near he sees it himself, and the arrow would lie on the face of whoever waits there.
            if (Global.InCircle(leg.ToPos, scene.Leader!.Coordinate, TaskData.DefaultFindRadius))
                return null;
            var next = NextCorner(scene.Leader) ?? leg.ToPos;
            return new Vector2(next.X / 100, next.Y / 100);
        }
        var task = Super.GData.LeadInfo;
        return task.MapCode == map ? new Vector2(task.TaskTargetPos.X, task.TaskTargetPos.Z) : null;
    }

    /// <summary>Others still strike at him where he stands: when one foe has fallen, the arrow would flash up until he turns to the next. Who runs away sees where to.</summary>
    private static bool IsBeset(GSprite hero)
    {
        if (hero.Action is not (GActions.Walk or GActions.Run))
            foreach (var foe in ObjectsManager.SpriteList.Values)
                if (foe is { SpriteType: GSpriteTypes.Monster, VLife: > 0 } && foe.Opponent == hero) return true;
        return false;
    }

    /// <summary>Where he runs to now: around a wall or a lake, and not through it.</summary>
    private static Point? NextCorner(GSprite hero)
    {
        if (StoryBoard.FindStoryBoard(hero.RoleID) is { IsOver: false } way)
            for (var i = way.GetCurPathIndex(); i < way.Path.Count; i++)
                if (GScene.CenterOf(new Point(way.Path[i].x, way.Path[i].y)) is var corner && !Global.InCircle(corner, hero.Coordinate, AtCorner)) return corner;
        return null;
    }
}
