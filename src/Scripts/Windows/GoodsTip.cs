using System.Numerics;
using System.Text;

namespace Dawnmere.Scripts.Windows;

/// <summary>Tells beside the pointer what lies in a slot of its window, and what it is worth against what is worn.</summary>
public sealed class GoodsTip : Behaviour
{
    private const double Patience = 0.3;
    private const int Width = 262, Margin = 16, Gap = 10, FromPointer = 18, RowHeight = 23, ButtonHeight = 32, ButtonStep = 38, LookHeight = 150;
    private const int Potion = 1001;

    private static readonly PerRole<int> Told = new();

    public SceneObject Card = null!, Money = null!, Deed = null!, More = null!, Line = null!;
    public UISprite Ground = null!, Plate = null!, Icon = null!;
    public UILabel Title = null!, Kind = null!, Names = null!, Values = null!, Changes = null!, About = null!, Price = null!, DeedText = null!, MoreText = null!;

    /// <summary>A mount, or wings.</summary>
    public ModelPreview Look = null!;

    /// <summary>Seen while the player keeps the tip open.</summary>
    public GButton[] Buttons = [];

    private GoodsData? _item;
    private GoodsSlot? _kept;
    private GoodsSlot? _pressed;
    private (int Count, int Using, int Site, string Deed) _state;
    private double _outside, _lastShown;
    private int _height;

    /// <summary>Which goods the model is of. It stands there on while a click keeps the tip open.</summary>
    private int _model;

    /// <summary>When it was opened to stay. A quick click begins and ends in one frame, and is over then; the second one of a double click opens it again.</summary>
    private double _keptAt;

    /// <summary>The kind of the last item that a tip told of; a potion before the first.</summary>
    public static int LastKind => Told.Value > 0 ? Told.Value : Potion;

    /// <summary>The one that the player keeps open, in whichever window.</summary>
    public static GoodsTip? Open { get => field.Exists() && field.Host.ActiveInHierarchy && field._kept != null ? field : null; private set; }

    /// <summary>There is something to do.</summary>
    public bool TakesEnter => Buttons[0].Host.ActiveSelf;

    /// <summary>Does what stands first.</summary>
    public void Confirm() => Buttons[0].Press();

    public void LetGo()
    {
        _kept = null;
        _item = null;
        Card.SetActive(false);
        // One that follows the pointer is never under it, but for a moment.
        if (Ground.GetComponent<BoxCollider>() is { } solid) solid.Enabled = false;
    }

    /// <summary>Opens at the pointer and stays until the next click.</summary>
    internal void Keep(GoodsSlot slot)
    {
        (_kept, _keptAt, Open, UIPointer.popup) = (slot, GameTime.RealTime, this, Card);
        Tell(slot);
        Follow();
        Card.SetActive(true);
        // A click on it means it, not what it covers.
        UITools.FitCollider(Ground.Host).Enabled = true;
    }

    protected override void OnUpdate()
    {
        var slot = GoodsSlot.Hovered is { Item: not null } hovered && !UIPointer.isDragging
            && hovered.GetComponentInParent<DefaultPanel>() == GetComponentInParent<DefaultPanel>() ? hovered : null;
        if (Input.IsButtonDown(0) && GameTime.RealTime > _keptAt && UIPointer.hoveredObject.OrNull()?.Transform.IsBelow(Card.Transform) != true)
        {
            _pressed = _kept == slot && GameTime.RealTime > _keptAt + UIPointer.DoubleClickTime ? null : slot;
            LetGo();
        }
        // A right click does something with other goods, and may ask about it.
        else if (Input.IsButtonDown(1) && slot != _kept) LetGo();
        // What is dragged out of its slot is not asked about.
        if (UIPointer.isDragging && GoodsSlot.Hovered != _pressed) _pressed = null;
        else if (Input.IsButtonUp(0) && _pressed == slot && slot is { Clicked: null, Deeds.Count: > 0 } && !GoodsSlot.IsShowing) Keep(slot);
        if (_kept == null) ShowAtPointer(slot);
        // It may have been used up or moved meanwhile.
        else if (_kept.Item != _item || _state != StateOf(_kept)) LetGo();
        else Card.SetActive(true);
    }

