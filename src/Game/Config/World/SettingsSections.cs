namespace Dawnmere.Game;

// The initial values apply if the file lacks a section. The game is playable with them.

/// <summary>Section "SpeedConfig" of the game settings.</summary>
[Table("SettingsSon", "SpeedConfig", Key = "")]
public sealed class SettingsSpeedConfig : XmlRow
{
    [Column] public int WalkUnitCost;
    [Column] public int RunUnitCost;
    [Column] public string Tick = "";
    [Column] public int MaxAttackSlotTick = 1400;
}

/// <summary>Section "DistanceConfig" of the game settings.</summary>
[Table("SettingsSon", "DistanceConfig", Key = "")]
public sealed class SettingsDistanceConfig : XmlRow
{
    [Column] public int WalkStepWidth;
    [Column] public int RunStepWidth;
    [Column] public int MaxAttackDistance;
    [Column] public int MinAttackDistance;
    [Column] public int MaxMagicDistance;
    [Column] public int MaxUnWatchDistance = 2400;
}

/// <summary>Section "SpriteConfig" of the game settings.</summary>
[Table("SettingsSon", "SpriteConfig", Key = "")]
public sealed class SettingsSpriteConfig : XmlRow
{
    [Column] public int LifeTotalWidth;
    [Column] public int HoldWidth;
    [Column] public int HoldHeight;
}

/// <summary>Section "SpriteBrushes" of the game settings.</summary>
[Table("SettingsSon", "SpriteBrushes", Key = "")]
public sealed class SettingsSpriteBrushes : XmlRow
{
    private const string White = "255,255,255,255";

    [Column] public string FactionBrushColor = White;
    [Column] public string ClanBrushColor = White;
    [Column] public string SnameBrushColor = White;
    [Column] public string LifeBrushColor = White;
}

/// <summary>Section "GoodsPack" of the game settings.</summary>
[Table("SettingsSon", "GoodsPack", Key = "")]
public sealed class SettingsGoodsPack : XmlRow
{
    [Column] public int MaxOvertimeTick = 60;
    [Column] public int PackDestroyTimeTick = 90;
}

/// <summary>Section "Alive" of the game settings.</summary>
[Table("SettingsSon", "Alive", Key = "")]
public sealed class SettingsAlive : XmlRow
{
    [Column] public int GoodsID = -1;
    [Column] public int MaxLevel = 10;
}

/// <summary>Section "Task" of the game settings.</summary>
[Table("SettingsSon", "Task", Key = "")]
public sealed class SettingsTask : XmlRow
{
    [Column] public int MaxOverTimeTick;
    [Column] public int MaxFocusNum = 4;
}
