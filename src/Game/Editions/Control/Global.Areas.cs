namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int GetMonsterAreaByID(int mapCode, int monsterID) =>
        GetMapEntries(mapCode, "Monsters.xml", "Monsters").Find(monster => GetCode(monster) == monsterID)?.GetAttributeInt("Area", -1) ?? 0;
}
