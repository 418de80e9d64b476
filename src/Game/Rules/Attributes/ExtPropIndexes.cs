using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Attributes of characters, items and effects: which ones form a range, which ones are percentages, and how tooltips write
/// them.</summary>
public static partial class ExtPropIndexes
{
    private const double MinShownValue = 0.0001;

    private static string[]? _names;
    private static int[]? _percentFlags;

    static ExtPropIndexes() => Global.LanguageChanged += ClearCachedNames;

    public static string[] ExtPropIndexChineseNames
    {
        get
        {
            ConfigAttribute.Load();
            return _names ??= ConfigAttribute.GetAttributeName();
        }
    }

    /// <summary>1 for an attribute that is shown as a percentage.</summary>
    public static int[] ExtPropIndexPercents
    {
        get
        {
            ConfigAttribute.Load();
            return _percentFlags ??= ConfigAttribute.GetAttributePercent();
        }
    }

    /// <summary>Makes the next use read names and percentages again. Called after a change of the table or the language.</summary>
    internal static void ClearCachedNames() => (_names, _percentFlags) = (null, null);

    public static int GetPropIndex(string key) =>
        Array.FindIndex(ExtPropIndexNames, name => name.Equals(key.Trim(), StringComparison.OrdinalIgnoreCase));

    public static bool IsSpecialProp(int index) =>
        index is BosslAttackIncreaseP or BosslAttackDecreaseP or FixedBossDemage or SlicingAttackV or SlicingAttackP or BossMoonforceBreak;

    /// <summary>Whether the attribute is the minimum or the maximum of a range.</summary>
    public static bool IsRangeType(int index) => index is >= MinDefense and <= MaxMAttack or MinDAttack or MaxDAttack;

    /// <summary>Whether the attribute matters to an occupation; -1 stands for any. Each occupation uses only its own kind of
    /// attack.</summary>
    public static bool IsMatchOcc(int index, int occupation) => index switch
    {
        MinAttack or MaxAttack => occupation is -1 or 0,
        MinMAttack or MaxMAttack => occupation is -1 or 1,
        MinDAttack or MaxDAttack => occupation is -1 or 2,
        _ => true,
    };

    public static List<PropValue> GetPropValues(double[] values, int occupation)
    {
        var found = new List<PropValue>();
        for (var i = 1; i < values.Length && i < Max; i++)
            if (!IsRangeType(i))
            {
                if (values[i] > MinShownValue)
                    found.Add(new PropValue(i, values[i], values[i]));
            }
            else
            {
                var max = i + 1 < values.Length ? values[i + 1] : 0;
                if (IsMatchOcc(i, occupation) && (values[i] > MinShownValue || max > MinShownValue))
                    found.Add(new PropValue(i, max, values[i]));
                i++;
            }
        return found;
    }

    /// <summary>Reads "index,value|index,value". The minimum and maximum of a range follow each other. Stops at the first invalid
    /// entry.</summary>
    public static List<PropValue>? GetPropValues(string? text, int occupation)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        var found = new List<PropValue>();
        var items = text.Split('|');
        for (var i = 0; i < items.Length; i++)
        {
            if (items[i].Split(',') is not [var key, var value])
                return found;
            var index = Global.SafeConvertToInt32(key);
            var min = Global.SafeConvertToDouble(value);
            if (!IsRangeType(index))
            {
                found.Add(new PropValue(index, min, min));
                continue;
            }
            i++;
            if (!IsMatchOcc(index, occupation))
                continue;
            if (i >= items.Length || items[i].Split(',') is not [_, var upper, ..])
                return found;
            found.Add(new PropValue(index, Global.SafeConvertToDouble(upper), min));
        }
        return found;
    }

    private static bool IsValidIndex(int id) => id is >= 0 and < Max;

    private static bool IsPercent(int id) => ExtPropIndexPercents[id] == 1;

    private static string FormatPercent(double value) => (value * 100).ToString("G15", CultureInfo.InvariantCulture);

    // The addition turns -0 into 0.
    private static string FormatRoundedUp(double value) => (Math.Ceiling(value) + 0.0).ToString("F0", CultureInfo.InvariantCulture);

    /// <summary>An attribute with its value. Minimum and maximum only differ for a range.</summary>
    public sealed class PropValue(int id, double max, double min)
    {
        public int ID = id;
        public double Max = max;
        public double Min = min;

        /// <summary>Puts the attack attributes first.</summary>
        public static List<PropValue>? Sort(List<PropValue>? values) =>
            values == null ? null : [.. values.OrderBy(static value => !IsAttack(value.ID))];

        private static bool IsAttack(int id) => id is >= MinAttack and <= MaxMAttack or MinDAttack or MaxDAttack;
    }
}
