namespace ZaVidaRideva.GameEngine.Logic;

// The player's settings, stored on the device for each character. An invalid text leaves the default settings, so that it never blocks the
// login.
public static partial class Global
{
    private const int SystemFieldCount = 36, FightFieldCount = 52, OtherFieldCount = 9;
    private const int LowestQuality = 2;

    public static void SaveSystemSettings()
    {
        if (Data.SysSetting is { } settings)
        {
            var fields = new SettingsSerializer();
            TransferFields(fields, settings);
            LocalStorage.SetString(LocalStorage.VuvSettings_key, fields.ToString());
        }
        SaveBGMusic();
    }

    public static void SaveBGMusic() =>
        LocalStorage.SetString(SystemSettingData.ConstCloseBGMusic, SystemSettingData.CloseLoginBGMusic.ToString());

    public static void LoadSystemSettings()
    {
        var text = ReadRoleSettings(LocalStorage.VuvSettings_key);
        var settings = Data.SysSetting = new SystemSettingData();
        if (text.Length == 0)
        {
            Preferences.ApplyTo(settings);
            settings.CloseGameAudio = settings.CloseGameAudio;
            return;
        }
        var fields = new SettingsSerializer(text);
        if (fields.Count < SystemFieldCount)
            settings.FPS_Num = GameTime.TargetFrameRate;
        else
        {
            TransferFields(fields, settings);
            if (Preferences.TakeLoginChoices(settings)) SaveSystemSettings();
            settings.CloseGameAudio = settings.mCloseGameAudio;
            // If the player has not chosen a frame rate, the settings contain the default. In that case use the rate that suits the
            // machine.
            GameTime.TargetFrameRate = settings.FPS_Num == SystemSettingData.DefaultFrameRate
                ? QdQualityManager.TargetFPS : settings.FPS_Num;
        }
        OBDebug.Log(" | Global.Data.SysSetting.FPS_Num  | " + settings.FPS_Num);
    }

    public static void SVSaveAutoFightSettings()
    {
        if (Data.AutoFightData is not { } settings)
            return;
        var fields = new SettingsSerializer();
        TransferFields(fields, settings);
        LocalStorage.SetString(LocalStorage.SVNewFightSettings_key, fields.ToString());
    }

    public static void SVLoadAutoFightSettings()
    {
        var text = ReadRoleSettings(LocalStorage.SVNewFightSettings_key);
        var settings = Data.AutoFightData = new LocalAutoFightData();
        if (text.Length == 0)
            return;
        var fields = new SettingsSerializer(text);
        if (fields.Count < FightFieldCount)
            OBDebug.LogError("数据越界，，，fields.Length " + fields.Count);
        else
            TransferFields(fields, settings);
    }

    public static void SVLoadOtherSetting()
    {
        var text = ReadRoleSettings(LocalStorage.SVNewOtherSetting_key);
        var settings = Data.otherData = new LocalOtherData();
        var fields = new SettingsSerializer(text);
        if (text.Length > 0 && fields.Count == OtherFieldCount)
            TransferFields(fields, settings);
    }

    /// <summary>Reads a dictionary: "tag:3>True,5>False," gives 3 → true and 5 → false.</summary>
    public static Dictionary<int, bool> GetDicByString(string text, string tag) =>
        ReadEntries<bool>(text, tag, ',', ReadFlag);

    /// <summary>Reads a dictionary: "tag:3>1,5>2," gives 3 → 1 and 5 → 2.</summary>
    public static Dictionary<int, int> GetDicIntValueByString(string text, string tag) =>
        ReadEntries<int>(text, tag, ',', static (entry, found) =>
    {
        if (entry.Split('>') is [var key, var value])
            found[SafeConvertToInt32(key)] = SafeConvertToInt32(value);
    });

    /// <summary>Reads filters by category: "tag:3,occupations#stars#grades!". Each filter has the form "1>True$".</summary>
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

    private static string ReadRoleSettings(string key) => Data.roleData == null ? "" : LocalStorage.GetString(key);

