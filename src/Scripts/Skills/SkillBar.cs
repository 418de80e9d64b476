namespace Dawnmere.Scripts.Skills;

/// <summary>The skills on the action bar. The server stores them as a list of skill types.</summary>
internal static class SkillBar
{
    public const int SlotCount = 4;

    public static List<int> SkillTypes => Parse(Global.Data.roleData!.mMainQuickBarKeys, ClassSkills.Types());

    /// <summary>Returns the skill types of the slots. Fills up with learnable skills and ignores those of other classes.</summary>
    public static List<int> Parse(string? text, List<int> learnable)
    {
        var assigned = (text ?? "").Split(',').Select(static part => Global.SafeConvertToInt32(part)).Where(learnable.Contains).Distinct()
            .ToList();
        return [.. assigned.Concat(learnable.Except(assigned)).Take(SlotCount)];
    }

    /// <summary>Puts a skill into a slot. If it was in another slot, the two skills change places.</summary>
    public static void Assign(int type, int slot)
    {
        var role = Global.Data.roleData!;
        var types = SkillTypes;
        var oldSlot = types.IndexOf(type);
        if (slot < 0 || slot >= types.Count || oldSlot == slot)
            return;
        if (oldSlot >= 0) types[oldSlot] = types[slot];
        types[slot] = type;
        role.mMainQuickBarKeys = string.Join(',', types);
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_MODKEYS, $"{role.RoleID}:{role.mMainQuickBarKeys}", inWorld: true);
        UIEventCenter.Instance.Execute(EventType.PlayerSkillInfoChanged);
    }
}
