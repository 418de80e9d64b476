using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Windows;

/// <summary>The bag with its items, and the hero's money.</summary>
public sealed class BagPart : DockedWindow
{
    public Repeater Slots = null!;
    public UILabel Coins = null!, Diamonds = null!, UsedSlotsText = null!;
    public GButton SortBtn = null!, DiamondsBtn = null!;

    /// <summary>Whether the window of an NPC has opened the bag. It then closes with that window.</summary>
    private bool _isOpenedByNpc;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        _isOpenedByNpc = args is [NpcWindow];
        Redraw();
    }

    public override void OnExit() => RedDots.MarkAllSeen();

    /// <summary>Escape also leaves the NPC's window that has opened the bag.</summary>
    protected override void GoBack()
    {
        if (_isOpenedByNpc)
        {
            NpcDialog.GoBack();
            Close();
        }
        else base.GoBack();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        SortBtn.OnClick = static _ =>
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_RESETBAG, $"{Global.Data.roleData!.RoleID}", inWorld: true);
        // Diamonds are free of charge. A server without an offer gives none.
        var offer = ConfigChongZhi.ChongZhiDic?.Values.FirstOrDefault();
        DiamondsBtn.Host.SetActive(offer != null);
        DiamondsBtn.OnClick = _ => PlatSDKMgr.Pay(offer!.RMB, offer.productId, 0, null);
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_isOpenedByNpc || NpcDialog.IsOpen)
            return;
        // Keep the bag open if another window is beside it, for example the character window.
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
            if (items[i] is { } stack && WheelPart.UnrevealedPrizeCount(stack) == stack.GCount) items[i] = null;
            slots[i].StorageSlot = (GoodsInfo.InBag, i);
            slots[i].Show(items[i]);
        }
        Coins.text = $"{role.Money1:N0}";
        Diamonds.text = $"{role.UserMoney:N0}";
        UsedSlotsText.text = $"{items.Count(static item => item != null)} / {items.Length}";
    }
}
