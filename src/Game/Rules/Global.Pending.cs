namespace ZaVidaRideva.GameEngine.Logic;

// What other parts of the game ask of the rules before those rules are here.
public static partial class Global
{
    public static SkillData? GetSkillDataByID(int skillID) => Data.roleData?.SkillDataListNew?.Find(skill => skill.SkillID == skillID);

    /// <summary>How often an adventure quest was done, or null for an unknown one.</summary>
    [Pending]
    public static int? GetQiYuTaskCompleted(int taskID) => null;

    /// <summary>The guild that holds the castle, 0 for none.</summary>
    [Pending]
    public static int GetShaBaKeOwnerGuild() => 0;
}
