using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>In a fight it steps aside and back, so that hero and foe both stand where no bar of the interface covers them.</remarks>
public sealed partial class PlayerCamera
{
    /// <summary>Units of the interface: the skills with the sign of the automatic fight above them and what else lies along the edges, then the chat, the
    /// small map with the quests, what was gained, and the hero's plate with what works on him and a line for each friend in their corners.</summary>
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

    /// <summary>In metres: so much room the hero takes himself, and with the ground ahead of him that the player clicks when he steps aside.</summary>
    internal const float HeroRadius = 1;
    internal const float HeroRadiusWithClickArea = 2;

    /// <summary>In metres: whoever is shot at from a quay stands lower on the picture too, and for each of so many it goes farther back than the wheel leads.</summary>
    private const float DistancePerDrop = 2.2f;
    private const float MaxDrop = 4;

    private const float OffsetSpeed = 3;

    /// <summary>How far it has stepped to the right, up and forward, as it looks.</summary>
    private Vector3 _offset;

    /// <summary>Who is only chosen, and does nothing to him, may stand anywhere: the hero stays in the middle. A beginner is shown whom he is to strike.
    /// Who has been left, too: then the hero sees where he runs.</summary>
    private static (Vector3 Middle, float Radius) FindFramedEnemy() => Global.Data.GameScene is { Targets: { } targets } scene
        && (targets.Opponent ?? (targets.Selected == targets.LastAttacker || targets.Selected == targets.QuestTarget ? targets.Selected
        : null)) is { VLife: > 0 } foe
            && scene.IsEnemy(foe) && !targets.IsBeyondLeash(foe) ? GetBodySphere(foe) : default;

    /// <summary>The place nearest to one where a sign of this size stands clear of the interface. It hangs above its place, in units from the middle.</summary>
    internal static Vector2 AvoidHud(Vector2 at, Vector2 size)
    {
        var (width, height) = GetHudSize();
        var side = (width - size.X) / 2 - SideMargin;
        var x = Math.Clamp(at.X, -side, side);
        var high = height / 2 - size.Y;
        var low = (x - size.X / 2 < ChatWidth - width / 2 ? ChatHeight : x + size.X / 2 > width / 2 - MapWidth
            ? GainLinesHeight : SkillBarHeight) - height / 2;
        var y = Math.Clamp(at.Y, low, high - TopMargin);
        var friends = Math.Max(0, (Global.Data.CurrentTeamData?.TeamRoles?.Count ?? 0) - 1);
        var (wide, tall) = x > 0 ? (MapWidth, MapHeight) : (UnitFrameWidth, UnitFrameHeight + TeamMemberHeight * friends);
        var beyond = Math.Abs(x) + size.X / 2 + wide - width / 2;
        var above = y + tall - high;
        return beyond <= 0 || above <= 0 ? new(x, y) : beyond < above ? new(x - MathF.CopySign(beyond, x), y) : new(x, y - above);
    }

    /// <summary>How wide and high it is, in units.</summary>
    private static (float Width, float Height) GetHudSize()
    {
        var unit = Global.UICamera.OrNull()?.GetComponent<MyAnchorCamera>()?.resolutionScale ?? 1;
        return (Screen.WindowWidth / unit, Screen.WindowHeight / unit);
    }

    /// <summary>As small a step as will do; back only where both do not fit otherwise.</summary>
    internal Vector3 ComputeOffset((Vector3 Middle, float Radius) foe, float ownRoom = HeroRadius)
    {
        var way = Vector3.Transform(foe.Middle - GetLeaderPos(), Quaternion.Inverse(_followRotation));
        var room = foe.Radius;
        if (room <= 0)
            return Vector3.Zero;
        var (width, height) = GetHudSize();
        // Metres to one side for each metre ahead, at a unit's distance from the middle of the picture.
        var slope = MathF.Tan(fov * MathF.PI / 360) * 2 / height;
        var across = way.X / (Distance + way.Z) / slope;
        // Small map and quests hang there down to where the hero stands.
        var sides = Between(SideMargin - width / 2, width / 2 - MapWidth);
        // The hero is never in a corner.
        var own = Between(SkillBarHeight - height / 2, height / 2 - TopMargin);
        var his = Between((across < ChatWidth - width / 2 ? ChatHeight : SkillBarHeight) - height / 2, height / 2 - TopMargin);
        var drop = Math.Clamp(GetLeaderPos().Y - foe.Middle.Y, 0, MaxDrop);
        var far = Math.Clamp(Math.Max(FocusMargin(way.X, sides, sides), FocusMargin(way.Y, own, his)), Distance,
            Math.Max(Distance, maxZoomDist + DistancePerDrop * drop));
        return new Vector3(Aside(way.X, sides, sides), Aside(way.Y, own, his), Distance - far);

        (float Low, float High) Between(float low, float high) => (low * slope, high * slope);

        // From how far away both fit between their edges.
        float FocusMargin(float at, (float Low, float High) own, (float Low, float High) his) =>
            Math.Max((ownRoom + room + at - his.High * way.Z) / (his.High - own.Low),
                (ownRoom + room - at + his.Low * way.Z) / (own.High - his.Low));

        float Aside(float at, (float Low, float High) own, (float Low, float High) his)
        {
            var there = far + way.Z;
            var step = Math.Min(Math.Max(0, at + room - his.High * there), at - room - his.Low * there);
            // The hero himself comes first.
            return Math.Max(ownRoom - own.High * far, Math.Min(step, -ownRoom - own.Low * far));
        }
    }
}
