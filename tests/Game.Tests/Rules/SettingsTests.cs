using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Stored settings of a character: complete, too short, or damaged.</summary>
public sealed class SettingsTests : RuleStage
{
    private const string FightKey = "SVNewFightSettings_7", OtherKey = "SVNewOtherSetting_7", SystemKey = "VuvSettings_7";

    private readonly int _frameRate = GameTime.TargetFrameRate;
    private readonly KyDeviceLevel _machine = QdQualityManager.DeviceLevel;

    public override void Dispose()
    {
        QdQualityManager.CommandLineQuality = null;
        QdQualityManager.InitDeviceLevel(_machine);
        GameTime.TargetFrameRate = _frameRate;
        QdQualityManager.QualitySetting = (KyQualitySetting)QdQualityManager.DeviceLevel;
        base.Dispose();
    }

    [Fact]
    public void System_settings_are_the_same_after_loading()
    {
        Global.LoadSystemSettings();
        var saved = Global.Data.SysSetting!;
        saved.HideOtherRoles = true;
        saved.ShortcutGoodsID = 4001;
        saved.FPS_Num = 33;
        saved.HideOtherPetes = true;
        saved.CloseGameAudio = true;
        Global.SaveSystemSettings();
        var text = SettingsStore.GetString(SystemKey);
        Assert.Equal(36, text.Split('|').Length);
        Assert.StartsWith("True|", text);
        Assert.EndsWith("|33|True", text);

        Global.LoadSystemSettings();
        var loaded = Global.Data.SysSetting!;
        Assert.NotSame(saved, loaded);
        Assert.Equal((true, 4001, 33, true, true),
            (loaded.HideOtherRoles, loaded.ShortcutGoodsID, loaded.FPS_Num, loaded.HideOtherPetes, loaded.CloseGameAudio));
        Assert.Equal((33, true), (GameTime.TargetFrameRate, KyAudioManager.Instance.AudioMixer.BattleSoundMute));
        loaded.CloseGameAudio = false;
    }

    /// <summary>New settings contain a default frame rate that the player has not chosen, so it must not replace the rate for his
    /// machine.</summary>
    [Theory]
    [InlineData(KyDeviceLevel.High, 120)]
    [InlineData(KyDeviceLevel.Low, 40)]
    public void Frame_rate_stays_the_same_after_saving_the_settings(KyDeviceLevel machine, int rate)
    {
        QdQualityManager.InitDeviceLevel(machine);
        for (var visit = 0; visit < 2; visit++)
        {
            Global.LoadSystemSettings();
            Assert.Equal(rate, GameTime.TargetFrameRate);
            Global.SaveSystemSettings();
        }
    }

    /// <summary>The quality from the command line must not replace the player's own choice for the next start.</summary>
    [Fact]
    public void Command_line_quality_replaces_the_saved_one_only_for_this_start()
    {
        Preferences.Quality = 0;
        Global.SaveSystemSettings();
        QdQualityManager.CommandLineQuality = KyQualitySetting.Low;
        Global.LoadSystemSettings();
        Global.SaveSystemSettings();
        Assert.Equal((KyRenderQuality.Low, 2), (QdQualityManager.CurrentQuality, Preferences.Quality));
        QdQualityManager.CommandLineQuality = null;
        Global.LoadSystemSettings();
        Assert.Equal((KyRenderQuality.High, 0), (QdQualityManager.CurrentQuality, Preferences.Quality));
        QdQualityManager.CommandLineQuality = KyQualitySetting.Low;
        Preferences.Quality = 1;
        Assert.Equal(KyRenderQuality.Middle, QdQualityManager.CurrentQuality);
    }

    [Fact]
    public void Command_line_quality_is_not_saved_for_a_new_character()
    {
        QdQualityManager.InitDeviceLevel(KyDeviceLevel.Low);
        QdQualityManager.CommandLineQuality = KyQualitySetting.Low;
        Global.LoadSystemSettings();
        Assert.Equal(2, Preferences.Quality);
        Global.SaveSystemSettings();
        // The next start has no command line.
        QdQualityManager.CommandLineQuality = null;
        QdQualityManager.InitDeviceLevel();
        Global.LoadSystemSettings();
        Assert.Equal(0, Preferences.Quality);
    }

