using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Where skills take the leader that move him.
public static partial class Global
{
    private const int Straight = 100, Diagonal = 141;

    /// <summary>Where a charge or a leap back of so many centimetres ends: before the first thing in its way.</summary>
    public static Point GetPositionByLen(GSprite leader, int Len, int magicCode)
    {
        var ahead = GetDirectionByRotation(Angles.ToEuler(leader.Rotation).Y);
        var isCharge = UIGlobal.WeiYiSkill(magicCode);
        var direction = isCharge ? ahead : UIGlobal.BackWeiYiSkill(magicCode) ? OppositeDirection(ahead) : 0;
        var end = leader.Coordinate;
        for (var left = Len / (direction % 2 == 1 ? Diagonal : Straight); left > 0; left--)
        {
            SaverinUtils.WalkNextPosReal(end.X, end.Y, direction, out var x, out var y);
            if (x < 0 || y < 0 || OnObstructionByGrid(new Point(x / 100, y / 100), CurrentMapData))
                return end;
            end = new Point(x, y);
        }
        if (isCharge && end != leader.Coordinate) leader.Rotation = Angles.Look(new Vector3(end.X - leader.cx, 0, end.Y - leader.cy));
        return end;
    }

    /// <summary>The even directions hold their borders.</summary>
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
