namespace Dawnmere.Game;

/// <summary>Whether a silence effect blocks a skill. Some types are exempt.</summary>
public static class ForbidMagicData
{
    private const int SilenceBuff = 160005;

    public static bool SkillIsSilence(int skillID)
    {
        if (Global.Data.GameScene?.Leader?.GetBuffIs(SilenceBuff) != true)
            return false;
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is { } row)
            return !Get_ChenMoPaiChuMagics(row.SkillType);
        OBDebug.LogError($" 没有技能数据 | ID | {skillID}");
        return false;
    }

    public static bool Get_ChenMoPaiChuMagics(int skillType) =>
        ConfigSystemParam.GetSystemParamByName("ChenMoPaiChuMagics")?.Split(',').Contains($"{skillType}") == true;
}
