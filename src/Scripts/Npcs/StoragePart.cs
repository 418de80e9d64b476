using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>The player's storage, opened beside the bag.</summary>
public sealed class StoragePart : NpcWindow
{
    public Repeater Slots = null!;
    public UILabel UsedSlotsText = null!;

    protected override void ShowNpc()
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
        var items = GoodsInfo.SlotsOf(GoodsInfo.InStorage);
        var slots = Slots.Show<GoodsSlot>(items.Length);
        for (var i = 0; i < slots.Count; i++)
        {
            slots[i].StorageSlot = (GoodsInfo.InStorage, i);
            slots[i].Show(items[i]);
        }
        UsedSlotsText.text = $"{items.Count(static item => item != null)} / {items.Length}";
    }
}
