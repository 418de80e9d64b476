namespace ZaVidaRideva.GameEngine.Logic;

// The player's settings, which the device keeps for each role. A text that cannot be read leaves the settings as they
// stand in the tables; nothing in it can keep a role out of the world.
public static partial class Global
{
    private const int SystemFields = 36, FightFields = 52, OtherFields = 9;
    private const int LowestQuality = 2;

    public static void SaveSystemSettings()
    {
        if (Data.SysSetting is { } settings)
        {
            var fields = new SettingsText();
            Pass(fields, settings);
            LocalStorage.SetString(LocalStorage.VuvSettings_key, fields.ToString());
        }
        SaveBGMusic();
    }

    public static void SaveBGMusic() =>
        LocalStorage.SetString(SystemSettingData.ConstCloseBGMusic, SystemSettingData.CloseLoginBGMusic.ToString());

    public static void LoadSystemSettings()
    {
        var text = StoredForRole(LocalStorage.VuvSettings_key);
        var settings = Data.SysSetting = new SystemSettingData();
        if (text.Length == 0)
        {
            Preferences.ApplyTo(settings);
            settings.CloseGameAudio = settings.CloseGameAudio;
            return;
        }
        var fields = new SettingsText(text);
        if (fields.Count < SystemFields)
            settings.FPS_Num = GameTime.TargetFrameRate;
        else
        {
            Pass(fields, settings);
            if (Preferences.Renew(settings)) SaveSystemSettings();
            settings.CloseGameAudio = settings.mCloseGameAudio;
            // What every record begins with is nobody's choice: then the machine decides.
            GameTime.TargetFrameRate = settings.FPS_Num == SystemSettingData.UsualFrames ? QdQualityManager.TargetFPS : settings.FPS_Num;
        }
        OBDebug.Log(" | Global.Data.SysSetting.FPS_Num  | " + settings.FPS_Num);
    }

    /// <summary>For the panels in which the player sets them.</summary>
    public static void SVSaveAutoFightSettings()
    {
        if (Data.AutoFightData is not { } settings)
            return;
        var fields = new SettingsText();
        Pass(fields, settings);
        LocalStorage.SetString(LocalStorage.SVNewFightSettings_key, fields.ToString());
    }

    public static void SVLoadAutoFightSettings()
    {
        var text = StoredForRole(LocalStorage.SVNewFightSettings_key);
        var settings = Data.AutoFightData = new LocalAutoFightData();
        if (text.Length == 0)
            return;
        var fields = new SettingsText(text);
        if (fields.Count < FightFields)
            OBDebug.LogError("数据越界，，，fields.Length " + fields.Count);
        else
            Pass(fields, settings);
    }

    public static void SVLoadOtherSetting()
    {
        var text = StoredForRole(LocalStorage.SVNewOtherSetting_key);
        var settings = Data.otherData = new LocalOtherData();
        var fields = new SettingsText(text);
        if (text.Length > 0 && fields.Count == OtherFields)
            Pass(fields, settings);
    }

    /// <summary>Switches by number: "tag:3>True,5>False,".</summary>
    public static Dictionary<int, bool> GetDicByString(string text, string tag) =>
        ReadEntries<bool>(text, tag, ',', ReadSwitch);

    /// <summary>Numbers by number, in the same form.</summary>
    public static Dictionary<int, int> GetDicIntValueByString(string text, string tag) => ReadEntries<int>(text, tag, ',', static (entry, found) =>
    {
        if (entry.Split('>') is [var key, var value])
            found[SafeConvertToInt32(key)] = SafeConvertToInt32(value);
    });

    /// <summary>Filters by category: "tag:3,occupations#stars#grades!", each filter as "1>True$".</summary>
    public static Dictionary<int, SVSettingData> GetZiDongHuiShouDataByString(string text, string tag) =>
        ReadEntries<SVSettingData>(text, tag, '!', static (entry, found) =>
        {
            if (entry.Split(',') is not [var category, var filters] || !int.TryParse(category, out var pickUp))
                return;
            var set = found[pickUp] = new SVSettingData(pickUp);
            if (filters.Split('#') is not [var occupations, var stars, var grades])
                return;
            ReadFilters(occupations, set.occDic);
            ReadFilters(stars, set.starDic);
            ReadFilters(grades, set.jieDic);
        });

    private static string StoredForRole(string key) => Data.roleData == null ? "" : LocalStorage.GetString(key);

