namespace Dawnmere.Game;

/// <summary>Cooldowns of single skills, and the global cooldown after each cast. Both are measured on this device, by clocks that never go
/// back.</summary>
public static class CooldownManager
{
    public static readonly Dictionary<int, SkillCoolDownItem> SkillCoolDownDict = [];

    public static event EventHandler<CoolDownEventArgs>? NotifyAddCoolDown;

    /// <summary>In seconds: what is left of the global cooldown, its full length, and the time until the player can steer the leader
    /// again.</summary>
    public static float PublicCd, TotalPublicCd, WalkPublicCd;

    private static (int Skill, double At) _lastCast;

    public static bool IsInPublicCD() => PublicCd > 0;

    public static bool IsInWalkPublicCD() => WalkPublicCd > 0;

    public static bool SkillCoolDown(int skillID) => GetSkillCoolDownTimes(skillID) > 0;

    public static double GetSkillCoolDownTimes(int skillID) => GetSkillTotalCoolDown(skillID)?.CDTicks ?? 0;

    public static float GetSkillTotalCoolDownTimes(int skillID) => GetSkillTotalCoolDown(skillID)?.TotalCDTicks ?? 0;

    public static SkillCoolDownItem? GetSkillTotalCoolDown(int skillID) => SkillCoolDownDict.GetValueOrDefault(skillID);

    public static void RemoveSkillCoolDownTicks(int skillID)
    {
        if (GetSkillTotalCoolDown(skillID) is { } item) item.CDTicks = 0;
    }

    /// <summary>Starts the cooldown of one skill, in seconds.</summary>
    public static void AddToSkillDic(int skillID, double seconds)
    {
        if (!SkillCoolDownDict.TryGetValue(skillID, out var item))
        {
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } row)
                return;
            SkillCoolDownDict[skillID] = item = new SkillCoolDownItem { ID = skillID, TotalCDTicks = row.CDTime / 1000 };
        }
        item.StartTicks = Global.GetFangZhiJiaSuTime();
        item.CDTicks = seconds;
        NotifyAddCoolDown?.Invoke(null, new CoolDownEventArgs { SkillID = skillID, ToDrawTicks = (float)(seconds * 1000) });
    }

    /// <summary>Sets the remaining time that the server has reported, in seconds.</summary>
    public static void AddToSkillDicEx(int skillID, double seconds)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } row)
            return;
        AddToSkillDic(skillID, seconds);
        SkillCoolDownDict[skillID].TotalCDTicks = row.CDTime / 1000;
    }

    /// <summary>
    /// Starts the cooldown of all levels of a skill. The time since the cast is subtracted, because the server's answer comes later.
    /// </summary>
    public static void AddSkillCoolDown(int skillID)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return;
        var elapsed = _lastCast.Skill == skillID ? Math.Max(0, GameTime.RealTime - _lastCast.At) : 0;
        foreach (var level in ConfigMagicsLevel.GetMagicsLevelListByType(skill.SkillType) ?? [])
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(level.SkillID) is { } row)
                AddToSkillDic(level.SkillID, Math.Max(0, row.CDTime / 1000.0 - elapsed));
    }

    /// <summary>Restores cooldowns from the server: the end time in ms by skill type.</summary>
    public static void AddSkillCoolDown(Dictionary<int, long>? ends)
    {
        var now = Global.GetCorrectLocalTime();
        foreach (var (type, end) in ends ?? [])
            foreach (var level in ConfigMagicsLevel.GetMagicsLevelListByType(type) ?? [])
                AddToSkillDicEx(level.SkillID, (end - now) / 1000.0);
    }

    public static void Clear() => SkillCoolDownDict.Clear();

    public static void ResetForNewRole()
    {
        Global.GoodsCoolDownDict.Clear();
        Global.Data.LastAddLifeTicks = 0;
        Global.Data.LastAddMagicTicks = 0;
        PublicCd = 0;
        TotalPublicCd = 0;
        WalkPublicCd = 0;
        ReloadFromServer();
    }

    /// <summary>Replaces all skill cooldowns by those in the role data from the server, because its clock may have changed since the last
    /// connection. Cooldowns of items do not depend on that clock.</summary>
    public static void ReloadFromServer()
    {
        Clear();
        AddSkillCoolDown(GameInstance.Game.CurrentSession.roleData?.skillTypeCDData);
    }

    /// <summary>Starts the global cooldown of a skill.</summary>
    public static void SetPublicCD(int skillID)
    {
        _lastCast = (skillID, GameTime.RealTime);
        TotalPublicCd = ConfigMagicInfos.GetSkillPubCDByID(skillID) / 1000;
        PublicCd = TotalPublicCd;
        WalkPublicCd = (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID)?.WalkCD ?? 0) / 1000f;
    }

    /// <summary>Called once per frame.</summary>
    public static void Update()
    {
        if (PublicCd > 0) PublicCd -= GameTime.RealDelta;
        if (WalkPublicCd > 0) WalkPublicCd -= GameTime.RealDelta;
        var now = Global.GetFangZhiJiaSuTime();
        foreach (var item in SkillCoolDownDict.Values)
            if (item.CDTicks > 0)
            {
                item.CDTicks -= (now - item.StartTicks) / 1000.0;
                item.StartTicks = now;
            }
    }

    public static void RecvChange(SVSocketConnectEventArgs e) => AddSkillCoolDown(e.GetObject<SkillTypeCDData>()?.CDDict);
}

public sealed class SkillCoolDownItem
{
    public int ID { get; set; }

    /// <summary>When <see cref="CDTicks"/> was computed, in ms of <see cref="Global.GetFangZhiJiaSuTime"/>.</summary>
    public long StartTicks { get; set; }

    /// <summary>Time left at <see cref="StartTicks"/>, in seconds.</summary>
    public double CDTicks { get; set; }

    /// <summary>The full cooldown in seconds.</summary>
    public float TotalCDTicks { get; set; }
}
