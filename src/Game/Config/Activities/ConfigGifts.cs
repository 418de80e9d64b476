namespace Dawnmere.Game;

/// <summary>What is multiplied during a festival.</summary>
[Pending]
public static partial class ConfigJieriFanbei
{
    public static void InitData()
    {
    }

    public static void InitTypeData()
    {
    }
}

/// <summary>Gifts for reaching a level.</summary>
[Pending]
public static partial class ConfigUpLevelGifts
{
    public static void PreloadConfigData()
    {
    }
}

/// <summary>Gifts for coming every day and for growing strong.</summary>
[Pending]
public static partial class ConfigGift
{
    public static void PreParseXml()
    {
    }
}
