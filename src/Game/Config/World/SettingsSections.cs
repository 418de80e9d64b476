namespace Dawnmere.Game;

/// <summary>The section "SpeedConfig" of the play constants.</summary>
public sealed class SettingsSpeedConfig : XmlRow
{
    [Column] public int WalkUnitCost;
    [Column] public int RunUnitCost;
    [Column] public string Tick = "";
    [Column] public int MaxAttackSlotTick;
}

/// <summary>The section "DistanceConfig" of the play constants.</summary>
public sealed class SettingsDistanceConfig : XmlRow
{
    [Column] public int WalkStepWidth;
    [Column] public int RunStepWidth;
    [Column] public int MaxAttackDistance;
    [Column] public int MinAttackDistance;
    [Column] public int MaxMagicDistance;
    [Column] public int MaxUnWatchDistance;
}

/// <summary>The section "SpriteConfig" of the play constants.</summary>
public sealed class SettingsSpriteConfig : XmlRow
{
    [Column] public int LifeTotalWidth;
    [Column] public int HoldWidth;
    [Column] public int HoldHeight;
}

/// <summary>The section "SpriteBrushes" of the play constants.</summary>
public sealed class SettingsSpriteBrushes : XmlRow
{
    [Column] public string FactionBrushColor = "";
    [Column] public string ClanBrushColor = "";
    [Column] public string SnameBrushColor = "";
    [Column] public string LifeBrushColor = "";
}

/// <summary>The section "GoodsPack" of the play constants.</summary>
public sealed class SettingsGoodsPack : XmlRow
{
    [Column] public int MaxOvertimeTick;
    [Column] public int PackDestroyTimeTick;
}

/// <summary>The section "Alive" of the play constants.</summary>
public sealed class SettingsAlive : XmlRow
{
    [Column] public int GoodsID;
    [Column] public int MaxLevel;
}

/// <summary>The section "Task" of the play constants.</summary>
public sealed class SettingsTask : XmlRow
{
    [Column] public int MaxOverTimeTick;
    [Column] public int MaxFocusNum;
}
