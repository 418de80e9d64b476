namespace Dawnmere.Game;

/// <summary>How long each skill rests, and how long all of them rest after a cast. Skills reckon by the server's clock.</summary>
public static class CooldownManager
{
    public static readonly Dictionary<int, SkillCoolDownItem> SkillCoolDownDict = [];

    /// <summary>A skill begins to rest.</summary>
    public static event EventHandler<CoolDownEventArgs>? NotifyAddCoolDown;

    /// <summary>Seconds left, of how many.</summary>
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

    /// <summary>Lets one skill rest for so many seconds.</summary>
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

    /// <summary>The same for what is left, as the server knows it.</summary>
    public static void AddToSkillDicEx(int skillID, double seconds)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } row)
            return;
        AddToSkillDic(skillID, seconds);
        SkillCoolDownDict[skillID].TotalCDTicks = row.CDTime / 1000;
    }

    /// <summary>A cast lets all levels of its skill rest, each as long as its own row says. The server's answer may come a while after it has begun.</summary>
    public static void AddSkillCoolDown(int skillID)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return;
        var elapsed = _lastCast.Skill == skillID ? Math.Max(0, GameTime.RealTime - _lastCast.At) : 0;
        foreach (var level in ConfigMagicsLevel.GetMagicsLevelListByType(skill.SkillType) ?? [])
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(level.SkillID) is { } row)
                AddToSkillDic(level.SkillID, Math.Max(0, row.CDTime / 1000.0 - elapsed));
    }

    /// <summary>What still rested when the role was last seen: by kind of skill, until which millisecond.</summary>
    public static void AddSkillCoolDown(Dictionary<int, long>? ends)
    {
        var now = Global.GetCorrectLocalTime();
        foreach (var (type, end) in ends ?? [])
            foreach (var level in ConfigMagicsLevel.GetMagicsLevelListByType(type) ?? [])
                AddToSkillDicEx(level.SkillID, (end - now) / 1000.0);
    }

    public static void Clear() => SkillCoolDownDict.Clear();

    /// <summary>Another role comes.</summary>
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

    /// <summary>The server's clock may be another one: what rests by it is only what the server still knows of. Goods rest by a clock of their own.</summary>
    public static void ReloadFromServer()
    {
        Clear();
        AddSkillCoolDown(GameInstance.Game.CurrentSession.roleData?.skillTypeCDData);
    }

    /// <summary>This one begins: all skills rest for a moment after it.</summary>
    public static void SetPublicCD(int skillID)
    {
        _lastCast = (skillID, GameTime.RealTime);
        PublicCd = TotalPublicCd = ConfigMagicInfos.GetSkillPubCDByID(skillID) / 1000;
        WalkPublicCd = (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID)?.WalkCD ?? 0) / 1000f;
    }

    /// <summary>Once a frame.</summary>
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

    /// <summary>When the rest was last reckoned.</summary>
    public long StartTicks { get; set; }

    /// <summary>Seconds left then.</summary>
    public double CDTicks { get; set; }

    public float TotalCDTicks { get; set; }
}