    private static void Pass(SettingsText fields, SystemSettingData data)
    {
        data.HideOtherRoles = fields.Next(data.HideOtherRoles);
        data.HideOtherRolesBloodBar = fields.Next(data.HideOtherRolesBloodBar);
        data.HideChatPopupWin = fields.Next(data.HideChatPopupWin);
        data.HideGameEffect = fields.Next(data.HideGameEffect);
        data.HideTeamMembersFace = fields.Next(data.HideTeamMembersFace);
        data.RefuseTeamRequest = fields.Next(data.RefuseTeamRequest);
        data.RefusePrivateChat = fields.Next(data.RefusePrivateChat);
        data.RefuseExchangeRequest = fields.Next(data.RefuseExchangeRequest);
        data.CloseGameMusic = fields.Next(data.CloseGameMusic);
        data.mCloseGameAudio = fields.Next(data.mCloseGameAudio);
        data.AutoAcceptTeamApply = fields.Next(data.AutoAcceptTeamApply);
        data.AutoAcceptTeamInvite = fields.Next(data.AutoAcceptTeamInvite);
        data.ShowMonsterName = fields.Next(data.ShowMonsterName);
        data.HidePaiHangHeaderPics = fields.Next(data.HidePaiHangHeaderPics);
        data.ShowGoodsPackName = fields.Next(data.ShowGoodsPackName);
        var quality = fields.Next((int)QdQualityManager.QualitySetting);
        QdQualityManager.QualitySetting = (KyQualitySetting)(quality is < 0 or > LowestQuality ? (int)QdQualityManager.DetectedLevel : quality);
        data.BangHuiJoin = fields.Next(data.BangHuiJoin);
        data.SiLiaoYuYin = fields.Next(data.SiLiaoYuYin);
        data.WorldYuYin = fields.Next(data.WorldYuYin);
        data.DuiWuYuYin = fields.Next(data.DuiWuYuYin);
        data.BangHuiYuYin = fields.Next(data.BangHuiYuYin);
        data.ChatDiYu = fields.Next(data.ChatDiYu);
        data.AutoSellTuJian = fields.Next(data.AutoSellTuJian);
        data.ShortcutGoodsID = fields.Next(data.ShortcutGoodsID);
        data.ShortcutGoodsID2 = fields.Next(data.ShortcutGoodsID2);
        data.JewelUpdateLimitLevel = fields.Next(data.JewelUpdateLimitLevel);
        data.JewelUpdateBind = fields.Next(data.JewelUpdateBind);
        data.TongYiMoXing = fields.Next(data.TongYiMoXing);
        data.AddHaoYou = fields.Next(data.AddHaoYou);
        data.MainShowShortcut = fields.Next(data.MainShowShortcut);
        data.ChkAutoPackUpRight = fields.Next(data.ChkAutoPackUpRight);
        data.IsUseBossTip = fields.Next(data.IsUseBossTip);
        data.ChkAutoQiMa = fields.Next(data.ChkAutoQiMa);
        data.HideOtherHero = fields.Next(data.HideOtherHero);
        data.FPS_Num = fields.Next(data.FPS_Num);
        data.HideOtherPetes = fields.Next(data.HideOtherPetes);
    }

