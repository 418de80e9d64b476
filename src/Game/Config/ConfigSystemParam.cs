using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Named game parameters from one table. Each is parsed on first use and cached per result type.</summary>
public static class ConfigSystemParam
{
    public const string ZBHuiShouCategoriy = "ZBHuiShouCategoriy";
    public const string ZBShiQuCategoriy = "ZBShiQuCategoriy";
    public const string ZBDuiBiCategoriy = "ZBDuiBiCategoriy";
    public const string ZBKuaiChuanCategoriy = "ZBKuaiChuanCategoriy";
    public const string ZhuangBeiTip = "ZhuangBeiTip";

    private static readonly Dictionary<string, string> _CacheStr = [];
    private static readonly Dictionary<(string Name, Type Form), object> ParsedValues = [];
    private static readonly Dictionary<string, string[]> _SetCachingStringParams = [];
    private static readonly Dictionary<string, List<(int Low, int High)>> PZTypeCategoriys = [];

    public static readonly int[] IntArrayEmpty = [];
    public static readonly float[] FloatArrayEmpty = [];
    public static readonly double[] DoubleArrayEmpty = [];
    public static readonly string[] StringArrayEmpty = [];

    private static Dictionary<int, int>? _jishouDic;

    /// <summary>Time between two offers in the shop. Throws if the parameter is missing.</summary>
    public static int DianPuFaBuTime => ParseStrictly("FaBuCD");

    public static float SaleRange => (float)GetSystemParamDoubleByName("SaleRange");

    /// <summary>Idle time before the low-power view, in ticks of 100 ns.</summary>
    public static long LowPowerTime => GetSystemParamIntByName("LowPowerTime") * TimeSpan.TicksPerSecond;

    public static int EquipStarMax => ParseStrictly("EquipStarMax");

    public static bool IsNewZuoQi => GetSystemParamByName("ZuoQiSystem") == "2";

    /// <summary>Loads the parameter file. In store review mode only the review file counts.</summary>
    public static void InitSystemParameters()
    {
        var file = Context.IsAPPVerify && Global.VersionCode > 0 ? "Config/SystemParamsIosVerify.Xml" : "Config/SystemParams.Xml";
        if (XmlManager.GetGameResXml(file) is not { } root)
            return;
        foreach (var param in root.ElementsList("Param"))
            _CacheStr[param.Attribute("Name")?.Value ?? ""] = param.Attribute("Value")?.Value ?? "";
    }

    public static string? GetSystemParamByName(string name) => _CacheStr.GetValueOrDefault(name);

    public static long GetSystemParamIntByName(string name) => Read(name, -1L, -1L, static (text, _) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0);

    public static double GetSystemParamDoubleByName(string name) =>
        Read(name, 0.0, 0.0, static (text, _) => ConvertExt.SafeConvertToDouble(text));

    public static int[]? GetSystemParamIntArrayByName(string name, char split = ',') =>
        Read(name, IntArrayEmpty, null, ToIntegers, split);

    public static float[]? GetSystemParamFloatArrayByName(string name, char split = ',') =>
        Read(name, FloatArrayEmpty, null, static (text, split) => Array.ConvertAll(text.Split(split), ToFloat), split);

    public static double[]? GetSystemParamDoubleArrayByName(string name) => Read(name, DoubleArrayEmpty, null, ToDoubles);

    public static string[]? GetSystemParamStringArrayByName(string name, char split = ',') =>
        Read(name, StringArrayEmpty, null, static (text, split) => text.Split(split), split);

    /// <summary>Splits a text that does not come from the parameter file, and caches the parts under a name.</summary>
    public static string[] SetSystemParamStringArrayByName(string name, string value, char split)
    {
        if (_SetCachingStringParams.TryGetValue(name, out var known))
            return known;
        return string.IsNullOrEmpty(value) ? StringArrayEmpty : _SetCachingStringParams[name] = value.Trim().Split(split);
    }

    /// <summary>Searches the text without building a list, because it is called in each frame.</summary>
    public static bool SystemParamContianKeyForIntArray(string name, int item, char split)
    {
        var text = GetSystemParamByName(name).AsSpan();
        if (text.IsEmpty)
            return false;
        foreach (var part in text.Split(split))
        {
            // A part that is not a number counts as 0.
            _ = int.TryParse(text[part], CultureInfo.InvariantCulture, out var number);
            if (number == item)
                return true;
        }
        return false;
    }

    public static bool ContainString(string[] texts, string value) => Array.IndexOf(texts, value) >= 0;

    public static HashSet<int> GetSystemParamIntSetByName(string name, char split) =>
        ReadGroups<HashSet<int>>(name, split, split, static (set, part, _) => set.Add(ConvertExt.SafeConvertToInt32(part)));

    /// <summary>Numbers the groups by position: "5,6|7" becomes 0: 5, 6 and 1: 7.</summary>
    public static Dictionary<int, int[]> GetSystemParamIntDictByName(string name, char groups, char numbers) =>
        ReadGroups<Dictionary<int, int[]>>(name, groups, numbers,
            static (found, group, numbers) => found.Add(found.Count, ToIntegers(group, numbers)));

    /// <summary>Uses the first number of each group as its key. Groups with a repeated key are logged and skipped.</summary>
    public static Dictionary<int, int[]> GetSystemParamIntDict1ByName(string name, char groups, char numbers) =>
        ReadGroups<Dictionary<int, int[]>>(name, groups, numbers, static (found, group, numbers) =>
        {
            var values = ToIntegers(group, numbers);
            if (!found.TryAdd(values[0], values))
                EngineLog.Error($"system parameter: group \"{group}\" is ignored, because another one begins with {values[0]}");
        });

