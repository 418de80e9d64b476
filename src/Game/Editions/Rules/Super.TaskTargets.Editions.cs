namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    /// <summary>Replaces a target inside a dungeon by the NPC who ends the quest.</summary>
    public static bool ProcessFuBenNPCOrMonster(TaskVO row, int mapCode, out bool inFuBen, ref int toMapCode, ref int npcType,
        ref int npcID)
    {
        inFuBen = IsInDungeon(mapCode);
        if (inFuBen)
            GetTaskDestNPCID(row, out toMapCode, out npcType, out npcID);
        return true;
    }
}
