using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Windows;

/// <summary>The bag: what the hero carries and does not wear, and his money.</summary>
public sealed class BagPart : DockedWindow
{
    public Repeater Slots = null!;
    public UILabel Coins = null!, Diamonds = null!, UsedSlotsText = null!;
    public GButton SortBtn = null!, DiamondsBtn = null!;

    /// <summary>A villager's window has brought it, and takes it along. What the player has opened himself stays.</summary>
    private bool _isOpenedByNpc;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        _isOpenedByNpc = args is [NpcWindow];
        Redraw();
    }

    public override void OnExit() => RedDots.MarkAllSeen();

    /// <summary>Who leaves the villager is done with the bag, too.</summary>
    public override void OnEscape()
    {
        if (_isOpenedByNpc && GoodsTooltip.Pinned == null) NpcDialog.Close();
        else base.OnEscape();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        SortBtn.OnClick = static _ => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_RESETBAG, $"{Global.Data.roleData!.RoleID}", inWorld: true);
        // Not every edition sells some.
        DiamondsBtn.Host.SetActive(ConfigChongZhi.ChongZhiDic != null);
        DiamondsBtn.OnClick = static _ => UIManager.Instance.OpenUI(UIDefine.eChongZhiPart);
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_isOpenedByNpc || NpcDialog.IsOpen)
            return;
        // Who looks at his hero by now needs the bag beside him.
        _isOpenedByNpc = false;
        if (WindowDock.IsOnlyWindow(UIDefine.eBackPack)) Close();
    }

    private void Redraw()
    {
        var role = Global.Data.roleData!;
        var items = GoodsInfo.SlotsOf(GoodsInfo.InBag);
        var slots = Slots.Show<GoodsSlot>(items.Length);
        for (var i = 0; i < slots.Count; i++)
        {
            if (items[i] is { } pile && WheelPart.HiddenCountOf(pile) == pile.GCount) items[i] = null;
            slots[i].StorageSlot = (GoodsInfo.InBag, i);
            slots[i].Show(items[i]);
        }
        (Coins.text, Diamonds.text) = ($"{role.Money1:N0}", $"{role.UserMoney:N0}");
        UsedSlotsText.text = $"{items.Count(static item => item != null)} / {items.Length}";
    }
}
