namespace Dawnmere.Game;

// What the scripts tell of monsters.
public static partial class GlobalConst
{
    /// <summary>The life of one kind of monster, 0 for what the server says.</summary>
    public static long EMoLingZhuMaxLife;

    public static int EMoLingZhuMonsterId;

    /// <summary>The player has asked where a monster is.</summary>
    public static bool RequestMonsterPos;
}
