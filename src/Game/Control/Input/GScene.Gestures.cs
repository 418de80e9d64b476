namespace ZaVidaRideva.GameEngine.Scene;

// Actions of the leader that panels and buttons start: talks to NPCs, and gestures.
public partial class GScene
{
    private static readonly Dictionary<string, GActions> Gestures = new()
    {
        ["wenhao"] = GActions.Wenhao,
        ["guolai"] = GActions.Genwolai,
        ["guzhang"] = GActions.Guzhang,
        ["huanhu"] = GActions.Huanhu,
        ["jushang"] = GActions.Jushang,
        ["xingli"] = GActions.Xingli,
        ["chongfeng"] = GActions.Chongfeng,
        ["mobai"] = GActions.Mobai,
        ["tiaoxin"] = GActions.Tiaoxin,
        ["zuoxia"] = GActions.Zuoxia,
        ["shuijiao"] = GActions.Shuijiao,
    };

    /// <summary>Talks to an NPC of this map. If the leader is farther away than <paramref name="distance"/> cm, he walks there
    /// first.</summary>
    public void ExternalCallNpcDialog(int extensionID, int distance)
    {
        if (FindSprite(Global.GetNPCName(extensionID)) is { SpriteType: GSpriteTypes.NPC } npc) TalkToNpc(npc, extensionID, distance);
    }

    /// <summary>Plays a gesture of the leader, if he stands or plays another gesture.</summary>
    public void DoInteractionAction(string actionName)
    {
        if (Leader is { Action: GActions.Stand or GActions.IdleStand or >= GActions.Wenhao and <= GActions.Shuijiao })
            DoAction(Gestures.GetValueOrDefault(actionName ?? "", GActions.Wenhao));
    }

    /// <summary>Plays an action of the leader and sends it to the server.</summary>
    public void DoAction(GActions action)
    {
        if (Leader is { } leader) PerformAction(leader, action, leader.Direction, leader.EnemyTarget, leader.YAngle);
    }

    /// <summary>Plays an action of the leader towards a direction. The offset is ignored.</summary>
    public void DoAction(GActions action, int direction, Point offset, int yAngle) =>
        DoAction(action, direction, offset.X, offset.Y, yAngle);

    /// <param name="direction">-1 keeps the leader's direction.</param>
    public void DoAction(GActions action, int direction, int X, int Y, int yAngle)
    {
        if (Leader is { } leader) PerformAction(leader, action, direction == -1 ? leader.Direction : direction, leader.Coordinate, yAngle);
    }

    private void PerformAction(GSprite leader, GActions action, int direction, Point target, int yAngle)
    {
        if (!EnableChangMap || leader.VLife <= 0)
            return;
        leader.Action = action;
        leader.Direction = direction;
        GameInstance.Game.SpriteAction(action, leader.Coordinate, target, yAngle, 0, -1, 0, direction, -1, -1);
    }

    private void TalkToNpc(GSprite other, int npcID, int distance)
    {
        if (Leader is not { } leader)
            return;
        SetWatched(other);
        NotifyClicked(other);
        Approach(leader, other, ArrivalAction.TalkTo(npcID), Math.Min(distance, ArrivalAction.TalkRange));
    }

    private static void SetWatched(GSprite sprite)
    {
        if (sprite.SpriteType != GSpriteTypes.Other) Global.WatchSprite = sprite.Name;
    }
}
