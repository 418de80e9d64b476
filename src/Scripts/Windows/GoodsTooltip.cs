using System.Numerics;
using System.Text;

namespace Dawnmere.Scripts.Windows;

/// <summary>Tells beside the pointer what lies in a slot of its window, and what it is worth against what is worn.</summary>
public sealed class GoodsTooltip : Behaviour
{
    private const double HoverDelay = 0.3;
    private const int Width = 262, Margin = 16, Gap = 10, FromPointer = 18, RowHeight = 23, ButtonHeight = 32, ButtonStep = 38, LookHeight = 150;
    private const int DefaultGoodsID = 1001;

    private static readonly PerRole<int> LastShownID = new();

    public SceneObject Panel = null!, PriceRow = null!, FirstActionRow = null!, MoreActionsRow = null!, Separator = null!;
    public UISprite Background = null!, QualityFrame = null!, Icon = null!;
    public UILabel Title = null!, KindText = null!, Names = null!, Values = null!, Changes = null!, Description = null!, Price = null!, FirstActionText = null!, MoreActionsText = null!;

    /// <summary>A mount, or wings.</summary>
    public ModelPreview Model = null!;

    /// <summary>Seen while the player keeps the tip open.</summary>
    public GButton[] Buttons = [];

    private GoodsData? _item;
    private GoodsSlot? _pinnedSlot;
    private GoodsSlot? _pressedSlot;
    private (int Count, int Using, int Site, string Deed) _shownState;
    private double _hoverStart, _lastShown;
    private int _height;

    /// <summary>Which goods the model is of. It stands there on while a click keeps the tip open.</summary>
    private int _shownModel;

    /// <summary>When it was opened to stay. A quick click begins and ends in one frame, and is over then; the second one of a double click opens it again.</summary>
    private double _pinnedAt;

    /// <summary>The kind of the last item that a tip told of; a potion before the first.</summary>
    public static int LastGoodsID => LastShownID.Value > 0 ? LastShownID.Value : DefaultGoodsID;

    /// <summary>The one that the player keeps open, in whichever window.</summary>
    public static GoodsTooltip? Pinned { get => field.Exists() && field.Host.ActiveInHierarchy && field._pinnedSlot != null ? field : null; private set; }

    /// <summary>There is something to do.</summary>
    public bool TakesEnter => Buttons[0].Host.ActiveSelf;

    /// <summary>Does what stands first.</summary>
    public void RunFirstAction() => Buttons[0].Press();

    public void Hide()
    {
        _pinnedSlot = null;
        _item = null;
        Panel.SetActive(false);
        // One that follows the pointer is never under it, but for a moment.
        if (Background.GetComponent<BoxCollider>() is { } solid) solid.Enabled = false;
    }

    /// <summary>Opens at the pointer and stays until the next click.</summary>
    internal void Pin(GoodsSlot slot)
    {
        (_pinnedSlot, _pinnedAt, Pinned, UIPointer.popup) = (slot, GameTime.RealTime, this, Panel);
        ShowGoods(slot);
        MoveToPointer();
        Panel.SetActive(true);
        // A click on it means it, not what it covers.
        UITools.FitCollider(Background.Host).Enabled = true;
    }

    protected override void OnUpdate()
    {
        var slot = GoodsSlot.Hovered is { Item: not null } hovered && !UIPointer.isDragging
            && hovered.GetComponentInParent<DefaultPanel>() == GetComponentInParent<DefaultPanel>() ? hovered : null;
        if (Input.IsButtonDown(0) && GameTime.RealTime > _pinnedAt && UIPointer.hoveredObject.OrNull()?.Transform.IsBelow(Panel.Transform) != true)
        {
            _pressedSlot = _pinnedSlot == slot && GameTime.RealTime > _pinnedAt + UIPointer.DoubleClickTime ? null : slot;
            Hide();
        }
        // A right click does something with other goods, and may ask about it.
        else if (Input.IsButtonDown(1) && slot != _pinnedSlot) Hide();
        // What is dragged out of its slot is not asked about.
        if (UIPointer.isDragging && GoodsSlot.Hovered != _pressedSlot) _pressedSlot = null;
        else if (Input.IsButtonUp(0) && _pressedSlot == slot && slot is { LeftClickAction: null, Actions.Count: > 0 } && !GoodsSlot.IsLinkClick) Pin(slot);
        if (_pinnedSlot == null) ShowAtPointer(slot);
        // It may have been used up or moved meanwhile.
        else if (_pinnedSlot.Item != _item || _shownState != StateOf(_pinnedSlot)) Hide();
        else Panel.SetActive(true);
    }

