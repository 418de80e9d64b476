namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Distance within which a target is always hit, in cm.</summary>
    private const int SameCell = 99;

    /// <summary>Shows the predicted hits that are due.</summary>
    public void DoHit() => HitPrediction.Update();

    /// <summary>Whether the target stands on the same cell, or on one of the neighbouring cells in a direction and beside it.</summary>
    /// <param name="range">Number of directions to check.</param>
    public static bool IsInGrid(int centerX, int centerY, int dir, int targetX, int targetY, int range)
    {
        var x = targetX - centerX;
        var y = targetY - centerY;
        if (Math.Abs(x) <= SameCell && Math.Abs(y) <= SameCell)
            return true;
        for (var i = 0; i < range; i++)
            if (Global.GetDirectionSubPoint((dir - range / 2 + i + 7 & 7)) == new Point(x / 100, y / 100)) return true;
        return false;
    }

    /// <summary>Returns the position a number of cells ahead.</summary>
    public static Point GetAttackPointByDir(Point p, int num, int dir) =>
        SaverinUtils.GetGridList(p, dir, num, true, null) is [.., var last] ? CenterOf(last) : p;
}
