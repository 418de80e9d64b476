using System.Globalization;
using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Attachment points of an item's model, and the effects on them.</summary>
public sealed class Caching3DSubObjectsItem
{
    public List<string> emtpyObjectNames = [];

    /// <summary>Codes of the effects by forge level, for each attachment point.</summary>
    public List<string[]> subObjectsList = [];
}

// Appearance of items: names, models, shaders, colours, and the effects of forging.
public static partial class Global
{
    private const string White = "FFFFFF";
    private const string NoEffect = "-1";

    private static readonly string[] QualityColours = [White, "5AAC46", "6ECAEC", "CE82FF", "FF882D", "FF882D", "BB1F20"];

    /// <summary>Attachment points by "Good_" and the item's id.</summary>
    public static readonly Dictionary<string, Caching3DSubObjectsItem> Caching3DSubObjectsItemGoodVODict = [];

    public static string GetGoods3DResNameByID(int goodsID) => ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.ResName ?? "";

    /// <summary>Returns the model of an item that lies on the ground.</summary>
    public static string GetFallGoods3DResNameByID(int goodsID) => ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.FallGoodsIcon ?? "";

    public static string GetModelResNameByID(int modelID) =>
        GetXElement(GetGameResXml(GAME_CONFIG_UI_MODEL_FILE), "Mod", "ID",
            modelID.ToString(CultureInfo.InvariantCulture))?.GetAttributeStr("ResName") ?? "";

    public static string GetGameResImageString(string name) => "NetImages/GameRes/Images/Plate/" + name;

    /// <summary>Returns the material set of a forge level, counted from 1.</summary>
    public static int GetGoodsShaderIDsByID(int goodsID, int forgeLevel) => GetGoodsShaderIDsByForge(goodsID, forgeLevel - 1);

    /// <summary>Returns the material set of a forge level, counted from 0.</summary>
    public static int GetGoodsShaderIDsByForge(int goodsID, int forgeLevel) =>
        ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.ShaderIDList?.ElementAtOrDefault(forgeLevel) ?? 0;

    public static int GetGoodsQuality(int goodsID) => Super.GetGoodsQuality(goodsID);

    public static int GetGoodsQuality(GoodVO? row) => Super.GetGoodsQuality(row);

    public static string GetGoodsQualityColor(int quality) => QualityColours[Math.Clamp(quality, 0, QualityColours.Length - 1)];

    public static string GetGoodsColorString(int goodsID) => ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.GoodsColor ?? White;

    public static string GetGoodsNameByGoodsData(GoodsData? goods, bool coloured)
    {
        if (goods == null || ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID) is not { } row)
            return GetLang("无");
        var name = GetLang(row.Title).Trim();
        if (goods.ExcellenceList is { Count: > 0 and var stars })
            name = stars + GetLang("星·") + name;
        return coloured ? GetColorStringForText(row.GoodsColor, name) : name;
    }

    public static string GetGoodsNameByID(int goodsID, bool coloured) => GetGoodsNameByGoodsData(GetDummyGoodsData(goodsID, 0), coloured);

    public static bool AssertException(bool condition, string message)
    {
        if (!condition)
            OBDebug.LogError(message);
        return condition;
    }

    /// <summary>Reads "#rrggbb" or "#aarrggbb". Other texts give white.</summary>
    public static SolidColorBrush ParseStringColor(string? color)
    {
        var digits = color?.Replace("#", "") ?? "";
        if (digits.Length == 0)
            return new SolidColorBrush(SLColor.White);
        var hasAlpha = digits.Length == 8;
        if (digits.Length >= 6 && uint.TryParse(digits.AsSpan(0, hasAlpha ? 8 : 6), NumberStyles.AllowHexSpecifier,
            CultureInfo.InvariantCulture, out var packed))
            return new SolidColorBrush(hasAlpha ? packed : packed | 0xFF000000);
        OBDebug.LogError($"cannot read the colour \"{color}\": expected six or eight hexadecimal digits");
        return new SolidColorBrush(SLColor.White);
    }

    /// <summary>Finds the attachment points of an item's model and their effects. Returns false if it has none.</summary>
    public static bool Get3DSubObjectsByXmlNode(GoodVO? row, out List<string>? emptyObjectNames, out List<string[]>? subObjects)
    {
        emptyObjectNames = null;
        subObjects = null;
        if (row == null)
            return false;
        var key = "Good_" + row.ID;
        if (!Caching3DSubObjectsItemGoodVODict.TryGetValue(key, out var known))
        {
            var names = row.GuaJieDian.Split('|');
            var effects = row.GuaJieTeXiao.Split('|');
            if (row.GuaJieDian.Length == 0 || row.GuaJieTeXiao.Length == 0 || names.Length != effects.Length)
                return false;
            Caching3DSubObjectsItemGoodVODict[key] = known = new Caching3DSubObjectsItem
            {
                emtpyObjectNames = [.. names],
                subObjectsList = [.. effects.Select(static codes => codes.Split(','))],
            };
        }
        emptyObjectNames = known.emtpyObjectNames;
        subObjects = known.subObjectsList;
        return true;
    }

    /// <summary>Adds the effects of a forge level to a weapon. Stops at the first attachment point that has none.</summary>
    public static void AddSpecialGameObjects4Goods(
        SceneObject? model, int goodsID, int layer, float particleScale, int forgeLevel, OnLoadChildResComplete? completeCallback)
    {
        if (!Get3DSubObjectsByXmlNode(ConfigGoods.GetGoodsXmlNodeByID(goodsID), out var names, out var effects))
            return;
        for (var i = 0; i < names!.Count; i++)
        {
            if (EngineUtils.FindGameObjectByName(model, names[i]) is not { } place)
                continue;
            if (effects![i].ElementAtOrDefault(forgeLevel) is null or NoEffect ||
                ConfigDecoration.GetDecorationVOByCode(SafeConvertToInt32(effects[i][forgeLevel])) is not { } effect)
                return;
            EngineUtils.LoadChildRes(effect.ResName, QdResourceManager.GetBundleID("Decoration", effect.ResName), place, Vector3.Zero,
                CacheType.CacheAutoRelease, 0, layer, completeCallback, isSetLocalPos: true);
        }
    }
}
