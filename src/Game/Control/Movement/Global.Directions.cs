using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Directions and angles. The eight directions are numbered clockwise, with 0 in the north. Angles are clockwise degrees from north.
public static partial class Global
{
    private static int _groundMask;

    /// <summary>Returns the direction of the joystick on the map, or -1 at rest. Up on the screen is north-east on the map.</summary>
    public static int GetInputDirection(UIJoystick? joystick, out Vector2 joyPosition)
    {
        joyPosition = joystick.OrNull()?.position ?? Vector2.Zero;
        return joyPosition == Vector2.Zero ? -1 : ((int)Math.Floor((AngleOf(joyPosition) + 22.5) / 45) + 1 + 8) % 8;
    }

    /// <summary>Returns the direction of the joystick on the screen in clockwise steps of 10 degrees, or -1 at rest. Up is 1.</summary>
    public static int GetInput36Direction(UIJoystick? joystick, out Vector2 joyPosition)
    {
        joyPosition = joystick.OrNull()?.position ?? Vector2.Zero;
        if (joyPosition == Vector2.Zero)
            return -1;
        var angle = AngleOf(joyPosition);
        var step = (int)(Math.Abs(angle) / 10);
        return ((angle > 0 ? step : 36 - step) + 1) % 36;
    }

    public static Quaternion GetQuaternionByDir(int dir) => (uint)dir < 8 ? GetRotaionByAngle(dir * 45) : Quaternion.Identity;

    /// <summary>Returns the direction from a place to a target; 0 if both are the same.</summary>
    public static double GetDirectionByAspect(int targetX, int targetY, int currentX, int currentY) =>
        Math.Max(ScanUtils.CalcDircetion(currentX, currentY, targetX, targetY), 0);

    public static double GetDirectionByTan(double targetX, double targetY, double currentX, double currentY) =>
        GetDirectionByAspect((int)targetX, (int)targetY, (int)currentX, (int)currentY);

    public static double GetAngle(double y, double x) => Math.Atan2(y, x) * 180 / Math.PI;

    /// <summary>Returns the angle from one place to another.</summary>
    public static double GetCircleAngle(Point p0, Point p1)
    {
        var angle = GetAngle(p1.X - p0.X, p1.Y - p0.Y);
        return angle < 0 ? angle + 360 : angle;
    }

    /// <summary>Returns the rotation in whole degrees, 0 to 359.</summary>
    public static int GetYAngle(Quaternion rotation) => (int)MathF.Round(Angles.ToEuler(rotation).Y, 3) % 360;

    public static Quaternion GetRotaionByAngle(int angle) => Angles.FromEuler(0, angle > 180 ? angle - 360 : angle, 0);

    /// <summary>Returns the rotation that looks from one place to another, or <paramref name="origin"/> if both are the same.</summary>
    public static Quaternion FromToRotation(Point from, Point to, Quaternion origin) =>
        from == to ? origin : Angles.LookAlong(new Vector3(to.X - from.X, 0, to.Y - from.Y));

    /// <summary>Returns the point to stand on at (x, z), in m; zero if there is no ground.</summary>
    public static Vector3 GetGroundPos(float x, float z, float y)
    {
        if (_groundMask == 0) _groundMask = Layers.Mask("Terrain", "Non-Barrier");
        var ground = EngineUtils.GetGroundPosition3(x, z, y, _groundMask);
        return ground == Vector3.Zero ? ground : ground with { Y = ground.Y + 0.05f };
    }

    /// <summary>Returns the angle of the joystick in degrees: 0 is up, positive is to the right.</summary>
    private static double AngleOf(Vector2 stick) => GetAngle((int)(stick.X * 1000), (int)(stick.Y * 1000));
}
