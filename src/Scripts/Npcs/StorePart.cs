using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>What the storekeeper looks after, beside the bag.</summary>
public sealed class StorePart : NpcWindow
{
    public Repeater Slots = null!;
    public UILabel Room = null!;

    protected override void Meet()
    {
        UIManager.Instance.OpenUI(UIDefine.eBackPack, this);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private void Redraw()
    {
        var items = GoodsKind.In(GoodsKind.Stored);
        var slots = Slots.Show<GoodsSlot>(items.Length);
        for (var i = 0; i < slots.Count; i++)
        {
            slots[i].Spot = (GoodsKind.Stored, i);
            slots[i].Show(items[i]);
        }
        Room.text = $"{items.Count(static item => item != null)} / {items.Length}";
    }
}