    private static void Pass(SettingsText fields, LocalAutoFightData data)
    {
        data.FightRadius = fields.Next(data.FightRadius);
        data.DontAttackBigBoss = fields.Next(data.DontAttackBigBoss);
        data.DontAttackJingYing = fields.Next(data.DontAttackJingYing);
        data.AutoAntiAttack = fields.NextOrOff(data.AutoAntiAttack);
        data.JinBi = fields.NextOrOff(data.JinBi);
        data.TuJian = fields.NextOrOff(data.TuJian);
        data.QiTaDaoJu = fields.Next(data.QiTaDaoJu);
        data.YaoPin = fields.NextOrOff(data.YaoPin);
        data.ZhuangBei = fields.Next(data.ZhuangBei);
        data.ShiQuEquipDataDic = fields.Next(data.ShiQuEquipDataDic, data.ShiQuEquip);
        data.HuiShouEquip = fields.Next(data.HuiShouEquip);
        data.AutoBuyDrug = fields.NextOrOff(data.AutoBuyDrug);
        data.LifeLessThanX = fields.Next(data.LifeLessThanX);
        data.LifeLessThanXDo = fields.NextOrOff(data.LifeLessThanXDo);
        data.LifeLessThanXAutoUse = fields.Next(data.LifeLessThanXAutoUse);
        data.MagicLessThanX = fields.Next(data.MagicLessThanX);
        data.MagicLessThanXDo = fields.NextOrOff(data.MagicLessThanXDo);
        data.MagicLessThanXAutoUse = fields.Next(data.MagicLessThanXAutoUse);
        data.LifeLessThanXQuick = fields.Next(data.LifeLessThanXQuick);
        data.LifeLessThanXDoQuick = fields.NextOrOff(data.LifeLessThanXDoQuick);
        data.LifeLessThanXAutoUseQuick = fields.Next(data.LifeLessThanXAutoUseQuick);
        data.AutoBuyHGSJ = fields.NextOrOff(data.AutoBuyHGSJ);
        data.LifeLessThanXSJ = fields.Next(data.LifeLessThanXSJ);
        data.LifeLessThanXDoSJ = fields.NextOrOff(data.LifeLessThanXDoSJ);
        data.LifeLessThanXAutoUseSJ = fields.Next(data.LifeLessThanXAutoUseSJ);
        data.LifeLessThanXHC = fields.Next(data.LifeLessThanXHC);
        data.LifeLessThanXDoHC = fields.NextOrOff(data.LifeLessThanXDoHC);
        data.LifeLessThanXAutoUseHC = fields.Next(data.LifeLessThanXAutoUseHC);
        data.HeTiSkill = fields.NextOrOff(data.HeTiSkill);
        data.yaoshuiDic = fields.Next(data.yaoshuiDic, data.yaoshui);
        data.ZiDongHuiShouDataDic = fields.Next(data.ZiDongHuiShouDataDic, data.ZiDongHuiShou);
        fields.Next(data.temp); // an older place of the next one
        data.temp = fields.Next(data.temp);
        data.HeroAutoFight = fields.NextOrOff(data.HeroAutoFight);
        data.BossTuJian = fields.NextOrOff(data.BossTuJian);
        data.ZhiShengDan = fields.NextOrOff(data.ZhiShengDan);
        data.ZhiShengDanDic = fields.Next(data.ZhiShengDanDic, data.zhishengdan);
        data.autoZhuZai = fields.NextOrOff(data.autoZhuZai);
        data.WuPin = fields.NextOrOff(data.WuPin);
        data.wupinDic = fields.Next(data.wupinDic, data.wupin);
        data.autoBaoDianSkill = fields.NextOrOff(data.autoBaoDianSkill);
        data.CWZhuangBei = fields.NextOrOff(data.CWZhuangBei);
        data.CWOtherZhuangBei = fields.NextOrOff(data.CWOtherZhuangBei);
        data.CWZhiShengDan = fields.NextOrOff(data.CWZhiShengDan);
        data.CWYaoPin = fields.NextOrOff(data.CWYaoPin);
        data.CWWuPin = fields.NextOrOff(data.CWWuPin);
        data.CWJinBi = fields.NextOrOff(data.CWJinBi);
        data.CWQiTaDaoJu = fields.NextOrOff(data.CWQiTaDaoJu);
        data.CWZhiShengDanDic = fields.Next(data.CWZhiShengDanDic, data.CWzhishengdan);
        data.CWyaoshuiDic = fields.Next(data.CWyaoshuiDic, data.CWyaoshui);
        data.CWwupinDic = fields.Next(data.CWwupinDic, data.CWwupin);
        data.CWShiQuEquipDataDic = fields.Next(data.CWShiQuEquipDataDic, data.CWShiQuEquip);
    }

    private static void Pass(SettingsText fields, LocalOtherData data)
    {
        data.xfsjDic = fields.Next(data.xfsjDic, data.xfsj);
        data.BeiBaoHuiShouDataDic = fields.Next(data.BeiBaoHuiShouDataDic, data.BeiBaoHuiShou);
        fields.Next(data.temp); // an older place of the next one
        data.temp = fields.Next(data.temp);
        data.jrsjDic = fields.Next(data.jrsjDic, data.jrsj);
        data.hfsjDic = fields.Next(data.hfsjDic, data.hfsj);
        data.JYDic = fields.Next(data.JYDic, data.JingYuan);
        data.BDDic = fields.Next(data.BDDic, data.BaoDian);
        data.TieXinMiShuBeiShuDic = fields.Next(data.TieXinMiShuBeiShuDic, data.TieXinMiShu);
    }

    /// <summary>What stands behind the tag, entry by entry. Each entry has its end mark; what follows the last one is lost.</summary>
    private static Dictionary<int, T> ReadEntries<T>(string text, string tag, char end, Action<string, Dictionary<int, T>> read)
    {
        var found = new Dictionary<int, T>();
        if (text.Split(':') is [var stored, var entries, ..] && stored == tag)
            foreach (var entry in entries.Split(end)[..^1])
                read(entry, found);
        else
            OBDebug.LogError(tag + "存储有错误");
        return found;
    }

    private static void ReadFilters(string text, Dictionary<int, bool> found)
    {
        foreach (var entry in text.Split('$')[..^1])
            ReadSwitch(entry, found);
    }

    private static void ReadSwitch(string entry, Dictionary<int, bool> found)
    {
        if (entry.Split('>') is [var key, var value] && bool.TryParse(value, out var isOn))
            found[SafeConvertToInt32(key)] = isOn;
    }
}
