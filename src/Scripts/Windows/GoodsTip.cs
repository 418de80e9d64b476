using System.Numerics;
using System.Text;

namespace Dawnmere.Scripts.Windows;

/// <summary>What a thing is and does, beside the pointer, and how it compares with what is worn.</summary>
public sealed class GoodsTip : Behaviour
{
    private const int Rim = 14, Width = 262;

    private static readonly string[] Qualities = ["FFFFFF", "7FDB78", "95D5EC", "E195EC", "FF882D"];

    private static readonly (string Name, int Least, int Most)[] Values =
    [
        ("攻击", ExtPropIndexes.MinAttack, ExtPropIndexes.MaxAttack), ("攻击", ExtPropIndexes.MinMAttack, ExtPropIndexes.MaxMAttack),
        ("攻击", ExtPropIndexes.MinDAttack, ExtPropIndexes.MaxDAttack), ("防御", ExtPropIndexes.MinDefense, ExtPropIndexes.MaxDefense),
        ("魔法防御", ExtPropIndexes.MinMDefense, ExtPropIndexes.MaxMDefense), ("生命", ExtPropIndexes.MaxLifeV, ExtPropIndexes.MaxLifeV),
        ("魔法", ExtPropIndexes.MaxMagicV, ExtPropIndexes.MaxMagicV), ("命中", ExtPropIndexes.HitV, ExtPropIndexes.HitV), ("闪避", ExtPropIndexes.Dodge, ExtPropIndexes.Dodge),
    ];

    public SceneObject Body = null!;
    public UISprite Ground = null!;
    public UILabel Text = null!;

    private GoodsData? _shown;

    internal void Show(GoodsData? item)
    {
        Body.SetActive(item != null);
        if (item == null || ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is not { } row)
            return;
        if (item != _shown) (_shown, Text.text) = (item, Describe(item, row));
        Ground.height = Text.height + 2 * Rim;
        // Beside the pointer, on the side where there is room.
        var at = Transform.Parent!.InverseTransformPoint(Global.UICamera!.ScreenToWorld(new Vector3(UIPointer.lastTouchPosition, 0)));
        var half = UIManager.Instance.mUISize / 2;
        var x = UIPointer.lastTouchPosition.X > Screen.WindowWidth * 0.7f ? at.X - Width - Rim : at.X + Rim;
        var low = UIPointer.lastTouchPosition.Y / Screen.WindowHeight * half.Y * 2 - Ground.height - Rim;
        Transform.LocalPosition = new Vector3(MathF.Round(x), MathF.Round(at.Y - Rim + Math.Max(0, -low)), 0);
    }

    private static string Describe(GoodsData item, GoodVO row)
    {
        var role = Global.Data.roleData!;
        var text = new StringBuilder($"[{Qualities[Math.Clamp(row.GoodsQuality, 0, Qualities.Length - 1)]}][b]{Global.GetLang(row.Title)}[/b][-]\n");
        text.Append($"[{(row.ToLevel > role.Level ? "E45556" : "A9BDBB")}]{string.Format(Global.GetLang("{0}级"), Math.Max(1, row.ToLevel))}[-]");
        if (row.ToOccupation >= 0) text.Append($"  [{(row.ToOccupation == role.Occupation ? "A9BDBB" : "E45556")}]{Global.GetOccupationStr(row.ToOccupation)}[-]");
        text.Append('\n');
        var worn = item.Using > 0 ? null : GoodsWindow.WornInPlaceOf(row);
        foreach (var (name, least, most) in Values)
            if (ValueOf(row, most) is not 0 and var value)
            {
                text.Append($"\n{Global.GetLang(name)}  {(least == most ? $"{value}" : $"{ValueOf(row, least)} – {value}")}");
                if (worn != null && value - ValueOf(worn, most) is not 0 and var more) text.Append($"  [{(more > 0 ? "7FDB78]+" : "E45556]")}{more}[-]");
            }
        text.Append($"\n[C9D3CC]{Global.GetLang(row.Description)}[-]");
        if (row.PriceOne > 0) text.Append($"\n[FFCD6B]{Global.GetLang("金币")} {row.PriceOne}[-]");
        var use = item.Using > 0 ? "右键：取下" : GoodsWindow.IsGear(row) ? "右键：穿戴" : row.ExecMagic.Length > 0 ? "右键：使用" : "";
        if (use.Length > 0) text.Append($"\n[A9BDBB]{Global.GetLang(use)}[-]");
        return text.ToString();
    }

    private static int ValueOf(GoodVO row, int index) => (int)row.EquipProps.ElementAtOrDefault(index);
}
