using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Arrow on the ground ahead of the leader that shows the way to the end of his route or to his quest. It is hidden near the
/// destination, in fights and during cutscenes. Trees and objects do not cover it, but sprites do.</summary>
public sealed class SpriteLeadDeco : Behaviour
{
    private const float HeightAboveGround = 0.2f;

    /// <summary>Where the arrow's tail and tip are, in m ahead of the origin of its object.</summary>
    private const float TailDistance = 0.85f, TipDistance = 1.7f;

    /// <summary>In cm: the leader is about to turn at a corner this close, so the arrow points to the next one.</summary>
    private const int CornerRange = 200;

    /// <summary>Height of a nameplate that hides one metre of the ground behind it.</summary>
    private const float NameplateUnitsPerMetre = 70;

    /// <summary>The arrow is drawn after the ground, which is the last part of the map, and before all sprites.</summary>
    private const int ArrowSortingOrder = 2;

    protected override void OnStarted()
    {
        foreach (var part in Host.GetComponentsInChildren<Renderer>())
        {
            part.SortingOrder = ArrowSortingOrder;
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
        var direction = FindDestination(scene) is { } goal
            ? new Vector3(goal.X - leader.Position.X, 0, goal.Y - leader.Position.Z) : Vector3.Zero;
        var isShown = direction.LengthSquared() > 1;
        Transform.LocalScale = isShown ? Vector3.One : Vector3.Zero;
        if (!isShown)
            return;
        direction = Vector3.Normalize(direction);
        // Where the leader would cover the arrow, it is moved up the screen until it is above his nameplate.
        var ahead = Nameplates.GetHeight(hero) + (Nameplates.Instance?.Find(hero)?.lookAtCamera?.Top ?? 0) / NameplateUnitsPerMetre;
        ahead *= Global.MainCamera.OrNull() is { } camera
            ? Math.Max(0, Vector3.Dot(direction, Vector3.Cross(camera.Transform.Right, Vector3.UnitY))) : 0;
        var end = Ground(ahead + TailDistance);
        var tip = Ground(ahead + TipDistance);
        Transform.Rotation = Angles.LookAlong(tip - end);
        Transform.Position = end - Transform.Forward * TailDistance + Vector3.UnitY * HeightAboveGround;

        Vector3 Ground(float distance) =>
            EngineUtils.GetGroundPosition2(leader.Position.X + direction.X * distance, leader.Position.Z + direction.Z * distance,
                leader.Position.Y);
    }

    /// <summary>Returns the place to which the arrow points, in whole m; null to hide the arrow.</summary>
    private static Vector2? FindDestination(GScene scene)
    {
        // The arrow is hidden in fights, because next to a boss it would seem to show a safe place.
        if (Global.IsAutoFighting() || scene.AttackingSprite != null || IsUnderAttack(scene.Leader!) || scene.Telegraphs.HasAny
            || UIManager.Instance.UIIsOpen(UIDefine.SkipPart))
            return null;
        var map = scene.MapCode;
        if (Global.Data.AutoTravel is var travel && (travel.CurrentLeg ?? travel.Legs?.ElementAtOrDefault(travel.NextLegIndex)) is { } leg
            && leg.MapID == map)
        {
            // The player already sees the destination, and the arrow would cover the NPC there.
            if (Global.InCircle(leg.ToPos, scene.Leader!.Coordinate, TaskData.DefaultFindRadius))
                return null;
            var next = NextCorner(scene.Leader) ?? leg.ToPos;
            return new Vector2(next.X / 100, next.Y / 100);
        }
        var task = Super.GData.LeadInfo;
        return task.MapCode == map ? new Vector2(task.TaskTargetPos.X, task.TaskTargetPos.Z) : null;
    }

    /// <summary>Whether monsters attack the leader where he stands. Without this check the arrow would flash up between two enemies. A
    /// leader who runs away needs the arrow.</summary>
    private static bool IsUnderAttack(GSprite hero)
    {
        if (hero.Action is not (GActions.Walk or GActions.Run))
            foreach (var enemy in ObjectsManager.SpriteList.Values)
                if (enemy is { SpriteType: GSpriteTypes.Monster, VLife: > 0 } && enemy.Opponent == hero) return true;
        return false;
    }

    /// <summary>Returns the next corner of the leader's path, so that the arrow points around obstacles; null if he does not
    /// walk.</summary>
    private static Point? NextCorner(GSprite hero)
    {
        if (StoryBoard.FindStoryBoard(hero.RoleID) is { IsOver: false } movement)
            for (var i = movement.GetCurPathIndex(); i < movement.Path.Count; i++)
                if (GScene.CenterOf(new Point(movement.Path[i].x, movement.Path[i].y)) is var corner
                    && !Global.InCircle(corner, hero.Coordinate, CornerRange))
                    return corner;
        return null;
    }
}