    /// <summary>Regression: a choice at the login was lost if the character had other settings.</summary>
    [Fact]
    public void Choices_at_the_login_apply_to_the_next_character()
    {
        Preferences.Quality = 0;
        Preferences.ShowNames = false;
        Global.SaveSystemSettings();
        var session = GameInstance.Game.CurrentSession;
        var role = Global.Data.roleData;
        session.roleData = null;
        Preferences.Quality = 2;
        session.roleData = role;
        // The settings are read twice when a character enters.
        for (var reading = 0; reading < 2; reading++)
        {
            Global.LoadSystemSettings();
            Assert.Equal((2, false), (Preferences.Quality, Preferences.ShowNames));
        }
    }

    [Fact]
    public void New_character_begins_with_the_last_choice_and_keeps_his_own()
    {
        Preferences.Quality = 2;
        Preferences.ShowNames = true;
        Play(role: 1);
        Assert.Equal((2, true), (Preferences.Quality, Preferences.ShowNames));
        Global.SaveSystemSettings();
        Play(role: 2);
        Preferences.Quality = 0;
        Preferences.ShowNames = false;
        Play(role: 1);
        Assert.Equal((2, true), (Preferences.Quality, Preferences.ShowNames));

        static void Play(int role)
        {
            Global.Data.roleData!.RoleID = role;
            Global.LoadSystemSettings();
        }
    }

    [Fact]
    public void Damaged_field_does_not_affect_the_other_settings()
    {
        Global.LoadSystemSettings();
        Global.SaveSystemSettings();
        var fields = SettingsStore.GetString(SystemKey).Split('|');
        (fields[1], fields[2], fields[15], fields[24], fields[25]) = ("ye?", "True", "9", "77", "many");
        var limit = Global.Data.SysSetting!.JewelUpdateLimitLevel;
        SettingsStore.SetString(SystemKey, string.Join('|', fields));
        Global.LoadSystemSettings();
        var loaded = Global.Data.SysSetting!;
        Assert.Equal((false, true, 77, limit),
            (loaded.HideOtherRolesBloodBar, loaded.HideChatPopupWin, loaded.ShortcutGoodsID2, loaded.JewelUpdateLimitLevel));
        Assert.Equal((int)QdQualityManager.DeviceLevel, (int)QdQualityManager.QualitySetting);
    }

    [Theory]
    [InlineData(51, 200, 0)]
    [InlineData(52, 35, 6)]
    [InlineData(53, 35, 6)]
    public void Auto_fight_settings_need_all_fields(int count, int radius, int temp)
    {
        var fields = Enumerable.Repeat("False", count).ToArray();
        (fields[0], fields[9], fields[29], fields[31], fields[32]) = ("35", "ShiQuEquip:3,1>True$2>False$#5>True$#!",
            "yaoshui:101>True,102>False,", "5", "6");
        SettingsStore.SetString(FightKey, string.Join('|', fields));
        Global.SVLoadAutoFightSettings();
        var loaded = Global.Data.AutoFightData!;
        Assert.Equal((radius, temp), (loaded.FightRadius, loaded.temp));
        if (count < 52)
            return;
        Assert.Equal(new Dictionary<int, bool> { [101] = true, [102] = false }, loaded.yaoshuiDic);
        var filters = Assert.Single(loaded.ShiQuEquipDataDic).Value;
        Assert.Equal((3, 2, true, 0), (filters.PickUp, filters.occDic.Count, filters.starDic[5], filters.jieDic.Count));
    }

    [Fact]
    public void Settings_of_the_panels_are_the_same_after_loading()
    {
        Global.SVLoadAutoFightSettings();
        Global.SVLoadOtherSetting();
        var fight = Global.Data.AutoFightData!;
        var other = Global.Data.otherData!;
        fight.FightRadius = 7;
        fight.LifeLessThanX = 40;
        fight.CWWuPin = true;
        fight.yaoshuiDic = new() { [1001] = false, [1002] = true };
        fight.CWShiQuEquipDataDic = new() { [2] = new SVSettingData(2) { occDic = { [0] = true }, jieDic = { [3] = false, [4] = true } } };
        other.JYDic[0] = 12;
        Global.SVSaveAutoFightSettings();
        Global.SVSaveOtherSetting();
        Assert.Equal((52, 9), (SettingsStore.GetString(FightKey).Split('|').Length, SettingsStore.GetString(OtherKey).Split('|').Length));
        Global.SVLoadAutoFightSettings();
        Global.SVLoadOtherSetting();
        var loaded = Global.Data.AutoFightData!;
        Assert.Equal((7, 40, true, 12), (loaded.FightRadius, loaded.LifeLessThanX, loaded.CWWuPin, Global.Data.otherData!.JYDic[0]));
        Assert.Equal(fight.yaoshuiDic, loaded.yaoshuiDic);
        var filters = loaded.CWShiQuEquipDataDic[2];
        Assert.Equal((true, 0, false, true), (filters.occDic[0], filters.starDic.Count, filters.jieDic[3], filters.jieDic[4]));
    }

