using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public static Quaternion CalcRotation(GSprite sprite, Point p) => Global.FromToRotation(sprite.Coordinate, p, sprite.Rotation);

    /// <summary>Returns the position a number of cells ahead.</summary>
    public static Point GetAttackPointByDir(Point p, int num, int dir) =>
        SaverinUtils.GetGridList(p, dir, num, true, null) is [.., var last] ? CenterOf(last) : p;
}
