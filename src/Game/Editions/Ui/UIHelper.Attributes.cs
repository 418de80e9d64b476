using System.Text;

namespace Dawnmere.Game;

public static partial class UIHelper
{
    private const int FirstSingle = 11, AnyAttack = 2;

    /// <summary>Adds values from "name,value|name,value" to the attributes. Unknown names and entries without a value are
    /// skipped.</summary>
    public static void AddPorpsStringToDict(string? str, Dictionary<int, int>? dict)
    {
        if (string.IsNullOrEmpty(str) || dict == null)
            return;
        foreach (var piece in str.Split('|'))
            if (piece.Split(',') is [var name, var value, ..] && ExtPropIndexes.GetPropIndex(name) is >= 0 and var index)
                dict[index] = dict.GetValueOrDefault(index) + LibExt.SafeToInt32(value, 0);
    }

    public static string GetFormatPropsStrFromPropsDict(Dictionary<int, int>? dict)
    {
        var text = new StringBuilder();
        foreach (var (index, value) in dict ?? [])
            if (index >= 0 && index < ExtPropIndexes.ExtPropIndexChineseNames.Length)
                text.Append(Global.GetColorStringForText("E5BB6F", NameOf(index) + ": ", "F5E3BB", value.ToString())).Append('\n');
        return text.ToString();
    }

    /// <summary>Describes the attributes of an item. Of the attack types only the occupation's own is included; -1 for the player's
    /// occupation.</summary>
    public static string GetBaseAttributeStr(GoodsData? gd, double[] equipFields_1, int categoriy, int occo)
    {
        var text = new StringBuilder();
        switch ((occo == -1 ? ViceOccUtils.GetRoleOcc() : occo) | AnyAttack)
        {
            case 2:
                AddRange(ExtPropIndexes.MinAttack, ExtPropIndexes.MaxAttack);
                break;
            case 3:
                AddRange(ExtPropIndexes.MinMAttack, ExtPropIndexes.MaxMAttack);
                break;
            default:
                AddRange(ExtPropIndexes.MinDAttack, ExtPropIndexes.MaxDAttack);
                break;
        }
        if (Value(ExtPropIndexes.AttackSpeed) is not 0 and var speed)
            Add(ExtPropIndexes.AttackSpeed, ":[-]", $" {speed}%");
        AddRange(ExtPropIndexes.MinDefense, ExtPropIndexes.MaxDefense);
        AddRange(ExtPropIndexes.MinMDefense, ExtPropIndexes.MaxMDefense);
        for (var i = FirstSingle; i < ExtPropIndexes.Max; i++)
        {
            if (i is ExtPropIndexes.MinDAttack or ExtPropIndexes.MaxDAttack)
                continue;
            switch (ExtPropIndexes.ExtPropIndexPercents[i])
            {
                // Percentages are stored as fractions of 1.
                case 1 when Value(i, 100) is not 0 and var percent:
                    Add(i, ":[-] ", percent + "%");
                    break;
                case 0 when Value(i) is not 0 and var value:
                    Add(i, ": [-]", value.ToString());
                    break;
            }
        }
        return text.ToString().TrimEnd();

        int Value(int index, int scale = 1) => index < equipFields_1.Length ? (int)Math.Round(equipFields_1[index] * scale, 6) : 0;

        void AddRange(int minIndex, int maxIndex)
        {
            if (Value(minIndex) != 0 || Value(maxIndex) != 0)
                Add(minIndex, ":[-] ", $"{Value(minIndex)} - {Value(maxIndex)}");
        }

        void Add(int index, string separator, string value) =>
            text.Append(SHColor.B).Append(NameOf(index)).Append(separator).Append(SHColor.K).Append(value).Append("[-]\n");
    }

    private static string NameOf(int index) => ExtPropIndexes.ExtPropIndexChineseNames[index];
}
