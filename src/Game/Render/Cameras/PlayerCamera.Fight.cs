using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>In a fight it steps aside and back, so that hero and foe both stand where no bar of the interface covers them.</remarks>
public sealed partial class PlayerCamera
{
    /// <summary>Units of the interface: the skills and what else lies along the edges, then the chat and the small map with the quests in their corners.</summary>
    private const float Below = 100, Above = 24, Beside = 24, ChatWidth = 344, ChatHeight = 160, MapWidth = 250, MapHeight = 300;

    /// <summary>In metres: from farther away nobody is shot at, and so much room the hero takes himself.</summary>
    private const float Reach = 13, OwnRoom = 1;

    private const float StepPace = 3;

    /// <summary>How far it has stepped to the right, up and forward, as it looks.</summary>
    private Vector3 _step;

    private static GSprite? FoeInSight() => Global.Data.GameScene is { Targets: { } targets } scene
        && (targets.Fought ?? targets.Chosen) is { VLife: > 0 } foe && scene.IsFoe(foe) ? foe : null;

    /// <summary>As small a step as will do; back only where both do not fit otherwise.</summary>
    private Vector3 StepToShow(GSprite? foe)
    {
        if (foe == null || Around(foe) is not (var middle, > 0 and var room))
            return Vector3.Zero;
        var way = Vector3.Transform(middle - GetLeaderPos(), Quaternion.Inverse(_followRotation));
        if (way.Length() > Reach)
            return Vector3.Zero;
        var unit = Global.UICamera.OrNull()?.GetComponent<MyAnchorCamera>()?.resolutionScale ?? 1;
        var (width, height) = (Screen.WindowWidth / unit, Screen.WindowHeight / unit);
        // Metres to one side for each metre ahead, at the picture's edge and for a unit.
        var edge = MathF.Tan(fov * MathF.PI / 360);
        var slope = edge * 2 / height;
        var across = way.X / (Distance + way.Z) / slope;
        var low = across < ChatWidth - width / 2 ? ChatHeight : Below;
        var high = across > width / 2 - MapWidth ? MapHeight : Above;
        var (side, lower, upper) = ((width / 2 - Beside) * slope, (low - height / 2) * slope, (height / 2 - high) * slope);
        var far = Math.Clamp(Math.Max(Room(way.X, -side, side), Room(way.Y, lower, upper)), Distance, Math.Max(Distance, maxZoomDist));
        return new Vector3(Aside(way.X, -side, side), Aside(way.Y, lower, upper), Distance - far);

        // From how far away both fit between two edges.
        float Room(float at, float from, float to) => (OwnRoom + room + Math.Max(at - to * way.Z, from * way.Z - at)) / (to - from);

        float Aside(float at, float from, float to)
        {
            var there = far + way.Z;
            var step = Math.Min(Math.Max(0, at + room - to * there), at - room - from * there);
            // The hero himself comes first.
            return Math.Max(OwnRoom - to * far, Math.Min(step, -OwnRoom - from * far));
        }
    }
}
