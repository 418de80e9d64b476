namespace Dawnmere.Scripts.Skills;

/// <summary>Which skill stands on which key. The server keeps it as a row of skill types.</summary>
internal static class SkillBar
{
    public const int SlotCount = 4;

    public static List<int> SkillTypes => Parse(Global.Data.roleData!.mMainQuickBarKeys, ClassSkills.Types());

    /// <summary>What the text does not name follows in the order of learning; what the class cannot learn is passed over.</summary>
    public static List<int> Parse(string? text, List<int> learnable)
    {
        var named = (text ?? "").Split(',').Select(static part => Global.SafeConvertToInt32(part)).Where(learnable.Contains).Distinct().ToList();
        return [.. named.Concat(learnable.Except(named)).Take(SlotCount)];
    }

    /// <summary>Puts a skill on a key; what stood there takes its old one, if it had one.</summary>
    public static void Assign(int type, int place)
    {
        var role = Global.Data.roleData!;
        var types = SkillTypes;
        var from = types.IndexOf(type);
        if (place < 0 || place >= types.Count || from == place)
            return;
        if (from >= 0) types[from] = types[place];
        types[place] = type;
        role.mMainQuickBarKeys = string.Join(',', types);
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_MODKEYS, $"{role.RoleID}:{role.mMainQuickBarKeys}", inWorld: true);
        UIEventCenter.Instance.Execute(EventType.PlayerSkillInfoChanged);
    }
}
