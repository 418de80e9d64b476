namespace ZaVidaRideva.GameEngine.Logic;

// Blows outside the usual cast.
public static partial class Global
{
    /// <summary>Tells the realm of a blow at a point, and times its hits here.</summary>
    [Pending]
    public static void DoInjure(GSprite attacker, GSprite? enemy, Point targetPos, int magicCode)
    {
    }
}
