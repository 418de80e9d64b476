using System.Numerics;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Windows;

/// <summary>What the player drags out of a slot hangs at the pointer. Where he lets go of it, it does what belongs there.</summary>
public sealed class DraggedGoods : Behaviour
{
    public UISprite Icon = null!;

    private GoodsSlot? _source;
    private GoodsData? _item;

    protected override void OnUpdate()
    {
        if (GoodsSlot.TakeDragged() is { } slot) (_source, _item) = (slot, slot.Item);
        // With its window it goes.
        if (_source is not { IsActiveAndEnabled: true }) (_source, _item) = (null, null);
        if (!UIPointer.isDragging && _source is { Item: { } item, Row: { } row } && item == _item) DropForPlayer(_source, item, row);
        if (!UIPointer.isDragging) (_source, _item) = (null, null);
        Icon.Host.SetActive(_source?.Item != null && _source.Item == _item);
        if (!Icon.Host.ActiveSelf)
            return;
        Icon.spriteName = _source!.Row!.IconCode;
        Icon.Transform.LocalPosition = Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin) with { Z = 0 };
    }

    /// <summary>What comes of it he has asked for: a question takes his keys at once.</summary>
    private static void DropForPlayer(GoodsSlot from, GoodsData item, GoodVO row) => UIManager.Instance.RunForPlayer(() => Drop(from, item, row));

    private static void Drop(GoodsSlot from, GoodsData item, GoodVO row)
    {
        var under = UIPointer.hoveredObject;
        var window = UIPointer.hoveredObject?.GetComponentInParent<DockedWindow>();
        if (from.RightClickAction is { } buy)
        {
            if (window is BagPart) buy.Do();
        }
        else if (item.Using > 0)
        {
            if (window is not BagPart)
                return;
            GoodsInfo.UseOrEquip(item, row);
            // That puts it into the first free slot. Where there is none he wears it still, and the realm moves nothing.
            if (under?.GetComponent<GoodsSlot>() is { Item: null, StorageSlot: var (site, index) }) GoodsAction.Move(item, site, index);
        }
        else if (window is HeroPart) GoodsAction.Use(item, row);
        else if (under?.GetComponent<GoodsSlot>()?.StorageSlot is { } spot)
        {
            if (spot != (item.Site, item.BagIndex)) GoodsAction.Move(item, spot.Site, spot.Index);
        }
        else if (window is NpcWindow) GoodsAction.FindTrade(item, row)?.Do();
    }
}
