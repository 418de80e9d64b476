/*
 * Declares the rows of the map files, and of tables that are read cell by cell, as classes that
 * hold only fields. Table binds each class to a file and an element name, and the attributes of a
 * field state the rule for its column, such as a range or the table whose rows it names.
 * Attributes in front of several fields hold for each of them, so a field that needs another rule
 * must get a declaration of its own. ReferenceCheck walks the row classes of a table with
 * TableSchema and RowColumns, and compares several of these columns with other tables.
 */
using Dawnmere.Game;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Builder;

// What stands on maps, and the tables that client and realm read cell by cell instead of into rows of their own: declared here, they are held to the same
// rules as all others.

[Table(DeclaredTable.Maps, "Settings", Key = "", MayBeEmpty = true)]
public sealed class MapSettingsRow : XmlRow
{
    [Column, Within(0, 9)] public int PKMode, RealiveMode;
    [Column, Within(0, 1)] public int NotLostEquip, IsolatedMap, HoldRole, HoldMonster, HoldNPC;
}

[Table(DeclaredTable.Maps, "Limits", Key = "", MayBeEmpty = true)]
public sealed class MapLimitsRow : XmlRow
{
    [Column] public int[] MagicIDs = [], GoodsIDs = [];
    [Column, Within(0)] public int MinZhuanSheng;
    /// <summary>
    /// Must equal the second number of LevelLimit in Settings: if that is "0,50|5,80", this is 50.
    /// ReferenceCheck counts a missing level as 0 on both sides.
    /// </summary>
    [Column, Names("LevelUp")] public int MinLevel;
    [Column] public string HelpHint = "";
}

[Table(DeclaredTable.Maps, "Teleport", Key = "", MayBeEmpty = true)]
public sealed class GateRow : XmlRow
{
    [Column, Needed, Names("Decorations")] public int Code;
    [Column, Needed, Names("Settings")] public int To;
    /// <summary>
    /// The table QiYuInFo/ChuanSongMen refers to a gate by its map and Key, so a Key that changes
    /// here must change there too.
    /// </summary>
    [Column] public int Key, X, Y, ToX, ToY;
    [Column, Needed, Within(1, 1000)] public int Radius;
    [Column, Within(0, 7)] public int ToDirection;
    [Column, Within(0, 1)] public int Show;
    [Column, Within(0)] public int TeleportType, Area;
    [Column] public string Tip = "";
}

[Table(DeclaredTable.Maps, "NPC", Key = "", MayBeEmpty = true)]
public sealed class PersonRow : XmlRow
{
    /// <summary>
    /// QuestCheck collects these codes to decide whether the NPCs who give a quest and take it back
    /// stand on a map.
    /// </summary>
    [Column, Needed, Names("npcs")] public int Code;
    [Column] public int X, Y;
    [Column, Within(0, 7)] public int Dir;
}

[Table(DeclaredTable.Maps, "Monster", Key = "", MayBeEmpty = true)]
public sealed class CampRow : XmlRow
{
    [Column, Needed, Names("Monsters")] public int Code;
    /// <summary>
    /// On the map of a dungeon, ReferenceCheck demands exactly one row with the code of the boss
    /// and a Num of 1.
    /// </summary>
    [Column] public int X, Y, Num;
    [Column, Within(0)] public int Radius, Area, Rest;
    [Column, Within(0, 1)] public int ForQuest;
}

[Table(DeclaredTable.Maps, "Item", Key = "", MayBeEmpty = true)]
public sealed class CurtainRow : XmlRow
{
    [Column] public int ID, Show;
    [Column] public string Path = "", Pos = "", ZuDang = "", Description = "";
}

[Table("SystemTasks", "Task", Key = "", MayBeEmpty = true)]
public sealed class WidePlaceRow : XmlRow
{
    [Column, Within(1)] public int TargetFrom1, TargetFrom2;
}

[Table("Language", "Text", Key = "ChineseText", MayBeEmpty = true)]
public sealed class TranslationRow : XmlRow
{
    [Column, Needed] public string ChineseText = "";
    [Column] public string OtherLangText = "", BetterChinese = "";
}

/// <summary>
/// Each parameter is a row, not a column. ReferenceCheck therefore finds a value by comparing Name,
/// and reads the cell Value.
/// </summary>
[Table("SystemParams", "Param", Key = "Name", MayBeEmpty = true)]
public sealed class ParameterRow : XmlRow
{
    [Column, Needed] public string Name = "";
    [Column] public string Value = "";
}

