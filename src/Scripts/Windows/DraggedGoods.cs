using System.Numerics;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Windows;

/// <summary>Icon of the item that the player drags from a slot. Dropping it moves, equips, buys or sells the item, depending on the
/// place.</summary>
public sealed class DraggedGoods : Behaviour
{
    public UISprite Icon = null!;

    private GoodsSlot? _source;
    private GoodsData? _item;

    protected override void OnUpdate()
    {
        if (GoodsSlot.TakeDragged() is { } slot)
        {
            _source = slot;
            _item = slot.Item;
        }
        // Closing the slot's window cancels the drag.
        if (_source is not { IsActiveAndEnabled: true })
        {
            _source = null;
            _item = null;
        }
        if (!UIPointer.isDragging && _source is { Item: { } item, Row: { } row } && item == _item) DropForPlayer(_source, item, row);
        if (!UIPointer.isDragging)
        {
            _source = null;
            _item = null;
        }
        Icon.Host.SetActive(_source?.Item != null && _source.Item == _item);
        if (!Icon.Host.ActiveSelf)
            return;
        Icon.spriteName = _source!.Row!.IconCode;
        var pointer = Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin;
        Icon.Transform.LocalPosition = Transform.InverseTransformPoint(pointer) with { Z = 0 };
    }

    /// <summary>Runs the drop as an action of the player, so that a question that it opens accepts keys at once.</summary>
    private static void DropForPlayer(GoodsSlot source, GoodsData item, GoodVO row) =>
        UIManager.Instance.RunForPlayer(() => Drop(source, item, row));

    private static void Drop(GoodsSlot source, GoodsData item, GoodVO row)
    {
        var hovered = UIPointer.hoveredObject;
        var window = UIPointer.hoveredObject?.GetComponentInParent<DockedWindow>();
        if (source.RightClickAction is { } buyAction)
        {
            if (window is BagPart) buyAction.Run();
        }
        else if (item.Using > 0)
        {
            if (window is not BagPart)
                return;
            GoodsInfo.UseOrEquip(item, row);
            // The server unequips the item into the first free slot, and then moves it here. If the bag is full, it does neither.
            if (hovered?.GetComponent<GoodsSlot>() is { Item: null, StorageSlot: var (site, index) }) GoodsAction.Move(item, site, index);
        }
        else if (window is HeroPart) GoodsAction.Use(item, row);
        else if (hovered?.GetComponent<GoodsSlot>()?.StorageSlot is { } target)
        {
            if (target != (item.Site, item.BagIndex)) GoodsAction.Move(item, target.Site, target.Index);
        }
        else if (window is NpcWindow) GoodsAction.FindTrade(item, row)?.Run();
    }
}
