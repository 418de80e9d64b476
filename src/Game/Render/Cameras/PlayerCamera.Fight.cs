using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>During a fight it moves sideways, up or down, and back, so that the character and his opponent are both visible between the HUD
/// elements.</remarks>
public sealed partial class PlayerCamera
{
    /// <summary>In interface units: sizes of the HUD elements at the edges of the screen, which must not cover the fight.</summary>
    private const float SkillBarHeight = 164;
    private const float TopMargin = 84;
    private const float SideMargin = 24;
    private const float ChatWidth = 344;
    private const float ChatHeight = 160;
    private const float MapWidth = 250;
    private const float MapHeight = 430;
    private const float GainLinesHeight = 255;
    private const float UnitFrameWidth = 330;
    private const float UnitFrameHeight = 136;
    private const float TeamMemberHeight = 34;

    /// <summary>In metres: radius around the character that stays visible.</summary>
    internal const float HeroRadius = 1;
    /// <summary>In metres: the visible radius while it includes the ground in front of the character, which the player clicks to
    /// evade.</summary>
    internal const float HeroRadiusWithClickArea = 2;

    /// <summary>In metres: how much farther the camera may move back for each metre that the opponent stands below the character, for
    /// example in front of a quay. Such an opponent is lower on the screen.</summary>
    private const float DistancePerDrop = 2.2f;
    /// <summary>In metres: larger height differences do not increase the distance further.</summary>
    private const float MaxDrop = 4;

    private const float OffsetSpeed = 3;

    /// <summary>Offset of the camera from its normal position: to the right, up and forward.</summary>
    private Vector3 _offset;

    /// <summary>Returns the bounding sphere of the enemy that has to stay visible, or an empty one. This is the current opponent; else the
    /// selected enemy, if it was the latest attacker or is the quest target. Enemies that the player has left behind do not
    /// count.</summary>
    private static (Vector3 Middle, float Radius) FindFramedEnemy()
    {
        if (Global.Data.GameScene is not { Targets: { } targets } scene)
            return default;
        var showsSelected = targets.Selected == targets.LastAttacker || targets.Selected == targets.QuestTarget;
        var candidate = targets.Opponent ?? (showsSelected ? targets.Selected : null);
        if (candidate is not { VLife: > 0 } enemy || !scene.IsEnemy(enemy) || targets.IsBeyondLeash(enemy))
            return default;
        return GetBodySphere(enemy);
    }

    /// <summary>Returns the nearest position where an element does not overlap the HUD.</summary>
    /// <param name="point">Centre of the element's lower edge, in units from the centre of the screen.</param>
    internal static Vector2 AvoidHud(Vector2 point, Vector2 size)
    {
        var (width, height) = GetHudSize();
        var side = (width - size.X) / 2 - SideMargin;
        var x = Math.Clamp(point.X, -side, side);
        var high = height / 2 - size.Y;
        var blocked = SkillBarHeight;
        if (x - size.X / 2 < ChatWidth - width / 2) blocked = ChatHeight;
        else if (x + size.X / 2 > width / 2 - MapWidth) blocked = GainLinesHeight;
        var y = Math.Clamp(point.Y, blocked - height / 2, high - TopMargin);
        var friends = Math.Max(0, (Global.Data.CurrentTeamData?.TeamRoles?.Count ?? 0) - 1);
        var (wide, tall) = x > 0 ? (MapWidth, MapHeight) : (UnitFrameWidth, UnitFrameHeight + TeamMemberHeight * friends);
        var overlapX = Math.Abs(x) + size.X / 2 + wide - width / 2;
        var overlapY = y + tall - high;
        if (overlapX <= 0 || overlapY <= 0)
            return new Vector2(x, y);
        return overlapX < overlapY ? new(x - MathF.CopySign(overlapX, x), y) : new(x, y - overlapY);
    }

    /// <summary>Returns the size of the screen in interface units.</summary>
    private static (float Width, float Height) GetHudSize()
    {
        var unit = Global.UICamera.OrNull()?.GetComponent<MyAnchorCamera>()?.resolutionScale ?? 1;
        return (Screen.WindowWidth / unit, Screen.WindowHeight / unit);
    }

    /// <summary>Returns the smallest offset that shows both the character and the opponent. The camera moves back only if they do not fit
    /// otherwise.</summary>
    internal Vector3 ComputeOffset((Vector3 Middle, float Radius) opponent, float playerRadius = HeroRadius)
    {
        var delta = Vector3.Transform(opponent.Middle - GetLeaderPos(), Quaternion.Inverse(_followRotation));
        var room = opponent.Radius;
        if (room <= 0)
            return Vector3.Zero;
        var (width, height) = GetHudSize();
        // Size of an interface unit in metres, at a distance of one metre.
        var slope = MathF.Tan(fov * MathF.PI / 360) * 2 / height;
        var across = delta.X / (Distance + delta.Z) / slope;
        // The minimap and quests on the right reach down to the character's height.
        var sides = Between(SideMargin - width / 2, width / 2 - MapWidth);
        // The character is near the centre, so the HUD elements in the corners do not matter for him.
        var playerRange = Between(SkillBarHeight - height / 2, height / 2 - TopMargin);
        var opponentRange = Between((across < ChatWidth - width / 2 ? ChatHeight : SkillBarHeight) - height / 2, height / 2 - TopMargin);
        var drop = Math.Clamp(GetLeaderPos().Y - opponent.Middle.Y, 0, MaxDrop);
        var distance = Math.Clamp(Math.Max(ComputeFitDistance(delta.X, sides, sides),
            ComputeFitDistance(delta.Y, playerRange, opponentRange)), Distance,
            Math.Max(Distance, maxZoomDist + DistancePerDrop * drop));
        return new Vector3(ComputeShift(delta.X, sides, sides), ComputeShift(delta.Y, playerRange, opponentRange), Distance - distance);

        (float Low, float High) Between(float low, float high) => (low * slope, high * slope);

        // Returns the distance from which both fit between the edges.
        float ComputeFitDistance(float position, (float Low, float High) playerRange, (float Low, float High) opponentRange) =>
            Math.Max((playerRadius + room + position - opponentRange.High * delta.Z) / (opponentRange.High - playerRange.Low),
                (playerRadius + room - position + opponentRange.Low * delta.Z) / (playerRange.High - opponentRange.Low));

        float ComputeShift(float position, (float Low, float High) playerRange, (float Low, float High) opponentRange)
        {
            var there = distance + delta.Z;
            var step = Math.Min(Math.Max(0, position + room - opponentRange.High * there), position - room - opponentRange.Low * there);
            // If both cannot be visible, the character comes first.
            return Math.Max(playerRadius - playerRange.High * distance, Math.Min(step, -playerRadius - playerRange.Low * distance));
        }
    }
}
