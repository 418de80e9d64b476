namespace ZaVidaRideva.GameEngine.Logic;

// What other parts of the game ask of the rules before those rules are here.
public static partial class Global
{
    public static SkillData? GetSkillDataByID(int skillID) => Data.roleData?.SkillDataListNew?.Find(skill => skill.SkillID == skillID);

    /// <summary>How often an adventure quest was done, or null for an unknown one.</summary>
    [Pending]
    public static int? GetQiYuTaskCompleted(int taskID) => null;

    /// <summary>Whether a text holds a word that players may not use.</summary>
    [Pending]
    public static bool IncludeReplaceFilterFileds(string text) => false;

    /// <summary>Reads the words that players may not use.</summary>
    [Pending]
    public static void InitFilterFields()
    {
    }

    /// <summary>The guild that holds the castle, 0 for none.</summary>
    [Pending]
    public static int GetShaBaKeOwnerGuild() => 0;

    /// <summary>Asks before the role leaves for a map when leaving has a price. False when there is nothing to ask;
    /// else the action runs with a yes.</summary>
    [Pending]
    public static bool CheckShowTipByExitMap(int mapCode, Action action) => false;

    /// <summary>Whether something stands on the cell of a place, given in centimetres.</summary>
    [Pending]
    public static bool OnObstruction(Point place, GMapData? map) => false;
}
