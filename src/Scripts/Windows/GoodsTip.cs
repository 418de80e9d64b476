using System.Numerics;
using System.Text;

namespace Dawnmere.Scripts.Windows;

/// <summary>Tells beside the pointer what lies in a slot of its window, and what it is worth against what is worn.</summary>
public sealed class GoodsTip : Behaviour
{
    private const double Patience = 0.3;
    private const int Width = 262, Margin = 16, Gap = 10, FromPointer = 18;
    private const string Good = "7FDB78", Bad = "E45556";

    public SceneObject Card = null!, Money = null!, Deed = null!, Line = null!;
    public UISprite Ground = null!, Plate = null!, Icon = null!;
    public UILabel Title = null!, Kind = null!, Names = null!, Values = null!, Changes = null!, About = null!, Price = null!, DeedText = null!;

    private GoodsData? _item;
    private (int Count, int Using) _state;
    private double _outside, _lastShown;
    private int _height;

    protected override void OnUpdate()
    {
        var (slot, now) = (GoodsSlot.Hovered, GameTime.RealTime);
        var item = slot?.GetComponentInParent<DefaultPanel>() == GetComponentInParent<DefaultPanel>() ? slot?.Item : null;
        if (item == null) _outside = now;
        // From slot to slot it comes at once.
        if (item == null || now - _outside < Patience && now - _lastShown > Patience)
        {
            Card.SetActive(false);
            return;
        }
        _lastShown = now;
        if (item != _item || _state != (item.GCount, item.Using))
        {
            (_item, _state) = (item, (item.GCount, item.Using));
            Tell(item, slot!.Row!);
        }
        Card.SetActive(true);
        Follow();
    }

    private void Tell(GoodsData item, GoodVO row)
    {
        var role = Global.Data.roleData!;
        (Plate.spriteName, Icon.spriteName) = ($"quality_{row.GoodsQuality + 1}", row.IconCode);
        Title.text = Global.GetLang(row.Title);
        Title.color = UITools.ParseColor(row.GoodsColor);
        var kind = new StringBuilder(GoodsKind.NameOf(row));
        if (row.ToOccupation >= 0) kind.Append(" · ").Append(Hindrance(Global.GetOccupationStr(row.ToOccupation), Global.CanUseGoodsByOcc(row, hint: false)));
        if (row.ToLevel > 1) kind.Append(" · ").Append(Hindrance(string.Format(Global.GetLang("{0}级"), row.ToLevel), role.Level >= row.ToLevel));
        Kind.text = kind.ToString();

        var worn = item.Using > 0 ? null : ConfigGoods.GetGoodsXmlNodeByID(GoodsKind.WornAt(GoodsKind.PlaceOf(row))?.GoodsID ?? 0);
        TellValues(row, worn, isCompared: item.Using == 0);
        About.text = (worn == null ? "" : $"[A9BDBB]{string.Format(Global.GetLang("现在穿着：{0}"), Global.GetLang(worn.Title))}[-]\n") + Global.GetLang(row.Description);
        Price.text = $"{row.PriceOne}";
        DeedText.text = GoodsKind.DeedOf(item, row);
        Arrange(row.PriceOne > 0, DeedText.text.Length > 0);
    }

    private static string Hindrance(string text, bool isMet) => isMet ? text : $"[{Bad}]{text}[-]";

    /// <summary>Three columns, a line for each value of the one or the other.</summary>
    private void TellValues(GoodVO row, GoodVO? worn, bool isCompared)
    {
        var (own, other) = (ValuesOf(row), ValuesOf(worn));
        var (names, values, changes) = (new List<string>(), new List<string>(), new List<string>());
        foreach (var id in own.Keys.Union(other.Keys).Order())
        {
            var (now, before) = (own.GetValueOrDefault(id), other.GetValueOrDefault(id));
            names.Add(ExtPropIndexes.ExtPropIndexChineseNames[id]);
            values.Add(GoodsKind.Range(now.Min, now.Max));
            var (least, most) = (now.Min - before.Min, now.Max - before.Max);
            changes.Add(!isCompared || least + most == 0 ? "" : least + most > 0 ? $"[{Good}]+{GoodsKind.Range(least, most)}[-]" : $"[{Bad}]-{GoodsKind.Range(-least, -most)}[-]");
        }
        (Names.text, Values.text, Changes.text) = (string.Join('\n', names), string.Join('\n', values), string.Join('\n', changes));
    }

    private static Dictionary<int, (int Min, int Max)> ValuesOf(GoodVO? row) => row == null || GoodsKind.PlaceOf(row) == null ? []
        : ExtPropIndexes.GetPropValues(row.EquipProps, Global.Data.roleData!.Occupation).ToDictionary(static value => value.ID, static value => ((int)value.Min, (int)value.Max));

    /// <summary>Each part stands below the last one that is there.</summary>
    private void Arrange(bool hasPrice, bool hasDeed)
    {
        var y = 74;
        if (Names.text.Length > 0)
        {
            foreach (var column in new[] { Names, Values, Changes }) Put(column.Host, y);
            y += Names.height + Gap;
        }
        Put(About.Host, y);
        y += About.height + Gap;
        Money.SetActive(hasPrice);
        if (hasPrice)
        {
            Put(Money, y + 9);
            y += 18 + Gap;
        }
        Line.SetActive(hasDeed);
        Deed.SetActive(hasDeed);
        if (hasDeed)
        {
            Put(Line, y);
            Put(Deed, y + Gap + 9);
            y += Gap + 18 + Gap;
        }
        _height = y + Margin - Gap;
        Ground.height = _height;
    }

    private static void Put(SceneObject part, int y) => part.Transform.LocalPosition = part.Transform.LocalPosition with { Y = -y };

    /// <summary>Below and right of the pointer, but never outside the screen.</summary>
    private void Follow()
    {
        var (pointer, corner) = (PlaceOf(UIPointer.lastTouchPosition), PlaceOf(new Vector2(Screen.WindowWidth, 0)));
        var x = pointer.X + FromPointer + Width > corner.X ? pointer.X - FromPointer - Width : pointer.X + FromPointer;
        Card.Transform.LocalPosition = new Vector3(x, Math.Max(pointer.Y, corner.Y + _height + Gap), 0);
    }

    private Vector3 PlaceOf(Vector2 pixel) => Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(pixel).Origin) with { Z = 0 };
}
