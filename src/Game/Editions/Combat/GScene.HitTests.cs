using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>How near is always hit.</summary>
    private const int SameCell = 99;

    /// <summary>Lets the blows land whose time has come.</summary>
    public void DoHit() => HitPrediction.Update();

    /// <summary>Whether somebody stands on one of the neighbouring cells around a direction.</summary>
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
}
