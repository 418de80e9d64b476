using System.Numerics;
using System.Text;

namespace Dawnmere.Scripts.Windows;

/// <summary>Tooltip for the items of a window, with a comparison to the equipped item. A click pins it and shows buttons for the item's
/// actions.</summary>
public sealed class GoodsTooltip : Behaviour
{
    private const double HoverDelay = 0.3;
    private const int Width = 262, Margin = 16, Gap = 10, PointerOffset = 18, RowHeight = 23, ButtonHeight = 32, ButtonStep = 38,
        HeaderHeight = 74, ModelHeight = 150, TextHeight = 18;
    private const int DefaultGoodsID = 1001;

    private static readonly PerRole<int> LastShownID = new();

    public SceneObject Panel = null!, PriceRow = null!, FirstActionRow = null!, MoreActionsRow = null!, Separator = null!;
    public UISprite Background = null!, QualityFrame = null!, Icon = null!;
    public UILabel Title = null!, KindText = null!, Names = null!, Values = null!, Changes = null!, Description = null!, Price = null!,
        FirstActionText = null!, MoreActionsText = null!;

    /// <summary>Shows mounts and wings.</summary>
    public ModelPreview Model = null!;

    /// <summary>Only visible while the tooltip is pinned.</summary>
    public GButton[] Buttons = [];

    private GoodsData? _item;
    private GoodsSlot? _pinnedSlot;
    private GoodsSlot? _pressedSlot;
    private (int Count, int Using, int Site, string Action) _shownState;
    private double _hoverStart, _lastShown;
    private int _height;

    /// <summary>ID of the item whose model is loaded. Pinning the tooltip does not load it again.</summary>
    private int _shownModel;

    /// <summary>When the tooltip was pinned. Used to recognise the click that has pinned it, and a double click.</summary>
    private double _pinnedAt;

    /// <summary>ID of the last item shown in any tooltip.</summary>
    public static int LastGoodsID => LastShownID.Value > 0 ? LastShownID.Value : DefaultGoodsID;

    /// <summary>The pinned tooltip of any window, or null.</summary>
    public static GoodsTooltip? Pinned
    {
        get => field.Exists() && field.Host.ActiveInHierarchy && field._pinnedSlot != null ? field : null;
        private set;
    }

    /// <summary>Whether there is an action for Enter.</summary>
    public bool HandlesEnter => Buttons[0].Host.ActiveSelf;

    public void RunFirstAction() => Buttons[0].Press();

    public void Hide()
    {
        _pinnedSlot = null;
        _item = null;
        Panel.SetActive(false);
        // A tooltip that follows the pointer must not catch clicks.
        if (Background.GetComponent<BoxCollider>() is { } collider) collider.Enabled = false;
    }

    /// <summary>Opens the tooltip at the pointer. It stays until the player clicks somewhere else.</summary>
    internal void Pin(GoodsSlot slot)
    {
        _pinnedSlot = slot;
        _pinnedAt = GameTime.RealTime;
        Pinned = this;
        UIPointer.popup = Panel;
        ShowGoods(slot);
        MoveToPointer();
        Panel.SetActive(true);
        // A click on the tooltip must not reach what it covers.
        UITools.FitCollider(Background.Host).Enabled = true;
    }

    protected override void OnUpdate()
    {
        var slot = GoodsSlot.Hovered is { Item: not null } hovered && !UIPointer.isDragging
            && hovered.GetComponentInParent<DefaultPanel>() == GetComponentInParent<DefaultPanel>() ? hovered : null;
        if (Input.IsButtonDown(0) && GameTime.RealTime > _pinnedAt
            && UIPointer.hoveredObject.OrNull()?.Transform.IsBelow(Panel.Transform) != true)
        {
            _pressedSlot = _pinnedSlot == slot && GameTime.RealTime > _pinnedAt + UIPointer.DoubleClickTime ? null : slot;
            Hide();
        }
        // A right click that is not on the pinned item closes the tooltip.
        else if (Input.IsButtonDown(1) && slot != _pinnedSlot) Hide();
        // A click that ends on another slot or drags the item does not pin the tooltip.
        if (UIPointer.isDragging && GoodsSlot.Hovered != _pressedSlot) _pressedSlot = null;
        else if (Input.IsButtonUp(0) && _pressedSlot == slot && slot is { LeftClickAction: null, Actions.Count: > 0 }
            && !GoodsSlot.IsLinkClick)
            Pin(slot);
        if (_pinnedSlot == null) ShowAtPointer(slot);
        // The item was used up or moved, so its tooltip is no longer valid.
        else if (_pinnedSlot.Item != _item || _shownState != StateOf(_pinnedSlot)) Hide();
        else Panel.SetActive(true);
    }