    /// <summary>Like <see cref="GetSystemParamIntDict1ByName"/> with decimal numbers, but a repeated key ends the parsing.</summary>
    public static Dictionary<int, double[]> GetSystemParamIntDoubleDictByName(string name, char groups, char numbers) =>
        ReadGroups<Dictionary<int, double[]>>(name, groups, numbers, static (found, group, numbers) =>
        {
            var values = ToDoubles(group, numbers);
            found.Add((int)values[0], values);
        });

    public static Dictionary<int, int> GetSystemParamIntDict2ByName(string name, char split) =>
        ReadGroups<Dictionary<int, int>>(name, split, split, static (found, part, _) =>
        {
            var value = ConvertExt.SafeConvertToInt32(part);
            found[value] = value;
        });

    /// <summary>Returns the price factor for a number of stars. The last factor also applies to more stars.</summary>
    public static float GetSaleStar(int star) => GetSystemParamFloatArrayByName("SaleStar", ',') is { Length: > 0 } factors
        ? factors[Math.Clamp(star, 0, factors.Length - 1)]
        : 1;

    public static bool IsZuoQiRedGoods(int goodsId) => SystemParamContianKeyForIntArray("ZuoQiGoods", goodsId, ',');

    public static bool IsSpriteGotToMap(int mapType) => SystemParamContianKeyForIntArray("NpcActivityEnterMapType", mapType, ',');

    /// <summary>Whether items of a category can be sold on consignment, and from how many stars on.</summary>
    public static bool IsKeJiShou(int category, out int star)
    {
        if (_jishouDic == null)
        {
            _jishouDic = [];
            foreach (var group in GetSystemParamIntDictByName("KeJiShouXingJi", '|', ',').Values)
                if (!_jishouDic.TryAdd(group[0], group[1]))
                    OBDebug.LogError("KeJiShouXingJi有重复配置!" + group[0]);
        }
        return _jishouDic.TryGetValue(category, out star);
    }

    /// <summary>Whether the category lies in one of the parameter's ranges, such as "0,29|40,45".</summary>
    public static bool IsConfigByPZTypeCategoriys(string title, int category)
    {
        if (!PZTypeCategoriys.TryGetValue(title, out var ranges))
        {
            var text = GetSystemParamByName(title) ?? throw new FormatException($"there is no system parameter \"{title}\"");
            ranges = [];
            var groups = text.Split('|');
            for (var i = 0; i < groups.Length; i++)
            {
                var bounds = groups[i].Split(',');
                if (bounds.Length == 2)
                    ranges.Add((int.Parse(bounds[0], CultureInfo.InvariantCulture), int.Parse(bounds[1], CultureInfo.InvariantCulture)));
                else
                    OBDebug.LogError(title + "配置错误!需要2个值Index:" + i);
            }
            PZTypeCategoriys[title] = ranges;
        }
        return ranges.Exists(range => range.Low <= category && category <= range.High);
    }

    /// <summary>Finds the pair of "a,b|c,d" that contains the old ID, and returns its first number for status 0 and its second for 1.
    /// Returns the old ID if there is no such pair.</summary>
    public static int GetShenShouID(string pairs, int status, int oldId)
    {
        foreach (var pair in pairs.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            var ids = Array.ConvertAll(pair.Split(','), static id => int.Parse(id, CultureInfo.InvariantCulture));
            if (ids.Length == 2 && ids.Contains(oldId))
                return status is 0 or 1 ? ids[status] : oldId;
        }
        return oldId;
    }

    /// <summary>Clears all cached values, for tests that set their own parameters.</summary>
    internal static void Reset()
    {
        _CacheStr.Clear();
        ParsedValues.Clear();
        _SetCachingStringParams.Clear();
        PZTypeCategoriys.Clear();
        _jishouDic = null;
    }

    /// <summary>Returns the cached value, or parses the parameter. A missing or empty parameter returns <paramref name="missing"/> and is
    /// not cached. A cache hit allocates nothing, because callers run in each frame.</summary>
    private static T Read<T>(string name, T missing, T failed, Func<string, char, T> parse, char split = ',')
    {
        if (ParsedValues.TryGetValue((name, typeof(T)), out var known))
            return (T)known;
        if (GetSystemParamByName(name) is not { Length: > 0 } text)
            return missing;
        try
        {
            var value = parse(text.Trim(), split);
            ParsedValues[(name, typeof(T))] = value!;
            return value;
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
            return failed;
        }
    }

    /// <summary>Like <see cref="Read"/> for collections that are filled group by group. A group that cannot be parsed ends the parsing, and
    /// the result is not cached.</summary>
    private static T ReadGroups<T>(string name, char groups, char numbers, Action<T, string, char> add) where T : class, new()
    {
        if (ParsedValues.TryGetValue((name, typeof(T)), out var known))
            return (T)known;
        var found = new T();
        if (GetSystemParamByName(name)?.Trim() is not { Length: > 0 } text)
            return found;
        try
        {
            foreach (var group in text.Split(groups))
                add(found, group, numbers);
            ParsedValues[(name, typeof(T))] = found;
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
        return found;
    }

    private static int ParseStrictly(string name) =>
        int.Parse(GetSystemParamByName(name)
            ?? throw new FormatException($"there is no system parameter \"{name}\""), CultureInfo.InvariantCulture);

    private static int[] ToIntegers(string text, char split) => Array.ConvertAll(text.Split(split), ConvertExt.SafeConvertToInt32);

    private static double[] ToDoubles(string text, char split) => Array.ConvertAll(text.Split(split), ConvertExt.SafeConvertToDouble);

    private static float ToFloat(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
