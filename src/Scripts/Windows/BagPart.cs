namespace Dawnmere.Scripts.Windows;

/// <summary>The bag: what the hero carries and does not wear, and his money.</summary>
public sealed class BagPart : DefaultPanel
{
    private const int InRow = 8, Step = 50;

    public GoodsSlot FirstSlot = null!;
    public UILabel Coins = null!, Diamonds = null!, Room = null!;
    public GButton CloseBtn = null!;

    private readonly List<GoodsSlot> _slots = [];

    public override void OnEnter(object?[] args)
    {
        Global.PlayOpenAnim(Host);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    private void Redraw()
    {
        var role = Global.Data.roleData!;
        while (_slots.Count < role.BagNum) _slots.Add(AddSlot(_slots.Count));
        var items = (role.GoodsDataList ?? []).Where(static item => item.Using <= 0 && item.GCount > 0).ToList();
        for (var i = 0; i < _slots.Count; i++) _slots[i].Show(items.Find(item => item.BagIndex == i));
        (Coins.text, Diamonds.text, Room.text) = ($"{role.Money1:N0}", $"{role.UserMoney:N0}", $"{items.Count} / {role.BagNum}");
    }

    private GoodsSlot AddSlot(int number)
    {
        if (number == 0)
            return FirstSlot;
        var slot = UITools.AddChild(FirstSlot.Transform.Parent!.Host, FirstSlot.Host).GetComponent<GoodsSlot>()!;
        slot.Transform.LocalPosition = FirstSlot.Transform.LocalPosition + new System.Numerics.Vector3(number % InRow * Step, -(number / InRow) * Step, 0);
        return slot;
    }
}
