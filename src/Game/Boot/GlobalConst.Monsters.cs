namespace Dawnmere.Game;

// Data about monsters from the scripts.
public static partial class GlobalConst
{
    /// <summary>Maximum life of one kind of monster; 0 for the value of the server.</summary>
    public static long EMoLingZhuMaxLife;

    public static int EMoLingZhuMonsterId;

    /// <summary>Whether the player has asked for the position of a monster.</summary>
    public static bool RequestMonsterPos;
}