    /// <summary>What the available actions depend on. When it changes, the tooltip is updated, or closed if it is pinned.</summary>
    private static (int Count, int Using, int Site, string Action) StateOf(GoodsSlot slot) =>
        slot is { Item: { } item, Row: { } row } ? (item.GCount, item.Using, item.Site, GoodsInfo.ActionNameOf(item, row)) : default;

    private void ShowAtPointer(GoodsSlot? slot)
    {
        var now = GameTime.RealTime;
        if (slot == null) _hoverStart = now;
        // Moving from slot to slot shows the next tooltip without a delay.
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
        _item = item;
        _shownState = StateOf(slot);
        LastShownID.Value = item.GoodsID;
        QualityFrame.spriteName = $"quality_{row.GoodsQuality + 1}";
        Icon.spriteName = row.IconCode;
        Title.text = GoodsInfo.TitleOf(row, item);
        Title.color = UITools.ParseColor(row.GoodsColor);
        KindText.text = DescribeKind(row);

        // Only compare gear that the hero can use. Another player's equipped item, linked in the chat, is compared too.
        var isCompared = (item.Using == 0 || slot.IsReadOnly) && !GoodsInfo.IsMount(row) && Global.CanUseGoodsByOcc(row, hint: false);
        var other = isCompared ? GoodsInfo.FindWorn(GoodsInfo.EquipSlotOf(row)) : null;
        var worn = ConfigGoods.GetGoodsXmlNodeByID(other?.GoodsID ?? 0);
        ShowStats(item, other, isCompared, isCompared && GoodsInfo.EquipSlotOf(row) is { } equipSlot
            ? GearScore.SetBonusChange(equipSlot, row, worn) : []);
        ShowModel(item, row);
        Description.text = DescribeSet(row) + (worn == null
            ? "" : $"[{TextColour.Muted}]{string.Format(Global.GetLang("当前装备：{0}"), Global.GetLang(worn.Title))}[-]\n")
            + Global.GetLang(row.Description);
        var price = PriceOf(slot);
        Price.text = $"{price:N0}";
        var actions = slot.Actions;
        ShowActions(slot, actions);
        Arrange(price > 0, actions.Count);
    }

    /// <summary>Category, class and level, in red if the hero does not meet the requirement.</summary>
    private static string DescribeKind(GoodVO row)
    {
        var text = new StringBuilder(GoodsInfo.KindNameOf(row));
        if (row.ToOccupation >= 0)
            text.Append(" · ").Append(FormatRequirement(Global.GetOccupationStr(row.ToOccupation),
                Global.CanUseGoodsByOcc(row, hint: false)));
        if (row.ToLevel > 1)
        {
            var level = string.Format(Global.GetLang("{0}级"), row.ToLevel);
            text.Append(" · ").Append(FormatRequirement(level, Global.Data.roleData!.Level >= row.ToLevel));
        }
        return text.ToString();
    }

    private void ShowModel(GoodsData item, GoodVO row)
    {
        var hasModel = GoodsInfo.IsMount(row) || GoodsInfo.EquipSlotOf(row) == GoodsInfo.Wings;
        Model.Host.SetActive(hasModel);
        if (!hasModel || item.GoodsID == _shownModel)
            return;
        _shownModel = item.GoodsID;
        // Clear the previous model, because the new one takes a moment to load.
        Model.Stage.Clear();
        if (GoodsInfo.IsMount(row)) UIHelper.LoadHorseModal(Model.Stage, item, 1);
        else UIHelper.LoadWingsRes(Model.Stage, item.GoodsID, 1);
    }