    /// <summary>What can be done with goods depends on it. A mount is ridden or not, a pet is there or at home.</summary>
    private static (int Count, int Using, int Site, string Deed) StateOf(GoodsSlot slot) =>
        slot is { Item: { } item, Row: { } row } ? (item.GCount, item.Using, item.Site, GoodsInfo.ActionNameOf(item, row)) : default;

    private void ShowAtPointer(GoodsSlot? slot)
    {
        var now = GameTime.RealTime;
        if (slot == null) _hoverStart = now;
        // From slot to slot it comes at once.
        if (slot == null || now - _hoverStart < HoverDelay && now - _lastShown > HoverDelay)
        {
            Panel.SetActive(false);
            return;
        }
        _lastShown = now;
        if (slot.Item != _item || _shownState != StateOf(slot)) ShowGoods(slot);
        Panel.SetActive(true);
        MoveToPointer();
    }

    private void ShowGoods(GoodsSlot slot)
    {
        var item = slot.Item!;
        var row = slot.Row!;
        var role = Global.Data.roleData!;
        (_item, _shownState) = (item, StateOf(slot));
        LastShownID.Value = item.GoodsID;
        (QualityFrame.spriteName, Icon.spriteName) = ($"quality_{row.GoodsQuality + 1}", row.IconCode);
        Title.text = GoodsInfo.TitleOf(row, item);
        Title.color = UITools.ParseColor(row.GoodsColor);
        var kind = new StringBuilder(GoodsInfo.KindNameOf(row));
        if (row.ToOccupation >= 0) kind.Append(" · ").Append(FormatRequirement(Global.GetOccupationStr(row.ToOccupation), Global.CanUseGoodsByOcc(row, hint: false)));
        if (row.ToLevel > 1) kind.Append(" · ").Append(FormatRequirement(string.Format(Global.GetLang("{0}级"), row.ToLevel), role.Level >= row.ToLevel));
        KindText.text = kind.ToString();

        // Whoever cannot use it compares nothing. What somebody else wears and shows is compared like all that he has.
        var isCompared = (item.Using == 0 || slot.IsReadOnly) && Global.CanUseGoodsByOcc(row, hint: false);
        var other = isCompared ? GoodsInfo.FindWorn(GoodsInfo.EquipSlotOf(row)) : null;
        var worn = ConfigGoods.GetGoodsXmlNodeByID(other?.GoodsID ?? 0);
        ShowStats(item, other, isCompared, isCompared && GoodsInfo.EquipSlotOf(row) is { } place ? GearScore.SetBonusChange(place, row, worn) : []);
        Model.Host.SetActive(GoodsInfo.IsMount(row) || GoodsInfo.EquipSlotOf(row) == GoodsInfo.Wings);
        if (Model.Host.ActiveSelf && item.GoodsID != _shownModel)
        {
            _shownModel = item.GoodsID;
            // Its own model takes a moment, and that of the tip before is none of it.
            Model.Stage.Clear();
            if (GoodsInfo.IsMount(row)) UIHelper.LoadHorseModal(Model.Stage, item, 1);
            else UIHelper.LoadWingsRes(Model.Stage, item.GoodsID, 1);
        }
        Description.text = DescribeSet(row) + (worn == null ? "" : $"[{TextColour.Muted}]{string.Format(Global.GetLang("当前装备：{0}"), Global.GetLang(worn.Title))}[-]\n")
            + Global.GetLang(row.Description);
        // What a shop asks for its own; for all else what one gives for it.
        var price = item.Id == 0 && slot.RightClickAction != null ? row.PriceOne
            : row is { PriceOne: > 0, SaleStatus: GoodsInfo.Sellable } ? GoodsInfo.SellPriceOf(row, Math.Max(1, item.GCount)) : 0;
        Price.text = $"{price:N0}";
        var deeds = slot.Actions;
        FirstActionText.text = deeds.FirstOrDefault()?.Name ?? "";
        MoreActionsText.text = slot.LeftClickAction?.Name ?? (deeds.Count > 0 ? Global.GetLang("更多") : "");
        for (var i = 0; i < Buttons.Length; i++)
        {
            Buttons[i].Host.SetActive(_pinnedSlot != null && i < deeds.Count);
            if (i >= deeds.Count)
                continue;
            var deed = deeds[i];
            Buttons[i].Text = char.ToUpperInvariant(deed.Name[0]) + deed.Name[1..];
            Buttons[i].OnClick = _ =>
            {
                Hide();
                deed.Do();
            };
        }
        Arrange(price > 0, deeds.Count);
    }

