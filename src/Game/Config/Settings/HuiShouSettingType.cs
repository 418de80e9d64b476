namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Which filter tables a settings window uses.</summary>
public enum HuiShouSettingType
{
    SystemSetting = 0,
    ShiQuEquip = 1,
    BagSetting = 2,
    NewShiQuEquip = 3,
    CWNewShiQuEquip = 4,
}

/// <summary>Which items a settings window lists: the player's, then the pet's.</summary>
public enum SettingType
{
    YaoShui = 0,
    ZhiShengDan = 1,
    WuPin = 2,
    CWYaoShui = 3,
    CWZhiShengDan = 4,
    CWWuPin = 5,
}