    private static void TransferFields(SettingsSerializer fields, SystemSettingData data)
    {
        data.HideOtherRoles = fields.ReadOrWrite(data.HideOtherRoles);
        data.HideOtherRolesBloodBar = fields.ReadOrWrite(data.HideOtherRolesBloodBar);
        data.HideChatPopupWin = fields.ReadOrWrite(data.HideChatPopupWin);
        data.HideGameEffect = fields.ReadOrWrite(data.HideGameEffect);
        data.HideTeamMembersFace = fields.ReadOrWrite(data.HideTeamMembersFace);
        data.RefuseTeamRequest = fields.ReadOrWrite(data.RefuseTeamRequest);
        data.RefusePrivateChat = fields.ReadOrWrite(data.RefusePrivateChat);
        data.RefuseExchangeRequest = fields.ReadOrWrite(data.RefuseExchangeRequest);
        data.CloseGameMusic = fields.ReadOrWrite(data.CloseGameMusic);
        data.mCloseGameAudio = fields.ReadOrWrite(data.mCloseGameAudio);
        data.AutoAcceptTeamApply = fields.ReadOrWrite(data.AutoAcceptTeamApply);
        data.AutoAcceptTeamInvite = fields.ReadOrWrite(data.AutoAcceptTeamInvite);
        data.ShowMonsterName = fields.ReadOrWrite(data.ShowMonsterName);
        data.HidePaiHangHeaderPics = fields.ReadOrWrite(data.HidePaiHangHeaderPics);
        data.ShowGoodsPackName = fields.ReadOrWrite(data.ShowGoodsPackName);
        var quality = fields.ReadOrWrite((int)QdQualityManager.QualitySetting);
        QdQualityManager.QualitySetting =
            (KyQualitySetting)(quality is < 0 or > LowestQuality ? (int)QdQualityManager.DetectedLevel : quality);
        data.BangHuiJoin = fields.ReadOrWrite(data.BangHuiJoin);
        data.SiLiaoYuYin = fields.ReadOrWrite(data.SiLiaoYuYin);
        data.WorldYuYin = fields.ReadOrWrite(data.WorldYuYin);
        data.DuiWuYuYin = fields.ReadOrWrite(data.DuiWuYuYin);
        data.BangHuiYuYin = fields.ReadOrWrite(data.BangHuiYuYin);
        data.ChatDiYu = fields.ReadOrWrite(data.ChatDiYu);
        data.AutoSellTuJian = fields.ReadOrWrite(data.AutoSellTuJian);
        data.ShortcutGoodsID = fields.ReadOrWrite(data.ShortcutGoodsID);
        data.ShortcutGoodsID2 = fields.ReadOrWrite(data.ShortcutGoodsID2);
        data.JewelUpdateLimitLevel = fields.ReadOrWrite(data.JewelUpdateLimitLevel);
        data.JewelUpdateBind = fields.ReadOrWrite(data.JewelUpdateBind);
        data.TongYiMoXing = fields.ReadOrWrite(data.TongYiMoXing);
        data.AddHaoYou = fields.ReadOrWrite(data.AddHaoYou);
        data.MainShowShortcut = fields.ReadOrWrite(data.MainShowShortcut);
        data.ChkAutoPackUpRight = fields.ReadOrWrite(data.ChkAutoPackUpRight);
        data.IsUseBossTip = fields.ReadOrWrite(data.IsUseBossTip);
        data.ChkAutoQiMa = fields.ReadOrWrite(data.ChkAutoQiMa);
        data.HideOtherHero = fields.ReadOrWrite(data.HideOtherHero);
        data.FPS_Num = fields.ReadOrWrite(data.FPS_Num);
        data.HideOtherPetes = fields.ReadOrWrite(data.HideOtherPetes);
    }

