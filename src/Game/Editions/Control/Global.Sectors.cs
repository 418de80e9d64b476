namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Computes the sector of <paramref name="angleLimit"/> degrees around a direction.</summary>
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

    public static bool InAngleRange(double angle, double loAngle, double hiAngle) => loAngle < hiAngle
        ? angle >= loAngle && angle <= hiAngle
        : (angle < 360 && angle >= loAngle) || (angle >= 0 && angle <= hiAngle);

    public static bool InCircleByAngle(Point target, Point center, double radius, double loAngle, double hiAngle) =>
        InAngleRange(GetCircleAngle(center, target), loAngle, hiAngle) && InCircle(target, center, radius);
}
