using System.Numerics;

namespace Dawnmere.Scripts.Windows;

/// <summary>What the hero carries.</summary>
public sealed class BagPart : GoodsWindow
{
    private const int InARow = 8, Rows = 7, Step = 50;

    /// <summary>What a slot looks like; the bag is filled with copies.</summary>
    public SceneObject Slot = null!;
    public UILabel Coins = null!, Diamonds = null!, Room = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < InARow * Rows; i++)
        {
            var slot = UITools.AddChild(Slot.Transform.Parent!.Host, Slot);
            slot.SetActive(true);
            slot.Transform.LocalPosition = Slot.Transform.LocalPosition + new Vector3(i % InARow * Step, -(i / InARow) * Step, 0);
            Slots.Add(slot.GetComponent<GoodsSlot>()!);
        }
    }

    protected override void Redraw()
    {
        var role = Global.Data.roleData!;
        var carried = (role.GoodsDataList ?? []).Where(static item => item.Using == 0).ToList();
        for (var i = 0; i < Slots.Count; i++) Slots[i].Show(carried.Find(item => item.BagIndex == i));
        (Coins.text, Diamonds.text, Room.text) = ($"{role.Money1:N0}", $"{role.UserMoney:N0}", $"{carried.Count} / {role.BagNum}");
    }
}