    [Theory]
    [InlineData("2026-03-01 00:00:00", true)]
    [InlineData("2027-03-01 00:00:00", false)]
    public void Festival_settings_do_not_apply_to_the_next_festival(string festival, bool counts)
    {
        Leader.JieriStartDay = festival;
        SettingsStore.SetString(OtherKey,
            "xfsj:1>False,|BeiBaoHuiShou:|3|4|jrsj2026-03-01:8>True,|hfsj:|JingYuan:0>5,|BaoDian:|TieXinMiShu:1>9,");
        Global.SVLoadOtherSetting();
        var loaded = Global.Data.otherData!;
        Assert.Equal((false, 4, 5, 9, counts),
            (loaded.xfsjDic[1], loaded.temp, loaded.JYDic[0], loaded.TieXinMiShuBeiShuDic[1], loaded.jrsjDic.ContainsKey(8)));
    }

    [Theory]
    [InlineData("yaoshui:101>True,102>False", 1)]
    [InlineData("yaoshui:101>perhaps,102>False,", 1)]
    [InlineData("yaoshui:101>True,:x", 1)]
    [InlineData("wupin:101>True,", 0)]
    [InlineData("", 0)]
    public void Setting_entries_need_their_tag_and_end_mark(string text, int count) =>
        Assert.Equal(count, Global.GetDicByString(text, "yaoshui").Count);

    [Fact]
    public void Pick_up_settings_are_sent_as_one_number()
    {
        var data = new LocalAutoFightData();
        Global.SetAutoGetThingsValus(data, 0x01F80004);
        Assert.Equal((true, false, false, false), (data.Color_Lan, data.Color_Bai, data.JinBi, data.QiTaDaoJu));
        Global.Data.SysSetting = new SystemSettingData { ChatDiYu = false, AutoSellTuJian = false };
        Assert.Equal(0x01F80004, Global.GetAutoGetThingsFlag(data));
        data.JinBi = true;
        data.Color_Zi = true;
        Global.Data.SysSetting.ChatDiYu = true;
        Assert.Equal(0x01F80004 | 1 << 28 | 1 << 3 | 1 << 4, Global.GetAutoGetThingsFlag(data));
    }

    [Fact]
    public void Low_frame_rate_reduces_the_quality_and_notifies_once()
    {
        SetSystemParameters(("ZhenShu", "20,30"), ("ZhenShuTime", "10"));
        Global.Data.SysSetting = new SystemSettingData { HideGameEffect = false };
        QdQualityManager.QualitySetting = KyQualitySetting.Middle;
        var manager = new SystemSettingManager();
        manager.Init();
        Run(13); // the measured rate follows slowly
        Assert.Equal((KyQualitySetting.Middle, false), (QdQualityManager.QualitySetting, manager.FpsTipIsOpen));
        Run(4);
        Assert.Equal((KyQualitySetting.Low, true), (QdQualityManager.QualitySetting, manager.FpsTipIsOpen));
        Run(30);
        Assert.False(Global.Data.SysSetting.HideGameEffect); // the player has not answered yet
        manager.FpsTipIsOpen = false;
        Run(1);
        Assert.Equal((true, false), (Global.Data.SysSetting.HideGameEffect, QdQualityManager.ParticleEnabled));
        QdQualityManager.ParticleEnabled = true;

        void Run(int seconds)
        {
            for (var frame = 0; frame < seconds * 15; frame++)
            {
                GameLoop.Step(1 / 15.0);
                manager.Update();
            }
        }
    }
}
