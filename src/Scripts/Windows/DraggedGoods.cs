using System.Numerics;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Windows;

/// <summary>What the player drags out of a slot hangs at the pointer. Where he lets go of it, it does what belongs there.</summary>
public sealed class DraggedGoods : Behaviour
{
    public UISprite Icon = null!;

    private GoodsSlot? _from;
    private GoodsData? _item;

    protected override void OnUpdate()
    {
        if (GoodsSlot.TakeDragged() is { } slot) (_from, _item) = (slot, slot.Item);
        // With its window it goes.
        if (_from is not { IsActiveAndEnabled: true }) (_from, _item) = (null, null);
        if (!UIPointer.isDragging && _from is { Item: { } item, Row: { } row } && item == _item) LetGo(_from, item, row);
        if (!UIPointer.isDragging) (_from, _item) = (null, null);
        Icon.Host.SetActive(_from?.Item != null && _from.Item == _item);
        if (!Icon.Host.ActiveSelf)
            return;
        Icon.spriteName = _from!.Row!.IconCode;
        Icon.Transform.LocalPosition = Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin) with { Z = 0 };
    }

    /// <summary>What comes of it he has asked for: a question takes his keys at once.</summary>
    private static void LetGo(GoodsSlot from, GoodsData item, GoodVO row) => UIManager.Instance.RunForPlayer(() => Drop(from, item, row));

    private static void Drop(GoodsSlot from, GoodsData item, GoodVO row)
    {
        var under = UIPointer.hoveredObject;
        var window = UIPointer.hoveredObject?.GetComponentInParent<DockedWindow>();
        if (from.RightClicked is { } buy)
        {
            if (window is BagPart) buy.Do();
        }
        else if (item.Using > 0)
        {
            if (window is not BagPart)
                return;
            GoodsKind.Do(item, row);
            // That puts it into the first free slot. Where there is none he wears it still, and the realm moves nothing.
            if (under?.GetComponent<GoodsSlot>() is { Item: null, Spot: var (site, index) }) GoodsAction.Move(item, site, index);
        }
        else if (window is HeroPart) GoodsAction.Use(item, row);
        else if (under?.GetComponent<GoodsSlot>()?.Spot is { } spot)
        {
            if (spot != (item.Site, item.BagIndex)) GoodsAction.Move(item, spot.Site, spot.Index);
        }
        else if (window is NpcWindow) GoodsAction.Trade(item, row)?.Do();
    }
}
