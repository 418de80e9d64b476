using System.Numerics;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;

namespace Dawnmere.Scripts.Windows;

/// <summary>A slot for an item, for example in the bag. A right click runs the item's first action.</summary>
public sealed class GoodsSlot : Behaviour, IPointerTarget
{
    private static readonly Color UsableColour = Color.White, EmptyColour = new(0.2f, 0.32f, 0.33f, 0.7f);

    private static GoodsSlot? _dragged;

    /// <summary>Whether the pointer has left the slot during the drag. If not, the drag counts as a click.</summary>
    private bool _hasLeftSlot;

    /// <summary>Time, item ID and kind of item at the last click.</summary>
    private (double At, long Item, int Goods) _lastClick;

    public UISprite QualityFrame = null!, Icon = null!, Frame = null!, CooldownShade = null!;

    /// <summary>Red dot for unseen items and upgrades; null in shops.</summary>
    public SceneObject? Dot;
    public UILabel Count = null!, CooldownText = null!;

    /// <summary>Whether the current click was made with Shift, to link the item in the chat. Set when the button is pressed, because Shift
    /// may be released before the click ends.</summary>
    internal static bool IsLinkClick { get; private set; }

    /// <summary>The slot under the pointer, or null.</summary>
    public static GoodsSlot? Hovered => UIPointer.hoveredObject?.GetComponent<GoodsSlot>();

    public GoodsData? Item { get; private set; }

    public GoodVO? Row { get; private set; }

    /// <summary>The equipment slot that this one shows, or null.</summary>
    public int? EquipSlot { get; set; }

    /// <summary>Position in the bag or storage, where items can be dropped; null elsewhere.</summary>
    internal (int Site, int Index)? StorageSlot { get; set; }

    /// <summary>Action of a left click. If null, the click pins the tooltip.</summary>
    internal GoodsAction? LeftClickAction { get; set; }

    /// <summary>Replaces the item's own actions, for example in a shop.</summary>
    internal GoodsAction? RightClickAction { get; set; }

    /// <summary>Whether the slot only shows an item, without actions.</summary>
    internal bool IsReadOnly { get; set; }

    /// <summary>The available actions. A right click runs the first.</summary>
    internal List<GoodsAction> Actions
    {
        get
        {
            if (IsReadOnly)
                return [];
            if (RightClickAction != null)
                return [RightClickAction];
            var actions = Item == null ? [] : GoodsAction.FindAll(Item, Row!);
            if (EquipSlot is { } equipSlot && GearScore.FindUpgrade(equipSlot) != null)
                actions.Insert(0, new GoodsAction(Global.GetLang("换上更好的"), EquipBest));
            return actions;
        }
    }

    /// <param name="item">Null for an empty slot.</param>
    /// <param name="emptyIcon">Sprite name of the icon for an empty slot.</param>
    public void Show(GoodsData? item, string emptyIcon = "")
    {
        Row = ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0);
        Item = Row == null ? null : item;
        QualityFrame.Host.SetActive(Row != null);
        Icon.Host.SetActive(Row != null || emptyIcon.Length > 0);
        var count = Item == null ? 0 : Item.GCount - WheelPart.UnrevealedPrizeCount(Item);
        Count.text = count > 1 ? $"{count}" : "";
        Icon.spriteName = Row?.IconCode ?? emptyIcon;
        if (Row == null) Icon.color = EmptyColour;
        else Icon.color = Global.CanUseGoodsByOcc(Row, hint: false) ? UsableColour : TextColour.Disabled;
        if (Row != null) QualityFrame.spriteName = $"quality_{Row.GoodsQuality + 1}";
        UpdateDot();
    }

    /// <summary>Whether the item is the player's, or can be bought.</summary>
    private bool CanBeDragged => !IsReadOnly && Item != null && (Item.Id > 0 || RightClickAction != null);

    bool IPointerTarget.TakesDrag => CanBeDragged;

    bool IPointerTarget.TakesClick => LeftClickAction != null || Actions.Count > 0;

    /// <summary>Remembers the slot at once, because the drag may end in the same frame.</summary>
    void IPointerTarget.OnDragStart()
    {
        _dragged = CanBeDragged ? this : null;
        _hasLeftSlot = false;
    }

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

    private void UpdateDot() => Dot.OrNull()?.SetActive(!IsReadOnly
        && (EquipSlot is { } equipSlot ? GearScore.FindUpgrade(equipSlot) != null : RedDots.HasDot(Item)));

    /// <summary>Equips the upgrade that the red dot announces.</summary>
    private void EquipBest()
    {
        if (EquipSlot is { } equipSlot && GearScore.FindUpgrade(equipSlot) is { } item)
            GoodsInfo.UseOrEquip(item, ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)!);
    }

    protected override void OnUpdate()
    {
        var hovered = Hovered;
        var dragged = UIPointer.isDragging ? UIPointer.pressedObject?.GetComponent<GoodsSlot>() : null;
        var isDropTarget = EquipSlot != null && (dragged ?? hovered) is { EquipSlot: null, Row: { } row }
            && GoodsInfo.EquipSlotOf(row) == EquipSlot;
        Frame.Host.SetActive(isDropTarget || hovered == this);
        Frame.spriteName = isDropTarget ? "slot_on" : "slot_hover";
        if (hovered == this && Item != null && RedDots.TryMarkSeen(Item)) UpdateDot();
        if (hovered == this && Input.IsButtonDown(1)) UIManager.Instance.RunForPlayer(() => RunOnce(Actions.FirstOrDefault()));
        // Only items in the player's possession can be on cooldown.
        CooldownOverlay.ShowForGoods(CooldownShade, CooldownText, Item is { Id: > 0 } ? Row!.ID : 0);
    }

    /// <summary>Runs an action, but not for the second click of a double click, which could undo the first, for example by unequipping.
    /// Exception: clicks on the same stack, to use or buy several.</summary>
    private void RunOnce(GoodsAction? action)
    {
        var previous = _lastClick;
        _lastClick = (GameTime.RealTime, Item?.Id ?? 0, Item?.GoodsID ?? 0);
        var isDoubleClick = _lastClick.At < previous.At + UIPointer.DoubleClickTime;
        var isSameStack = Row is { GridNum: > 1 } && (_lastClick.Item, _lastClick.Goods) == (previous.Item, previous.Goods);
        if (!isDoubleClick || isSameStack) action?.Run();
    }
}
