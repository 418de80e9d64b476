namespace Dawnmere.Game;

/// <summary>One entry of a reward cell: "goods,count,bound,forge level,...". Entries are separated by "|".</summary>
public sealed class GiftGoodData
{
    public int goodID, count, isBind, forgeLevel, zhuijiaLevel, lucky, zhuoyueLevel;

    public static GiftGoodData Parse(string? goodStr)
    {
        var data = new GiftGoodData();
        if (string.IsNullOrEmpty(goodStr))
            return data;
        var parts = Array.ConvertAll(goodStr.Split(','), ConvertExt.SafeConvertToInt32);
        Array.Resize(ref parts, 7);
        data.goodID = parts[0];
        data.count = parts[1];
        data.isBind = parts[2];
        data.forgeLevel = parts[3];
        data.zhuijiaLevel = parts[4];
        data.lucky = parts[5];
        data.zhuoyueLevel = parts[6];
        return data;
    }

    /// <summary>Returns null for an empty cell.</summary>
    public static GiftGoodData[]? ParseArray(string? goodArrayStr) =>
        string.IsNullOrEmpty(goodArrayStr) ? null : Array.ConvertAll(goodArrayStr.Split('|'), Parse);
}