    private static string FormatRequirement(string text, bool isMet) => isMet ? text : $"[{TextColour.Bad}]{text}[-]";

    /// <summary>What gear of its quality gives together, and how much of it is worn.</summary>
    private static string DescribeSet(GoodVO row) => GoodsInfo.EquipSlotOf(row) == null || ConfigTaoZhuang.GetTaoZHuangVO(row.GoodsQuality) is not { } set ? ""
        : Global.GetLang(set.Name) + " · " + ConfigTaoZhuang.GetDesc(row.GoodsQuality,
            Global.Data.roleData!.GoodsDataList!.Count(item => item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.GoodsQuality == row.GoodsQuality));

    /// <summary>Three columns, a line for each value of the one or the other. What only this very piece has stands below in green; each value is compared
    /// once, with all that counts.</summary>
    /// <param name="sets">What the sets give more or less with it.</param>
    private void ShowStats(GoodsData item, GoodsData? worn, bool isCompared, Dictionary<int, double> sets)
    {
        var own = StatsOf(item);
        var other = StatsOf(worn);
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
            values.Add(GoodsInfo.FormatRange(least, most) + SignOf(id));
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
    private static Dictionary<int, (int Min, int Max)> StatsOf(GoodsData? item) =>
        ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is not { } row || GoodsInfo.EquipSlotOf(row) == null ? []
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
            foreach (var column in new[] { Names, Values, Changes }) SetY(column.Host, y);
            y += Names.height + Gap;
        }
        if (Model.Host.ActiveSelf)
        {
            SetY(Model.Host, y + LookHeight / 2);
            y += LookHeight + Gap;
        }
        SetY(Description.Host, y);
        y += Description.height + Gap;
        PriceRow.SetActive(hasPrice);
        if (hasPrice)
        {
            SetY(PriceRow, y + 9);
            y += 18 + Gap;
        }
        Separator.SetActive(deeds > 0);
        FirstActionRow.SetActive(deeds > 0 && _pinnedSlot == null);
        MoreActionsRow.SetActive(deeds > 0 && _pinnedSlot == null);
        if (deeds > 0)
        {
            SetY(Separator, y);
            y += Gap;
            if (_pinnedSlot == null)
            {
                SetY(FirstActionRow, y + 9);
                SetY(MoreActionsRow, y + 9 + RowHeight);
                y += 18 + RowHeight + Gap;
            }
            else
            {
                for (var i = 0; i < Buttons.Length; i++) SetY(Buttons[i].Host, y + ButtonHeight / 2 + i / 2 * ButtonStep);
                y += (Math.Min(deeds, Buttons.Length) + 1) / 2 * ButtonStep + Gap / 2;
            }
        }
        _height = y + Margin - Gap;
        Background.height = _height;
    }

    private static void SetY(SceneObject part, int y) => part.Transform.LocalPosition = part.Transform.LocalPosition with { Y = -y };

    /// <summary>Below and right of the pointer, but never outside the screen.</summary>
    private void MoveToPointer()
    {
        var pointer = ToLocal(UIPointer.lastTouchPosition);
        var corner = ToLocal(new Vector2(Screen.WindowWidth, 0));
        var x = pointer.X + FromPointer + Width > corner.X ? pointer.X - FromPointer - Width : pointer.X + FromPointer;
        Panel.Transform.LocalPosition = new Vector3(x, Math.Max(pointer.Y, corner.Y + _height + Gap), 0);
    }

    private Vector3 ToLocal(Vector2 pixel) => Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(pixel).Origin) with { Z = 0 };
}