    private static void TransferFields(SettingsSerializer fields, LocalAutoFightData data)
    {
        data.FightRadius = fields.ReadOrWrite(data.FightRadius);
        data.DontAttackBigBoss = fields.ReadOrWrite(data.DontAttackBigBoss);
        data.DontAttackJingYing = fields.ReadOrWrite(data.DontAttackJingYing);
        data.AutoAntiAttack = fields.ReadOrWriteFlag(data.AutoAntiAttack);
        data.JinBi = fields.ReadOrWriteFlag(data.JinBi);
        data.TuJian = fields.ReadOrWriteFlag(data.TuJian);
        data.QiTaDaoJu = fields.ReadOrWrite(data.QiTaDaoJu);
        data.YaoPin = fields.ReadOrWriteFlag(data.YaoPin);
        data.ZhuangBei = fields.ReadOrWrite(data.ZhuangBei);
        data.ShiQuEquipDataDic = fields.ReadOrWrite(data.ShiQuEquipDataDic, data.ShiQuEquip);
        data.HuiShouEquip = fields.ReadOrWrite(data.HuiShouEquip);
        data.AutoBuyDrug = fields.ReadOrWriteFlag(data.AutoBuyDrug);
        data.LifeLessThanX = fields.ReadOrWrite(data.LifeLessThanX);
        data.LifeLessThanXDo = fields.ReadOrWriteFlag(data.LifeLessThanXDo);
        data.LifeLessThanXAutoUse = fields.ReadOrWrite(data.LifeLessThanXAutoUse);
        data.MagicLessThanX = fields.ReadOrWrite(data.MagicLessThanX);
        data.MagicLessThanXDo = fields.ReadOrWriteFlag(data.MagicLessThanXDo);
        data.MagicLessThanXAutoUse = fields.ReadOrWrite(data.MagicLessThanXAutoUse);
        data.LifeLessThanXQuick = fields.ReadOrWrite(data.LifeLessThanXQuick);
        data.LifeLessThanXDoQuick = fields.ReadOrWriteFlag(data.LifeLessThanXDoQuick);
        data.LifeLessThanXAutoUseQuick = fields.ReadOrWrite(data.LifeLessThanXAutoUseQuick);
        data.AutoBuyHGSJ = fields.ReadOrWriteFlag(data.AutoBuyHGSJ);
        data.LifeLessThanXSJ = fields.ReadOrWrite(data.LifeLessThanXSJ);
        data.LifeLessThanXDoSJ = fields.ReadOrWriteFlag(data.LifeLessThanXDoSJ);
        data.LifeLessThanXAutoUseSJ = fields.ReadOrWrite(data.LifeLessThanXAutoUseSJ);
        data.LifeLessThanXHC = fields.ReadOrWrite(data.LifeLessThanXHC);
        data.LifeLessThanXDoHC = fields.ReadOrWriteFlag(data.LifeLessThanXDoHC);
        data.LifeLessThanXAutoUseHC = fields.ReadOrWrite(data.LifeLessThanXAutoUseHC);
        data.HeTiSkill = fields.ReadOrWriteFlag(data.HeTiSkill);
        data.yaoshuiDic = fields.ReadOrWrite(data.yaoshuiDic, data.yaoshui);
        data.ZiDongHuiShouDataDic = fields.ReadOrWrite(data.ZiDongHuiShouDataDic, data.ZiDongHuiShou);
        fields.ReadOrWrite(data.temp); // this field is stored twice
        data.temp = fields.ReadOrWrite(data.temp);
        data.HeroAutoFight = fields.ReadOrWriteFlag(data.HeroAutoFight);
        data.BossTuJian = fields.ReadOrWriteFlag(data.BossTuJian);
        data.ZhiShengDan = fields.ReadOrWriteFlag(data.ZhiShengDan);
        data.ZhiShengDanDic = fields.ReadOrWrite(data.ZhiShengDanDic, data.zhishengdan);
        data.autoZhuZai = fields.ReadOrWriteFlag(data.autoZhuZai);
        data.WuPin = fields.ReadOrWriteFlag(data.WuPin);
        data.wupinDic = fields.ReadOrWrite(data.wupinDic, data.wupin);
        data.autoBaoDianSkill = fields.ReadOrWriteFlag(data.autoBaoDianSkill);
        data.CWZhuangBei = fields.ReadOrWriteFlag(data.CWZhuangBei);
        data.CWOtherZhuangBei = fields.ReadOrWriteFlag(data.CWOtherZhuangBei);
        data.CWZhiShengDan = fields.ReadOrWriteFlag(data.CWZhiShengDan);
        data.CWYaoPin = fields.ReadOrWriteFlag(data.CWYaoPin);
        data.CWWuPin = fields.ReadOrWriteFlag(data.CWWuPin);
        data.CWJinBi = fields.ReadOrWriteFlag(data.CWJinBi);
        data.CWQiTaDaoJu = fields.ReadOrWriteFlag(data.CWQiTaDaoJu);
        data.CWZhiShengDanDic = fields.ReadOrWrite(data.CWZhiShengDanDic, data.CWzhishengdan);
        data.CWyaoshuiDic = fields.ReadOrWrite(data.CWyaoshuiDic, data.CWyaoshui);
        data.CWwupinDic = fields.ReadOrWrite(data.CWwupinDic, data.CWwupin);
        data.CWShiQuEquipDataDic = fields.ReadOrWrite(data.CWShiQuEquipDataDic, data.CWShiQuEquip);
    }

    private static void TransferFields(SettingsSerializer fields, LocalOtherData data)
    {
        data.xfsjDic = fields.ReadOrWrite(data.xfsjDic, data.xfsj);
        data.BeiBaoHuiShouDataDic = fields.ReadOrWrite(data.BeiBaoHuiShouDataDic, data.BeiBaoHuiShou);
        fields.ReadOrWrite(data.temp); // this field is stored twice
        data.temp = fields.ReadOrWrite(data.temp);
        data.jrsjDic = fields.ReadOrWrite(data.jrsjDic, data.jrsj);
        data.hfsjDic = fields.ReadOrWrite(data.hfsjDic, data.hfsj);
        data.JYDic = fields.ReadOrWrite(data.JYDic, data.JingYuan);
        data.BDDic = fields.ReadOrWrite(data.BDDic, data.BaoDian);
        data.TieXinMiShuBeiShuDic = fields.ReadOrWrite(data.TieXinMiShuBeiShuDic, data.TieXinMiShu);
    }

    /// <summary>Reads the entries behind the tag. Each entry has an end mark; text after the last one is ignored.</summary>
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
            ReadFlag(entry, found);
    }

    private static void ReadFlag(string entry, Dictionary<int, bool> found)
    {
        if (entry.Split('>') is [var key, var value] && bool.TryParse(value, out var isOn))
            found[SafeConvertToInt32(key)] = isOn;
    }
}