    /// <summary>What can be done with goods depends on it. A mount is ridden or not, a pet is there or at home.</summary>
    private static (int Count, int Using, int Site, string Deed) StateOf(GoodsSlot slot) =>
        slot is { Item: { } item, Row: { } row } ? (item.GCount, item.Using, item.Site, GoodsKind.DeedOf(item, row)) : default;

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
        if (slot.Item != _item || _state != StateOf(slot)) Tell(slot);
        Card.SetActive(true);
        Follow();
    }

    private void Tell(GoodsSlot slot)
    {
        var item = slot.Item!;
        var row = slot.Row!;
        var role = Global.Data.roleData!;
        (_item, _state) = (item, StateOf(slot));
        Told.Value = item.GoodsID;
        (Plate.spriteName, Icon.spriteName) = ($"quality_{row.GoodsQuality + 1}", row.IconCode);
        Title.text = GoodsKind.TitleOf(row, item);
        Title.color = UITools.ParseColor(row.GoodsColor);
        var kind = new StringBuilder(GoodsKind.NameOf(row));
        if (row.ToOccupation >= 0) kind.Append(" · ").Append(Hindrance(Global.GetOccupationStr(row.ToOccupation), Global.CanUseGoodsByOcc(row, hint: false)));
        if (row.ToLevel > 1) kind.Append(" · ").Append(Hindrance(string.Format(Global.GetLang("{0}级"), row.ToLevel), role.Level >= row.ToLevel));
        Kind.text = kind.ToString();

        // Whoever cannot use it compares nothing. What somebody else wears and shows is compared like all that he has.
        var isCompared = (item.Using == 0 || slot.IsForeign) && Global.CanUseGoodsByOcc(row, hint: false);
        var other = isCompared ? GoodsKind.WornAt(GoodsKind.PlaceOf(row)) : null;
        var worn = ConfigGoods.GetGoodsXmlNodeByID(other?.GoodsID ?? 0);
        TellValues(item, other, isCompared, isCompared && GoodsKind.PlaceOf(row) is { } place ? GearScore.ChangeOfSets(place, row, worn) : []);
        Look.Host.SetActive(GoodsKind.IsMount(row) || GoodsKind.PlaceOf(row) == GoodsKind.Wings);
        if (Look.Host.ActiveSelf && item.GoodsID != _model)
        {
            _model = item.GoodsID;
            // Its own model takes a moment, and that of the tip before is none of it.
            Look.Stage.Clear();
            if (GoodsKind.IsMount(row)) UIHelper.LoadHorseModal(Look.Stage, item, 1);
            else UIHelper.LoadWingsRes(Look.Stage, item.GoodsID, 1);
        }
        About.text = Together(row) + (worn == null ? "" : $"[{TextColour.Muted}]{string.Format(Global.GetLang("当前装备：{0}"), Global.GetLang(worn.Title))}[-]\n")
            + Global.GetLang(row.Description);
        // What a shop asks for its own; for all else what one gives for it.
        var price = item.Id == 0 && slot.RightClicked != null ? row.PriceOne
            : row is { PriceOne: > 0, SaleStatus: GoodsKind.CanBeSold } ? GoodsKind.UsedPrice(row, Math.Max(1, item.GCount)) : 0;
        Price.text = $"{price:N0}";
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
        Arrange(price > 0, deeds.Count);
    }

    private static string Hindrance(string text, bool isMet) => isMet ? text : $"[{TextColour.Bad}]{text}[-]";

    /// <summary>What gear of its quality gives together, and how much of it is worn.</summary>
    private static string Together(GoodVO row) => GoodsKind.PlaceOf(row) == null || ConfigTaoZhuang.GetTaoZHuangVO(row.GoodsQuality) is not { } set ? ""
        : Global.GetLang(set.Name) + " · " + ConfigTaoZhuang.GetDesc(row.GoodsQuality,
            Global.Data.roleData!.GoodsDataList!.Count(item => item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.GoodsQuality == row.GoodsQuality));

    /// <summary>Three columns, a line for each value of the one or the other. What only this very piece has stands below in green; each value is compared
    /// once, with all that counts.</summary>
    /// <param name="sets">What the sets give more or less with it.</param>
    private void TellValues(GoodsData item, GoodsData? worn, bool isCompared, Dictionary<int, double> sets)
    {
        var own = ValuesOf(item);
        var other = ValuesOf(worn);
        var stars = StarsOf(item);
        var otherStars = StarsOf(worn);
        var names = new List<string>();
        var values = new List<string>();
        var changes = new List<string>();
        var plain = own.Keys.Union(other.Keys).Union(otherStars.Keys).Union(sets.Keys).Except(stars.Keys.Except(own.Keys)).Order().ToList();
        foreach (var id in plain)
        {
            var (least, most) = own.GetValueOrDefault(id);
            names.Add(ExtPropIndexes.ExtPropIndexChineseNames[id]);
            values.Add(GoodsKind.Range(least, most) + SignOf(id));
            changes.Add(ChangeOf(id));
        }
        foreach (var (id, value) in stars)
        {
            names.Add($"[{TextColour.Good}]{ExtPropIndexes.ExtPropIndexChineseNames[id]}[-]");
            values.Add($"[{TextColour.Good}]+{value}[-]");
            changes.Add(plain.Contains(id) ? "" : ChangeOf(id));
        }
        (Names.text, Values.text, Changes.text) = (string.Join('\n', names), string.Join('\n', values), string.Join('\n', changes));

        static string SignOf(int id) => ExtPropIndexes.ExtPropIndexPercents[id] == 1 ? "%" : "";

        string ChangeOf(int id)
        {
            var now = own.GetValueOrDefault(id);
            var before = other.GetValueOrDefault(id);
            var more = stars.GetValueOrDefault(id) - otherStars.GetValueOrDefault(id) + (int)sets.GetValueOrDefault(id);
            var least = now.Min - before.Min + more;
            var most = now.Max - before.Max + more;
            var change = least == most ? $"{most:+0;-0}{SignOf(id)}" : $"{least:+0;-0;0} / {most:+0;-0;0}{SignOf(id)}";
            return !isCompared || (least, most) == (0, 0) ? "" : $"[{(least + most >= 0 ? TextColour.Good : TextColour.Bad)}]{change}[-]";
        }
    }

    /// <summary>As they count for those who can use it; parts of a whole in percent.</summary>
    private static Dictionary<int, (int Min, int Max)> ValuesOf(GoodsData? item) =>
        ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is not { } row || GoodsKind.PlaceOf(row) == null ? []
        : ExtPropIndexes.GetPropValues(row.EquipProps, row.ToOccupation >= 0 ? row.ToOccupation : Global.Data.roleData!.Occupation)
            .ToDictionary(static value => value.ID, static value =>
            {
                var scale = ExtPropIndexes.ExtPropIndexPercents[value.ID] == 1 ? 100 : 1;
                return ((int)Math.Round(value.Min * scale), (int)Math.Round(value.Max * scale));
            });

    private static Dictionary<int, int> StarsOf(GoodsData? item) => (item?.ExcellenceList ?? []).ToDictionary(static star => star.AttrID, static star => (int)star.AttrValue);

    /// <summary>Each part stands below the last one that is there.</summary>
    private void Arrange(bool hasPrice, int deeds)
    {
        var y = 74;
        if (Names.text.Length > 0)
        {
            foreach (var column in new[] { Names, Values, Changes }) Put(column.Host, y);
            y += Names.height + Gap;
        }
        if (Look.Host.ActiveSelf)
        {
            Put(Look.Host, y + LookHeight / 2);
            y += LookHeight + Gap;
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
        var pointer = PlaceOf(UIPointer.lastTouchPosition);
        var corner = PlaceOf(new Vector2(Screen.WindowWidth, 0));
        var x = pointer.X + FromPointer + Width > corner.X ? pointer.X - FromPointer - Width : pointer.X + FromPointer;
        Card.Transform.LocalPosition = new Vector3(x, Math.Max(pointer.Y, corner.Y + _height + Gap), 0);
    }

    private Vector3 PlaceOf(Vector2 pixel) => Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(pixel).Origin) with { Z = 0 };
}
