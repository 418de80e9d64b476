using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>In a fight it steps aside and back, so that hero and foe both stand where no bar of the interface covers them.</remarks>
public sealed partial class PlayerCamera
{
    /// <summary>Units of the interface: the skills with the sign of the automatic fight above them and what else lies along the edges, then the chat, the
    /// small map with the quests, what was gained, and the hero's plate with what works on him and a line for each friend in their corners.</summary>
    private const float Below = 164, Above = 84, Beside = 24, ChatWidth = 344, ChatHeight = 160, MapWidth = 250,
        MapHeight = 430, GainHeight = 255, PlateWidth = 330, PlateHeight = 136, FriendHeight = 34;

    /// <summary>In metres: so much room the hero takes himself, and with the ground ahead of him that the player clicks when he steps aside.</summary>
    internal const float OwnRoom = 1, RoomToClick = 2;

    /// <summary>In metres: whoever is shot at from a quay stands lower on the picture too, and for each of so many it goes farther back than the wheel leads.</summary>
    private const float BackForDrop = 2.2f, Deepest = 4;

    private const float StepPace = 3;

    /// <summary>How far it has stepped to the right, up and forward, as it looks.</summary>
    private Vector3 _step;

    /// <summary>Who is only chosen, and does nothing to him, may stand anywhere: the hero stays in the middle. A beginner is shown whom he is to strike.
    /// Who has been left, too: then the hero sees where he runs.</summary>
    private static (Vector3 Middle, float Radius) Foe() => Global.Data.GameScene is { Targets: { } targets } scene
        && (targets.Opponent ?? (targets.Selected == targets.LastAttacker || targets.Selected == targets.QuestTarget ? targets.Selected : null)) is { VLife: > 0 } foe
            && scene.IsEnemy(foe) && !targets.IsBeyondLeash(foe) ? Around(foe) : default;

    /// <summary>The place nearest to one where a sign of this size stands clear of the interface. It hangs above its place, in units from the middle.</summary>
    internal static Vector2 Clear(Vector2 at, Vector2 size)
    {
        var (width, height) = Picture();
        var side = (width - size.X) / 2 - Beside;
        var x = Math.Clamp(at.X, -side, side);
        var high = height / 2 - size.Y;
        var low = (x - size.X / 2 < ChatWidth - width / 2 ? ChatHeight : x + size.X / 2 > width / 2 - MapWidth ? GainHeight : Below) - height / 2;
        var y = Math.Clamp(at.Y, low, high - Above);
        var friends = Math.Max(0, (Global.Data.CurrentTeamData?.TeamRoles?.Count ?? 0) - 1);
        var (wide, tall) = x > 0 ? (MapWidth, MapHeight) : (PlateWidth, PlateHeight + FriendHeight * friends);
        var beyond = Math.Abs(x) + size.X / 2 + wide - width / 2;
        var above = y + tall - high;
        return beyond <= 0 || above <= 0 ? new(x, y) : beyond < above ? new(x - MathF.CopySign(beyond, x), y) : new(x, y - above);
    }

    /// <summary>How wide and high it is, in units.</summary>
    private static (float Width, float Height) Picture()
    {
        var unit = Global.UICamera.OrNull()?.GetComponent<MyAnchorCamera>()?.resolutionScale ?? 1;
        return (Screen.WindowWidth / unit, Screen.WindowHeight / unit);
    }

    /// <summary>As small a step as will do; back only where both do not fit otherwise.</summary>
    internal Vector3 StepToShow((Vector3 Middle, float Radius) foe, float ownRoom = OwnRoom)
    {
        var way = Vector3.Transform(foe.Middle - GetLeaderPos(), Quaternion.Inverse(_followRotation));
        var room = foe.Radius;
        if (room <= 0)
            return Vector3.Zero;
        var (width, height) = Picture();
        // Metres to one side for each metre ahead, at a unit's distance from the middle of the picture.
        var slope = MathF.Tan(fov * MathF.PI / 360) * 2 / height;
        var across = way.X / (Distance + way.Z) / slope;
        // Small map and quests hang there down to where the hero stands.
        var sides = Between(Beside - width / 2, width / 2 - MapWidth);
        // The hero is never in a corner.
        var own = Between(Below - height / 2, height / 2 - Above);
        var his = Between((across < ChatWidth - width / 2 ? ChatHeight : Below) - height / 2, height / 2 - Above);
        var drop = Math.Clamp(GetLeaderPos().Y - foe.Middle.Y, 0, Deepest);
        var far = Math.Clamp(Math.Max(Room(way.X, sides, sides), Room(way.Y, own, his)), Distance, Math.Max(Distance, maxZoomDist + BackForDrop * drop));
        return new Vector3(Aside(way.X, sides, sides), Aside(way.Y, own, his), Distance - far);

        (float Low, float High) Between(float low, float high) => (low * slope, high * slope);

        // From how far away both fit between their edges.
        float Room(float at, (float Low, float High) own, (float Low, float High) his) =>
            Math.Max((ownRoom + room + at - his.High * way.Z) / (his.High - own.Low), (ownRoom + room - at + his.Low * way.Z) / (own.High - his.Low));

        float Aside(float at, (float Low, float High) own, (float Low, float High) his)
        {
            var there = far + way.Z;
            var step = Math.Min(Math.Max(0, at + room - his.High * there), at - room - his.Low * there);
            // The hero himself comes first.
            return Math.Max(ownRoom - own.High * far, Math.Min(step, -ownRoom - own.Low * far));
        }
    }
}
