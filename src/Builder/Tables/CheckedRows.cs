using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

// Row classes only for the checks of the builder: objects on maps, and tables whose cells the client and the server read without a row
// class.

[Table(TableSchema.Maps, "Settings", Key = "", MayBeEmpty = true)]
public sealed class MapSettingsRow : XmlRow
{
    [Column, Range(0, 9)] public int PKMode, RealiveMode;
    [Column, Range(0, 1)] public int NotLostEquip, IsolatedMap, HoldRole, HoldMonster, HoldNPC;
}

[Table(TableSchema.Maps, "Limits", Key = "", MayBeEmpty = true)]
public sealed class MapLimitsRow : XmlRow
{
    [Column] public int[] GoodsIDs = [];
    [Column, Range(0)] public int MinZhuanSheng;
    [Column, ForeignKey("LevelUp")] public int MinLevel;
    [Column] public string HelpHint = "";
}

[Table(TableSchema.Maps, "Teleport", Key = "", MayBeEmpty = true)]
public sealed class GateRow : XmlRow
{
    [Column, Required, ForeignKey("Decorations")] public int Code;
    [Column, Required, ForeignKey("Settings")] public int To;
    [Column] public int Key, X, Y, ToX, ToY;
    [Column, Required, Range(1, 1000)] public int Radius;
    [Column, Range(0, 7)] public int ToDirection;
    [Column, Range(0, 1)] public int Show;
    [Column, Range(0)] public int TeleportType, Area;
    [Column] public string Tip = "";
}

[Table(TableSchema.Maps, "NPC", Key = "", MayBeEmpty = true)]
public sealed class NpcRow : XmlRow
{
    [Column, Required, ForeignKey("npcs")] public int Code;
    [Column] public int X, Y;
    [Column, Range(0, 7)] public int Dir;
}

[Table(TableSchema.Maps, "Monster", Key = "", MayBeEmpty = true)]
public sealed class SpawnRow : XmlRow
{
    [Column, Required, ForeignKey("Monsters")] public int Code;
    [Column] public int X, Y, Num;
    [Column, Range(0)] public int Radius, Area, Rest;
    [Column, Range(0, 1)] public int ForQuest;
}

[Table(TableSchema.Maps, "Item", Key = "", MayBeEmpty = true)]
public sealed class BarrierRow : XmlRow
{
    [Column] public int ID, Show;
    [Column] public string Path = "", Pos = "", ZuDang = "", Description = "";
}

[Table("SystemTasks", "Task", Key = "", MayBeEmpty = true)]
public sealed class QuestRadiusRow : XmlRow
{
    [Column, Range(1)] public int TargetFrom1, TargetFrom2;
}

[Table("Language", "Text", Key = "ChineseText", MayBeEmpty = true)]
public sealed class TranslationRow : XmlRow
{
    [Column, Required] public string ChineseText = "";
    [Column] public string OtherLangText = "", BetterChinese = "";
}

[Table("SystemParams", "Param", Key = "Name", MayBeEmpty = true)]
public sealed class ParameterRow : XmlRow
{
    [Column, Required] public string Name = "";
    [Column] public string Value = "";
}

[Table("Sound", "Clip", Key = "Name", Bundle = Consts.GAME_RES_NAME_VO, MayBeEmpty = true)]
public sealed class SoundRow : XmlRow
{
    [Column, Required] public string Name = "", Player = "";
    [Column] public string Folder = "", ZuoQiGood = "";
    [Column] public int LoadType, MixerType, occ;
}

[Table("Sound", "Player", Key = "Name", Bundle = Consts.GAME_RES_NAME_VO, MayBeEmpty = true)]
public sealed class SoundPlayerRow : XmlRow
{
    [Column, Required] public string Name = "";
    [Column] public int PlayerType, SourceCount, MixerType;
    [Column] public float PlayerVol, MinVol, MaxVol, MinPitch, MaxPitch, ZuoQi_FootSoundTime;
}

[Table("ShengWangXunZhang", "ShengWangXunZhang")]
public sealed class MedalRow : XmlRow
{
    [Column, Required] public int ID;
    [Column, Required] public string QiangHua = "";
    [Column, Range(0)] public int LifeV, AddAttack, AddDefense, HitV;
}

[Table("ShengWangSpecialAttribute", "ShengWangSpecialAttribute")]
public sealed class MedalSetRow : XmlRow
{
    [Column, Required] public int ID;
    [Column, Required, Range(0, 1)] public double ZhiMingYiJi, DiKangZhiMingYiJi;
}

[Table("KaoHuo", "KaoHuo", Key = "")]
public sealed class EveningLightRow : XmlRow
{
    [Column, TimeFormat(TimeFormat.Period)] public string EventTime = "";
}

[Table("UIModel", "Mod")]
public sealed class ShownModelRow : XmlRow
{
    [Column] public int ID;
    [Column] public string ResName = "";
}

[Table("AutoSystemChat", "Line", Key = "")]
public sealed class LoadingTipRow : XmlRow
{
    [Column] public int MinZhuanSheng, MaxZhuanSheng, MinLevel, MaxLevel;
    [Column] public string Content = "";
}

[Table("DaBaoHuoDong/GoldPigBoss", "Info", Key = "")]
public sealed class GoldenBossRow : XmlRow
{
    [Column, ForeignKey("Monsters")] public int BOSSID;
}

[Table("TaoZhuangZhanShi", "Set")]
public sealed class GmGearSetRow : XmlRow
{
    [Column] public int ID, Occupation;
    [Column, ForeignKey("Goods")] public string Goods = "";
}

[Table("Roles/ZhuanSheng_0", "ZhuanSheng", Key = "ChangeLifeID"), Table("Roles/ZhuanSheng_1", "ZhuanSheng", Key = "ChangeLifeID"),
    Table("Roles/ZhuanSheng_2", "ZhuanSheng", Key = "ChangeLifeID")]
public sealed class RebirthRow : XmlRow
{
    [Column, Required] public int ChangeLifeID;
    [Column, Required] public double ExpProportion;
}

[Table("SettingsSon", "Obstruction", Key = ""), Table("SettingsSon", "ObsZIndex", Key = ""), Table("SettingsSon", "ShowCPUUsage", Key = "")]
[Table("SettingsSon", "ShowFindWay", Key = ""), Table("SettingsSon", "Punish", Key = ""), Table("SettingsSon", "KeyPoints", Key = "")]
public sealed class ToggleRow : XmlRow
{
    [Column, Range(0, 1)] public int Show;
}

/// <summary>An image in an atlas. "Source" is its file, if the images are not in the folder of the list. The borders are in
/// pixels.</summary>
[Table(TableSchema.Atlases, "Sprite", Key = "Name", MayBeEmpty = true)]
public sealed class AtlasSpriteRow : XmlRow
{
    [Column] public string Name = "", Source = "";
    [Column] public int Left, Right, Top, Bottom, TipX, TipY;
}
