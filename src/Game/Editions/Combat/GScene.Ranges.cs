using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public static Quaternion CalcRotation(GSprite sprite, Point p) => Global.FromToRotation(sprite.Coordinate, p, sprite.Rotation);
}