    /// <summary>The price in a shop, else what a shop pays for the item; 0 if it cannot be sold.</summary>
    private static long PriceOf(GoodsSlot slot)
    {
        var item = slot.Item!;
        var row = slot.Row!;
        if (item.Id == 0 && slot.RightClickAction != null)
            return row.PriceOne;
        return row is { PriceOne: > 0, SaleStatus: GoodsInfo.Sellable } ? GoodsInfo.SellPriceOf(row, Math.Max(1, item.GCount)) : 0;
    }

    private void ShowActions(GoodsSlot slot, List<GoodsAction> actions)
    {
        FirstActionText.text = actions.FirstOrDefault()?.Name ?? "";
        MoreActionsText.text = slot.LeftClickAction?.Name ?? (actions.Count > 0 ? Global.GetLang("更多") : "");
        for (var i = 0; i < Buttons.Length; i++)
        {
            Buttons[i].Host.SetActive(_pinnedSlot != null && i < actions.Count);
            if (i >= actions.Count)
                continue;
            var action = actions[i];
            Buttons[i].Text = char.ToUpperInvariant(action.Name[0]) + action.Name[1..];
            Buttons[i].OnClick = _ =>
            {
                Hide();
                action.Run();
            };
        }
    }

    private static string FormatRequirement(string text, bool isMet) => isMet ? text : $"[{TextColour.Bad}]{text}[-]";

    /// <summary>Describes the gear set of the item's quality, with the number of equipped pieces.</summary>
    private static string DescribeSet(GoodVO row) =>
        GoodsInfo.EquipSlotOf(row) == null || ConfigTaoZhuang.GetTaoZHuangVO(row.GoodsQuality) is not { } set ? ""
        : Global.GetLang(set.Name) + " · " + ConfigTaoZhuang.GetDesc(row.GoodsQuality,
            Global.Data.roleData!.GoodsDataList!.Count(item => item.Using > 0
                && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.GoodsQuality == row.GoodsQuality));

    /// <summary>Fills the columns with name, value and change of each stat. Affixes follow in green. The change includes base stats,
    /// affixes and set bonuses, and is only shown once for each stat.</summary>
    /// <param name="setBonuses">Change of the set bonuses.</param>
    private void ShowStats(GoodsData item, GoodsData? worn, bool isCompared, Dictionary<int, double> setBonuses)
    {
        var own = StatsOf(item);
        var other = StatsOf(worn);
        var affixes = AffixesOf(item);
        var otherAffixes = AffixesOf(worn);
        var names = new List<string>();
        var values = new List<string>();
        var changes = new List<string>();
        var statIDs = own.Keys.Union(other.Keys).Union(otherAffixes.Keys).Union(setBonuses.Keys)
            .Except(affixes.Keys.Except(own.Keys)).Order().ToList();
        foreach (var id in statIDs)
        {
            var (minChange, maxChange) = own.GetValueOrDefault(id);
            names.Add(ExtPropIndexes.ExtPropIndexChineseNames[id]);
            var sign = SignOf(id);
            // All percentages are bonuses.
            values.Add((sign.Length > 0 ? "+" : "") + GoodsInfo.FormatRange(minChange, maxChange) + sign);
            changes.Add(ChangeOf(id));
        }
        foreach (var (id, value) in affixes)
        {
            names.Add($"[{TextColour.Good}]{ExtPropIndexes.ExtPropIndexChineseNames[id]}[-]");
            values.Add($"[{TextColour.Good}]+{value}[-]");
            changes.Add(statIDs.Contains(id) ? "" : ChangeOf(id));
        }
        Names.text = string.Join('\n', names);
        Values.text = string.Join('\n', values);
        Changes.text = string.Join('\n', changes);

        static string SignOf(int id) => ExtPropIndexes.ExtPropIndexPercents[id] == 1 ? "%" : "";

        string ChangeOf(int id)
        {
            var now = own.GetValueOrDefault(id);
            var before = other.GetValueOrDefault(id);
            var bonusChange = affixes.GetValueOrDefault(id) - otherAffixes.GetValueOrDefault(id) + (int)setBonuses.GetValueOrDefault(id);
            var minChange = now.Min - before.Min + bonusChange;
            var maxChange = now.Max - before.Max + bonusChange;
            var change = minChange == maxChange
                ? $"{maxChange:+0;-0}{SignOf(id)}" : $"{minChange:+0;-0;0} / {maxChange:+0;-0;0}{SignOf(id)}";
            return !isCompared || (minChange, maxChange) == (0, 0)
                ? "" : $"[{(minChange + maxChange >= 0 ? TextColour.Good : TextColour.Bad)}]{change}[-]";
        }
    }

