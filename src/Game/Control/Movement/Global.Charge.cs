using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Where charges and leaps back end.
public static partial class Global
{
    private const int StraightStep = 100, DiagonalStep = 141;

    /// <summary>Returns where a charge or a leap back over this distance in cm ends: before the first obstacle.</summary>
    public static Point GetPositionByLen(GSprite leader, int Len, int magicCode)
    {
        var ahead = GetDirectionByRotation(Angles.ToEuler(leader.Rotation).Y);
        var isCharge = UIGlobal.WeiYiSkill(magicCode);
        var direction = isCharge ? ahead : UIGlobal.BackWeiYiSkill(magicCode) ? OppositeDirection(ahead) : 0;
        var end = leader.Coordinate;
        for (var left = Len / (direction % 2 == 1 ? DiagonalStep : StraightStep); left > 0; left--)
        {
            SaverinUtils.WalkNextPosReal(end.X, end.Y, direction, out var x, out var y);
            if (x < 0 || y < 0 || OnObstructionByGrid(new Point(x / 100, y / 100), CurrentMapData))
                return end;
            end = new Point(x, y);
        }
        if (isCharge && end != leader.Coordinate) leader.Rotation = Angles.LookAlong(new Vector3(end.X - leader.cx, 0, end.Y - leader.cy));
        return end;
    }

    /// <summary>Returns the nearest of the eight directions. Halfway between two directions it is the even one.</summary>
    public static int GetDirectionByRotation(float angleY) => angleY switch
    {
        <= 22.5f or >= 337.5f => 0,
        < 67.5f => 1,
        <= 112.5f => 2,
        < 157.5f => 3,
        <= 202.5f => 4,
        < 247.5f => 5,
        <= 292.5f => 6,
        _ => 7,
    };

    public static int OppositeDirection(int direction) => (uint)direction < 8 ? (direction + 4) % 8 : 0;
}
