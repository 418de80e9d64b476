using System.Numerics;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;

namespace Dawnmere.Scripts.Windows;

/// <summary>A place for goods, in the bag or on the body. A right click does the obvious with what lies there.</summary>
public sealed class GoodsSlot : Behaviour, IPointerTarget
{
    private static readonly Color UsableColour = Color.White, EmptyColour = new(0.2f, 0.32f, 0.33f, 0.7f);

    private static GoodsSlot? _dragged;

    /// <summary>What is dragged has been outside. A hand that only slips in the slot has clicked.</summary>
    private bool _hasLeftSlot;

    /// <summary>When the last click that does something was, and on what.</summary>
    private (double At, long Item, int Goods) _lastClick;

    public UISprite QualityFrame = null!, Icon = null!, Frame = null!, CooldownShade = null!;

    /// <summary>Says that the player has not seen it yet, or that something better is there. Slots of a shop have none.</summary>
    public SceneObject? Dot;
    public UILabel Count = null!, CooldownText = null!;

    /// <summary>With Shift a click shows goods to others. It counts where the click begins: a quick hand lets go of both at once.</summary>
    internal static bool IsLinkClick { get; private set; }

    /// <summary>The slot under the pointer, or null.</summary>
    public static GoodsSlot? Hovered => UIPointer.hoveredObject?.GetComponent<GoodsSlot>();

    public GoodsData? Item { get; private set; }

    public GoodVO? Row { get; private set; }

    /// <summary>The place on the body that it stands for, null in the bag.</summary>
    public int? EquipSlot { get; set; }

    /// <summary>The place in the bag or the store, where other goods can be put; null elsewhere.</summary>
    internal (int Site, int Index)? StorageSlot { get; set; }

    /// <summary>What a left click does, and its name; without it the click keeps the tip open.</summary>
    internal GoodsAction? LeftClickAction { get; set; }

    /// <summary>Set for goods that are not the hero's.</summary>
    internal GoodsAction? RightClickAction { get; set; }

    /// <summary>Somebody else shows what he has: there is nothing to do with it.</summary>
    internal bool IsReadOnly { get; set; }

    /// <summary>The obvious one first.</summary>
    internal List<GoodsAction> Actions
    {
        get
        {
            if (IsReadOnly)
                return [];
            if (RightClickAction != null)
                return [RightClickAction];
            var deeds = Item == null ? [] : GoodsAction.FindAll(Item, Row!);
            if (EquipSlot is { } place && GearScore.FindUpgrade(place) != null) deeds.Insert(0, new GoodsAction(Global.GetLang("换上更好的"), EquipBest));
            return deeds;
        }
    }

    /// <param name="item">What lies there, null for nothing.</param>
    /// <param name="otherwise">The picture of what could lie there.</param>
    public void Show(GoodsData? item, string otherwise = "")
    {
        Row = ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0);
        Item = Row == null ? null : item;
        QualityFrame.Host.SetActive(Row != null);
        Icon.Host.SetActive(Row != null || otherwise.Length > 0);
        var count = Item == null ? 0 : Item.GCount - WheelPart.HiddenCountOf(Item);
        Count.text = count > 1 ? $"{count}" : "";
        Icon.spriteName = Row?.IconCode ?? otherwise;
        Icon.color = Row == null ? EmptyColour : Global.CanUseGoodsByOcc(Row, hint: false) ? UsableColour : TextColour.Disabled;
        if (Row != null) QualityFrame.spriteName = $"quality_{Row.GoodsQuality + 1}";
        UpdateDot();
    }

    /// <summary>It is the hero's, or could be.</summary>
    private bool CanBeDragged => !IsReadOnly && Item != null && (Item.Id > 0 || RightClickAction != null);

    bool IPointerTarget.TakesDrag => CanBeDragged;

    bool IPointerTarget.TakesClick => LeftClickAction != null || Actions.Count > 0;

    /// <summary>The player may let go of it in the same frame.</summary>
    void IPointerTarget.OnDragStart() => (_dragged, _hasLeftSlot) = (CanBeDragged ? this : null, false);

    void IPointerTarget.OnDrag(Vector2 delta) => _hasLeftSlot |= Hovered != this;

    void IPointerTarget.OnDragEnd()
    {
        if (CanBeDragged && !_hasLeftSlot) ((IPointerTarget)this).OnClick();
    }

    internal static GoodsSlot? TakeDragged()
    {
        var slot = _dragged.OrNull();
        _dragged = null;
        return slot;
    }

    void IPointerTarget.OnPress(bool pressed)
    {
        if (pressed) IsLinkClick = Input.IsHeld(Key.Shift) || Input.IsUp(Key.Shift);
    }

    void IPointerTarget.OnClick()
    {
        if (Item != null && IsLinkClick) ChatInput.InsertGoodsLink(Item);
        else if (LeftClickAction != null) RunOnce(LeftClickAction);
        else if (Item == null) RunOnce(Actions.FirstOrDefault());
    }

    private void UpdateDot() => Dot.OrNull()?.SetActive(!IsReadOnly && (EquipSlot is { } place ? GearScore.FindUpgrade(place) != null : RedDots.HasDot(Item)));

    /// <summary>A place on the body takes what its dot tells of.</summary>
    private void EquipBest()
    {
        if (EquipSlot is { } place && GearScore.FindUpgrade(place) is { } item) GoodsInfo.UseOrEquip(item, ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)!);
    }

    protected override void OnUpdate()
    {
        var hovered = Hovered;
        var dragged = UIPointer.isDragging ? UIPointer.pressedObject?.GetComponent<GoodsSlot>() : null;
        var isMeant = EquipSlot != null && (dragged ?? hovered) is { EquipSlot: null, Row: { } row } && GoodsInfo.EquipSlotOf(row) == EquipSlot;
        Frame.Host.SetActive(isMeant || hovered == this);
        Frame.spriteName = isMeant ? "slot_on" : "slot_hover";
        if (hovered == this && Item != null && RedDots.TryMarkSeen(Item)) UpdateDot();
        if (hovered == this && Input.IsButtonDown(1)) UIManager.Instance.RunForPlayer(() => RunOnce(Actions.FirstOrDefault()));
        // Only what he has can rest, not what is promised.
        CooldownOverlay.ShowForGoods(CooldownShade, CooldownText, Item is { Id: > 0 } ? Row!.ID : 0);
    }

    /// <summary>The second click of a double click only takes more of the same pile: else it took off the gear that the first one had put on, sent away
    /// the pet that it had called, or bought back what comes next.</summary>
    private void RunOnce(GoodsAction? deed)
    {
        var before = _lastClick;
        _lastClick = (GameTime.RealTime, Item?.Id ?? 0, Item?.GoodsID ?? 0);
        if (_lastClick.At >= before.At + UIPointer.DoubleClickTime || Row is { GridNum: > 1 } && (_lastClick.Item, _lastClick.Goods) == (before.Item, before.Goods)) deed?.Do();
    }
}
