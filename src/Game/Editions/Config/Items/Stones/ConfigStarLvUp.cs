namespace Dawnmere.Game;

/// <summary>Upgrade levels of a group of star cores.</summary>
[Table("StarCore/StarLvUP", "Group", Key = "GroupID SuitID")]
public sealed class StarLvUpVo : XmlRow
{
    [Column("GroupID")] public int groupID;
    [Column("SuitID")] public int suitID;
    public Dictionary<int, int> lvl2ExpDict = []; // experience by level, counted from the previous level
    public int maxLevel;
    public long maxExp; // total experience of all levels

    protected override void Complete(XElement element)
    {
        foreach (var level in element.ElementsList("Item").Select(From<StarLevelVO>))
            if (lvl2ExpDict.TryAdd(level.ID, level.Exp))
                (maxLevel, maxExp) = (Math.Max(maxLevel, level.ID), maxExp + level.Exp);
    }
}

/// <summary>Requirement of one level. A nested element of its group.</summary>
[Table("StarCore/StarLvUP", "Item", Key = "")]
public sealed class StarLevelVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Exp;
}

/// <summary>Upgrade levels of star cores.</summary>
public static class ConfigStarLvUp
{
    private static readonly Table<StarLvUpVo> Groups = new();

    public static StarLvUpVo? GetStarLvUpVoByGroupIDAndSuitID(int groupId, int suitId) =>
        Groups.Rows.Find(group => group.groupID == groupId && group.suitID == suitId);

    /// <summary>Returns the level for an amount of experience and the next level, each with its total experience. They are equal at the
    /// highest level.</summary>
    public static void GetStarLvAndNextExpByGroupIDSuitID(
        int groupId, int suitId, long curExp, out int curLevel, out long curLevelExp, out int nextLevel, out long nextExp)
    {
        curLevel = 0;
        curLevelExp = 0;
        nextLevel = 0;
        nextExp = 0;
        if (GetStarLvUpVoByGroupIDAndSuitID(groupId, suitId) is not { lvl2ExpDict.Count: > 0 } group)
            return;
        (var filled, curLevelExp, nextExp) = CellParser.CountFilledSteps(group.lvl2ExpDict.Values
            .Select(static step => (long)step), curExp);
        var levels = group.lvl2ExpDict.Keys.ToList();
        curLevel = filled == 0 ? 0 : levels[filled - 1];
        nextLevel = filled == levels.Count ? group.maxLevel : levels[filled];
    }
}
