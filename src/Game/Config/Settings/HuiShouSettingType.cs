namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Which filters a set of settings is built from.</summary>
public enum HuiShouSettingType
{
    SystemSetting = 0,
    ShiQuEquip = 1,
    BagSetting = 2,
    NewShiQuEquip = 3,
    CWNewShiQuEquip = 4,
}

/// <summary>Which goods a settings panel asks for: the role's, then the pet's.</summary>
public enum SettingType
{
    YaoShui = 0,
    ZhiShengDan = 1,
    WuPin = 2,
    CWYaoShui = 3,
    CWZhiShengDan = 4,
    CWWuPin = 5,
}
