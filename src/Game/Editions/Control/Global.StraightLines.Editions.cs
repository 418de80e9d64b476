namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Returns the centre of the cell that contains the point.</summary>
    public static Point ConvertPointToGirdXY(Point p) => new(Grid2CentiMeter(CentiMeter2Grid(p.X)), Grid2CentiMeter(CentiMeter2Grid(p.Y)));

    /// <summary>Returns how to move there: -1 not at all, 1 walking, 2 running.</summary>
    public static int GetMovingAction(Point standPos, Point toPos)
    {
        if (CompareTowPointByGridXY(standPos, toPos))
            return -1;
        if (Data.MoveMode == 0)
            return 1;
        var limit = GetDirectionByTan(toPos.X, toPos.Y, standPos.X, standPos.Y) switch { 0 or 4 => 80, 2 or 6 => 160, _ => 70 };
        return GetTwoPointDistance(standPos, toPos) <= limit ? 1 : 2;
    }
}
