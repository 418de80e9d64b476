using System.Numerics;
using System.Text;

namespace Dawnmere.Scripts.Windows;

/// <summary>Tells beside the pointer what lies in a slot of its window, and what it is worth against what is worn.</summary>
public sealed class GoodsTip : Behaviour
{
    private const double Patience = 0.3;
    private const int Width = 262, Margin = 16, Gap = 10, FromPointer = 18, RowHeight = 23, ButtonHeight = 32, ButtonStep = 38;

    public SceneObject Card = null!, Money = null!, Deed = null!, More = null!, Line = null!;
    public UISprite Ground = null!, Plate = null!, Icon = null!;
    public UILabel Title = null!, Kind = null!, Names = null!, Values = null!, Changes = null!, About = null!, Price = null!, DeedText = null!, MoreText = null!;

    /// <summary>Seen while the player keeps the tip open.</summary>
    public GButton[] Buttons = [];

    private GoodsData? _item;
    private GoodsSlot? _kept;
    private (int Count, int Using, int Site) _state;
    private double _outside, _lastShown;
    private int _height;

    /// <summary>The kind of the last item that a tip told of; 0 before the first.</summary>
    public static int LastKind { get; private set; }

    /// <summary>Closes a tip that was kept open; false when there is none.</summary>
    public bool LetGo()
    {
        var wasKept = _kept != null;
        (_kept, _item) = (null, null);
        Card.SetActive(false);
        return wasKept;
    }

    /// <summary>Opens at the pointer and stays until the next click.</summary>
    internal void Keep(GoodsSlot slot)
    {
        _kept = slot;
        Tell(slot);
        Follow();
    }

    protected override void OnUpdate()
    {
        var slot = GoodsSlot.Hovered is { Item: not null } hovered && hovered.GetComponentInParent<DefaultPanel>() == GetComponentInParent<DefaultPanel>() ? hovered : null;
        if (Input.IsButtonDown(0) && UIPointer.hoveredObject.OrNull()?.Transform.IsBelow(Card.Transform) != true)
        {
            var isSame = _kept == slot;
            LetGo();
            if (slot is { Clicked: null, Deeds.Count: > 0 } && !isSame && !GoodsSlot.IsShowing) Keep(slot);
        }
        if (_kept == null) ShowAtPointer(slot);
        // It may have been used up or moved meanwhile.
        else if (_kept.Item != _item || _state != (_item!.GCount, _item.Using, _item.Site)) LetGo();
        else Card.SetActive(true);
    }

    private void ShowAtPointer(GoodsSlot? slot)
    {
        var now = GameTime.RealTime;
        if (slot == null) _outside = now;
        // From slot to slot it comes at once.
        if (slot == null || now - _outside < Patience && now - _lastShown > Patience)
        {
            Card.SetActive(false);
            return;
        }
        _lastShown = now;
        if (slot.Item != _item || _state != (slot.Item!.GCount, slot.Item.Using, slot.Item.Site)) Tell(slot);
        Card.SetActive(true);
        Follow();
    }

    private void Tell(GoodsSlot slot)
    {
        var (item, row, role) = (slot.Item!, slot.Row!, Global.Data.roleData!);
        (_item, _state) = (item, (item.GCount, item.Using, item.Site));
        LastKind = item.GoodsID;
        (Plate.spriteName, Icon.spriteName) = ($"quality_{row.GoodsQuality + 1}", row.IconCode);
        Title.text = Global.GetLang(row.Title);
        Title.color = UITools.ParseColor(row.GoodsColor);
        var kind = new StringBuilder(GoodsKind.NameOf(row));
        if (row.ToOccupation >= 0) kind.Append(" · ").Append(Hindrance(Global.GetOccupationStr(row.ToOccupation), Global.CanUseGoodsByOcc(row, hint: false)));
        if (row.ToLevel > 1) kind.Append(" · ").Append(Hindrance(string.Format(Global.GetLang("{0}级"), row.ToLevel), role.Level >= row.ToLevel));
        Kind.text = kind.ToString();

        var worn = item.Using > 0 ? null : ConfigGoods.GetGoodsXmlNodeByID(GoodsKind.WornAt(GoodsKind.PlaceOf(row))?.GoodsID ?? 0);
        TellValues(row, worn, isCompared: item.Using == 0);
        About.text = (worn == null ? "" : $"[{Tone.Muted}]{string.Format(Global.GetLang("现在穿着：{0}"), Global.GetLang(worn.Title))}[-]\n") + Global.GetLang(row.Description);
        Price.text = $"{row.PriceOne}";
        var deeds = slot.Deeds;
        DeedText.text = deeds.FirstOrDefault()?.Name ?? "";
        MoreText.text = slot.Clicked?.Name ?? (deeds.Count > 0 ? Global.GetLang("更多") : "");
        for (var i = 0; i < Buttons.Length; i++)
        {
            Buttons[i].Host.SetActive(_kept != null && i < deeds.Count);
            if (i >= deeds.Count)
                continue;
            var deed = deeds[i];
            Buttons[i].Text = char.ToUpperInvariant(deed.Name[0]) + deed.Name[1..];
            Buttons[i].OnClick = _ =>
            {
                LetGo();
                deed.Do();
            };
        }
        Arrange(row.PriceOne > 0, deeds.Count);
    }

    private static string Hindrance(string text, bool isMet) => isMet ? text : $"[{Tone.Bad}]{text}[-]";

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
            changes.Add(!isCompared || least + most == 0 ? "" : least + most > 0 ? $"[{Tone.Good}]+{GoodsKind.Range(least, most)}[-]" : $"[{Tone.Bad}]-{GoodsKind.Range(-least, -most)}[-]");
        }
        (Names.text, Values.text, Changes.text) = (string.Join('\n', names), string.Join('\n', values), string.Join('\n', changes));
    }

    private static Dictionary<int, (int Min, int Max)> ValuesOf(GoodVO? row) => row == null || GoodsKind.PlaceOf(row) == null ? []
        : ExtPropIndexes.GetPropValues(row.EquipProps, Global.Data.roleData!.Occupation).ToDictionary(static value => value.ID, static value => ((int)value.Min, (int)value.Max));

    /// <summary>Each part stands below the last one that is there.</summary>
    private void Arrange(bool hasPrice, int deeds)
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
        Line.SetActive(deeds > 0);
        Deed.SetActive(deeds > 0 && _kept == null);
        More.SetActive(deeds > 0 && _kept == null);
        if (deeds > 0)
        {
            Put(Line, y);
            y += Gap;
            if (_kept == null)
            {
                Put(Deed, y + 9);
                Put(More, y + 9 + RowHeight);
                y += 18 + RowHeight + Gap;
            }
            else
            {
                for (var i = 0; i < Buttons.Length; i++) Put(Buttons[i].Host, y + ButtonHeight / 2 + i / 2 * ButtonStep);
                y += (Math.Min(deeds, Buttons.Length) + 1) / 2 * ButtonStep + Gap / 2;
            }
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
