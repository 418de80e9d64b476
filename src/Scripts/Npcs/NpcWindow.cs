using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Base of the windows of an NPC. Closes when the hero walks away, or is hit and has less than half of his health.</summary>
public abstract class NpcWindow : DockedWindow
{
    /// <summary>In centimetres: the window closes if the hero is farther away from the NPC.</summary>
    private const double MaxDistance = 500;

    /// <summary>In seconds between two orders of the same unstackable item. A faster click is probably a double click.</summary>
    protected const double OrderInterval = 1;

    private GSprite? _sprite;
    private double _nextUpdate;
    private long _openedAt;
    private (int Goods, double At) _lastOrder;

    public NPCInfoVO Npc { get; private set; } = new();

    /// <summary>Whether Escape leads back to the dialog with the NPC.</summary>
    internal virtual bool LeadsBackToDialog => true;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        if (args is not [int id, ..] || ConfigNPCs.GetNPCVOByID(id) is not { } row)
            return;
        Npc = row;
        _sprite = ObjectsManager.FindSpriteByExtensionID(id);
        _openedAt = Global.GetCorrectLocalTime();
        ShowNpc();
    }

    /// <summary>Whether the hero is close enough to an NPC to talk to him.</summary>
    internal static bool IsNear(GSprite? npc) => npc != null && Global.Data.GameScene?.Leader is { } leader
        && Global.GetTwoPointDistance(leader.Coordinate, npc.Coordinate) <= MaxDistance;

    protected override void GoBack() => NpcDialog.GoBack();

    protected abstract void ShowNpc();

    /// <summary>Sends an order that costs money or materials. Ignores the second click of a double click on an unstackable item, because
    /// the player would pay twice by mistake.</summary>
    protected void SendOrder(int goods, TCPGameServerCmds command, string order)
    {
        var now = GameTime.RealTime;
        if (ConfigGoods.GetGoodsXmlNodeByID(goods) is { GridNum: <= 1 } && _lastOrder.Goods == goods && now < _lastOrder.At + OrderInterval)
            return;
        _lastOrder = (goods, now);
        GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{Npc.ID}:{order}", inWorld: true);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!UpdateThrottle.IsDue(ref _nextUpdate) || _sprite == null || Global.Data.GameScene?.Leader is not { } leader)
            return;
        var isInDanger = leader.LastInjuredTicks > _openedAt && leader.VLife * 2 < leader.VLifeMax;
        if (isInDanger || !IsNear(_sprite)) Close();
    }
}
