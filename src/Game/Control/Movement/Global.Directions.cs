using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Directions and angles. There are eight directions, 0 to the north and on clockwise; angles count clockwise from north too.
public static partial class Global
{
    private static int _groundMask;

    /// <summary>The one of eight directions in which the stick is held, -1 at rest. Up on the screen is north-east on the map.</summary>
    public static int GetInputDirection(UIJoystick? joystick, out Vector2 joyPosition)
    {
        joyPosition = joystick.OrNull()?.position ?? Vector2.Zero;
        return joyPosition == Vector2.Zero ? -1 : ((int)Math.Floor((AngleOf(joyPosition) + 22.5) / 45) + 1 + 8) % 8;
    }

    /// <summary>The same in steps of ten degrees.</summary>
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

    /// <summary>The direction one has to go from a place to a target; 0 when one is there.</summary>
    public static double GetDirectionByAspect(int targetX, int targetY, int currentX, int currentY) =>
        Math.Max(ScanUtils.CalcDircetion(currentX, currentY, targetX, targetY), 0);

    public static double GetDirectionByTan(double targetX, double targetY, double currentX, double currentY) =>
        GetDirectionByAspect((int)targetX, (int)targetY, (int)currentX, (int)currentY);

    public static double GetAngle(double y, double x) => Math.Atan2(y, x) * 180 / Math.PI;

    /// <summary>The sector of so many degrees around a direction.</summary>
    public static void GetAngleRangeByDirection(int direction, double angleLimit, out double loAngle, out double hiAngle)
    {
        if (angleLimit is <= 0 or >= 360)
        {
            loAngle = 0;
            hiAngle = 360;
            return;
        }
        loAngle = direction * 45 - angleLimit / 2;
        hiAngle = direction * 45 + angleLimit / 2;
        if (loAngle < 0) loAngle += 360;
        if (hiAngle >= 360) hiAngle -= 360;
    }

    /// <summary>The angle of the way from one place to another.</summary>
    public static double GetCircleAngle(Point p0, Point p1)
    {
        var angle = GetAngle(p1.X - p0.X, p1.Y - p0.Y);
        return angle < 0 ? angle + 360 : angle;
    }

    public static bool InAngleRange(double angle, double loAngle, double hiAngle) => loAngle < hiAngle
        ? angle >= loAngle && angle <= hiAngle
        : (angle < 360 && angle >= loAngle) || (angle >= 0 && angle <= hiAngle);

    public static bool InCircleByAngle(Point target, Point center, double radius, double loAngle, double hiAngle) =>
        InAngleRange(GetCircleAngle(center, target), loAngle, hiAngle) && InCircle(target, center, radius);

    /// <summary>Whole degrees, 0 to 359.</summary>
    public static int GetYAngle(Quaternion rotation) => (int)MathF.Round(Angles.ToEuler(rotation).Y, 3) % 360;

    public static Quaternion GetRotaionByAngle(int angle) => Angles.FromEuler(0, angle > 180 ? angle - 360 : angle, 0);

    /// <summary>Looks from one place to another; keeps the given turn when they are the same.</summary>
    public static Quaternion FromToRotation(Point from, Point to, Quaternion origin) =>
        from == to ? origin : Angles.Look(new Vector3(to.X - from.X, 0, to.Y - from.Y));

    /// <summary>The point to stand on at (x, z), in metres; zero when there is none.</summary>
    public static Vector3 GetGroundPos(float x, float z, float y)
    {
        if (_groundMask == 0) _groundMask = Layers.Mask("Terrain", "Non-Barrier");
        var ground = EngineUtils.GetGroundPosition3(x, z, y, _groundMask);
        return ground == Vector3.Zero ? ground : ground with { Y = ground.Y + 0.05f };
    }

    /// <summary>0 for up, to the right above 0, in thousandths as exact as the stick.</summary>
    private static double AngleOf(Vector2 stick) => GetAngle((int)(stick.X * 1000), (int)(stick.Y * 1000));
}
