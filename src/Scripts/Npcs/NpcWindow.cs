using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>A window in which one deals with a villager. It ends by itself when the hero walks away, or is struck and has not half of his life left: what
/// has followed him here bites while he hands in.</summary>
public abstract class NpcWindow : DockedWindow
{
    /// <summary>Nobody is heard from farther away.</summary>
    private const double MaxDistance = 500;

    /// <summary>Seconds from one order to the next of the same gear. A second click that comes sooner belongs to a double click, or to somebody who has
    /// not seen the answer yet.</summary>
    protected const double OrderInterval = 1;

    private GSprite? _sprite;
    private double _nextUpdate;
    private long _openedAt;
    private (int Goods, double At) _lastOrder;

    public NPCInfoVO Npc { get; private set; } = new();

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        if (args is not [int id, ..] || ConfigNPCs.GetNPCVOByID(id) is not { } row)
            return;
        (Npc, _sprite, _openedAt) = (row, ObjectsManager.FindSpriteByExtensionID(id), Global.GetCorrectLocalTime());
        ShowNpc();
    }

    protected abstract void ShowNpc();

    /// <summary>Orders something that costs the hero what he may not get back. Nobody wants two at once of what makes no pile.</summary>
    protected void SendOrder(int goods, TCPGameServerCmds command, string wish)
    {
        var now = GameTime.RealTime;
        if (ConfigGoods.GetGoodsXmlNodeByID(goods) is { GridNum: <= 1 } && _lastOrder.Goods == goods && now < _lastOrder.At + OrderInterval)
            return;
        _lastOrder = (goods, now);
        GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{Npc.ID}:{wish}", inWorld: true);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!UpdateThrottle.IsDue(ref _nextUpdate) || _sprite == null || Global.Data.GameScene?.Leader is not { } leader)
            return;
        var isInDanger = leader.LastInjuredTicks > _openedAt && leader.VLife * 2 < leader.VLifeMax;
        if (isInDanger || Global.GetTwoPointDistance(leader.Coordinate, _sprite.Coordinate) > MaxDistance) Close();
    }
}