[Table("Sound", "Clip", Key = "Name", Bundle = Consts.GAME_RES_NAME_VO, MayBeEmpty = true)]
public sealed class SoundRow : XmlRow
{
    /// <summary>
    /// Player must be the Name of a Player element in the same table, which SoundPlayerRow
    /// describes.
    /// </summary>
    [Column, Needed] public string Name = "", Player = "";
    [Column] public string Folder = "", ZuoQiGood = "";
    [Column] public int LoadType, MixerType, occ;
}

[Table("Sound", "Player", Key = "Name", Bundle = Consts.GAME_RES_NAME_VO, MayBeEmpty = true)]
public sealed class SoundPlayerRow : XmlRow
{
    [Column, Needed] public string Name = "";
    [Column] public int PlayerType, SourceCount, MixerType;
    [Column] public float PlayerVol, MinVol, MaxVol, MinPitch, MaxPitch, ZuoQi_FootSoundTime;
}

[Table("ShengWangXunZhang", "ShengWangXunZhang")]
public sealed class MedalRow : XmlRow
{
    [Column, Needed] public int ID;
    /// <summary>
    /// Five numbers, a bar and two numbers, as in "1,100,20,30,5|1000,50". ReferenceCheck reports
    /// any other form, even an empty cell.
    /// </summary>
    [Column, Needed] public string QiangHua = "";
    [Column, Within(0)] public int LifeV, AddAttack, AddDefense, HitV;
}

[Table("ShengWangSpecialAttribute", "ShengWangSpecialAttribute")]
public sealed class MedalsTogetherRow : XmlRow
{
    [Column, Needed] public int ID;
    /// <summary>
    /// Fractions, so 0.05 fits and 5 does not.
    /// </summary>
    [Column, Needed, Within(0, 1)] public double ZhiMingYiJi, DiKangZhiMingYiJi;
}

[Table("KaoHuo", "KaoHuo", Key = "")]
public sealed class LanternRow : XmlRow
{
    /// <summary>
    /// Must be the same text as EventTime in the first row of MoBaiChengZhu, or ReferenceCheck
    /// reports it.
    /// </summary>
    [Column, Times(TimeCell.Window)] public string EventTime = "";
}

[Table("UIModel", "Mod")]
public sealed class ShownModelRow : XmlRow
{
    [Column] public int ID;
    [Column] public string ResName = "";
}

[Table("AutoSystemChat", "Line", Key = "")]
public sealed class LoadingLineRow : XmlRow
{
    [Column] public int MinZhuanSheng, MaxZhuanSheng, MinLevel, MaxLevel;
    [Column] public string Content = "";
}

[Table("DaBaoHuoDong/GoldPigBoss", "Info", Key = "")]
public sealed class GoldenBossRow : XmlRow
{
    [Column, Names("Monsters")] public int BOSSID;
}

[Table("TaoZhuangZhanShi", "Set")]
public sealed class MastersSetRow : XmlRow
{
    [Column] public int ID, Occupation;
    [Column, Names("Goods")] public string Goods = "";
}

/// <summary>
/// The three tables have the same columns, so one class serves them all, and a rule changed here
/// changes for each.
/// </summary>
[Table("Roles/ZhuanSheng_0", "ZhuanSheng", Key = "ChangeLifeID"), Table("Roles/ZhuanSheng_1", "ZhuanSheng", Key = "ChangeLifeID"),
    Table("Roles/ZhuanSheng_2", "ZhuanSheng", Key = "ChangeLifeID")]
public sealed class RebirthRow : XmlRow
{
    [Column, Needed] public int ChangeLifeID;
    [Column, Needed] public double ExpProportion;
}

/// <summary>
/// Six different elements of one table share this class. ReferenceCheck reduces the row types of a
/// table to distinct ones, so the shared columns are not checked six times.
/// </summary>
[Table("SettingsSon", "Obstruction", Key = ""), Table("SettingsSon", "ObsZIndex", Key = ""), Table("SettingsSon", "ShowCPUUsage", Key = "")]
[Table("SettingsSon", "ShowFindWay", Key = ""), Table("SettingsSon", "Punish", Key = ""), Table("SettingsSon", "KeyPoints", Key = "")]
public sealed class SwitchRow : XmlRow
{
    [Column, Within(0, 1)] public int Show;
}

/// <summary>A picture in an atlas. Those of a folder stand beside the list and have borders in pixels, others say where they are.</summary>
[Table(DeclaredTable.Atlases, "Sprite", Key = "Name", MayBeEmpty = true)]
public sealed class SpriteRow : XmlRow
{
    [Column] public string Name = "", Source = "";
    [Column] public int Left, Right, Top, Bottom, TipX, TipY;
}