    /// <summary>Base stats of gear for a class that can use it, or the speed of a mount. Stats that are fractions are returned in
    /// percent.</summary>
    private static Dictionary<int, (int Min, int Max)> StatsOf(GoodsData? item)
    {
        var row = ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0);
        if (row == null || GoodsInfo.EquipSlotOf(row) == null && !GoodsInfo.IsMount(row))
            return [];
        var occupation = row.ToOccupation >= 0 ? row.ToOccupation : Global.Data.roleData!.Occupation;
        return ExtPropIndexes.GetPropValues(row.EquipProps, occupation).ToDictionary(static value => value.ID, static value =>
        {
            var scale = ExtPropIndexes.ExtPropIndexPercents[value.ID] == 1 ? 100 : 1;
            return ((int)Math.Round(value.Min * scale), (int)Math.Round(value.Max * scale));
        });
    }

    private static Dictionary<int, int> AffixesOf(GoodsData? item) =>
        (item?.ExcellenceList ?? []).ToDictionary(static affix => affix.AttrID, static affix => (int)affix.AttrValue);

    /// <summary>Stacks the visible parts from top to bottom.</summary>
    private void Arrange(bool hasPrice, int actions)
    {
        var y = HeaderHeight;
        if (Names.text.Length > 0)
        {
            foreach (var column in new[] { Names, Values, Changes }) SetY(column.Host, y);
            y += Names.height + Gap;
        }
        if (Model.Host.ActiveSelf)
        {
            SetY(Model.Host, y + ModelHeight / 2);
            y += ModelHeight + Gap;
        }
        SetY(Description.Host, y);
        y += Description.height + Gap;
        PriceRow.SetActive(hasPrice);
        if (hasPrice)
        {
            SetY(PriceRow, y + TextHeight / 2);
            y += TextHeight + Gap;
        }
        Separator.SetActive(actions > 0);
        FirstActionRow.SetActive(actions > 0 && _pinnedSlot == null);
        MoreActionsRow.SetActive(actions > 0 && _pinnedSlot == null);
        if (actions > 0)
        {
            SetY(Separator, y);
            y += Gap;
            if (_pinnedSlot == null)
            {
                SetY(FirstActionRow, y + TextHeight / 2);
                SetY(MoreActionsRow, y + TextHeight / 2 + RowHeight);
                y += TextHeight + RowHeight + Gap;
            }
            else
            {
                for (var i = 0; i < Buttons.Length; i++) SetY(Buttons[i].Host, y + ButtonHeight / 2 + i / 2 * ButtonStep);
                y += (Math.Min(actions, Buttons.Length) + 1) / 2 * ButtonStep + Gap / 2;
            }
        }
        _height = y + Margin - Gap;
        Background.height = _height;
    }

    private static void SetY(SceneObject part, int y) => part.Transform.LocalPosition = part.Transform.LocalPosition with { Y = -y };

    /// <summary>Places the tooltip beside the pointer, inside the screen.</summary>
    private void MoveToPointer()
    {
        var pointer = ToLocal(UIPointer.lastTouchPosition);
        var corner = ToLocal(new Vector2(Screen.WindowWidth, 0));
        var x = pointer.X + PointerOffset + Width > corner.X ? pointer.X - PointerOffset - Width : pointer.X + PointerOffset;
        Panel.Transform.LocalPosition = new Vector3(x, Math.Max(pointer.Y, corner.Y + _height + Gap), 0);
    }

    private Vector3 ToLocal(Vector2 pixel) => Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(pixel).Origin) with { Z = 0 };
}
