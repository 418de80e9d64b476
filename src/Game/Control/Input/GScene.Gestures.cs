namespace ZaVidaRideva.GameEngine.Scene;

// What panels and buttons let the leader do: speak to somebody, greet, wave, sit down.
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

    /// <summary>Speaks to a villager of this map; the leader goes there first if he is farther than so many centimetres.</summary>
    public void ExternalCallNpcDialog(int extensionID, int distance)
    {
        if (FindSprite(Global.GetNPCName(extensionID)) is { SpriteType: GSpriteTypes.NPC } villager) Address(villager, extensionID, distance);
    }

    /// <summary>A gesture of the leader. It interrupts nothing but another one.</summary>
    public void DoInteractionAction(string actionName)
    {
        if (Leader is { Action: GActions.Stand or GActions.IdleStand or >= GActions.Wenhao and <= GActions.Shuijiao })
            DoAction(Gestures.GetValueOrDefault(actionName ?? "", GActions.Wenhao));
    }

    /// <summary>The leader does something for all to see.</summary>
    public void DoAction(GActions action)
    {
        if (Leader is { } leader) Show(leader, action, leader.Direction, leader.EnemyTarget, leader.YAngle);
    }

    /// <summary>The same in some direction, where he stands.</summary>
    public void DoAction(GActions action, int direction, Point offset, int yAngle) => DoAction(action, direction, offset.X, offset.Y, yAngle);

    /// <param name="direction">-1 leaves him as he stands.</param>
    public void DoAction(GActions action, int direction, int X, int Y, int yAngle)
    {
        if (Leader is { } leader) Show(leader, action, direction == -1 ? leader.Direction : direction, leader.Coordinate, yAngle);
    }

    private void Show(GSprite leader, GActions action, int direction, Point target, int yAngle)
    {
        if (!EnableChangMap || leader.VLife <= 0)
            return;
        leader.Action = action;
        leader.Direction = direction;
        GameInstance.Game.SpriteAction(direction, action, leader.Coordinate, target, yAngle, 0, -1, 0, -1, -1);
    }

    private void Address(GSprite somebody, int npcID, int distance)
    {
        if (Leader is not { } leader)
            return;
        Watch(somebody);
        NotifyClicked(somebody);
        Approach(leader, somebody, ArrivalAction.TalkTo(npcID), Math.Min(distance, ArrivalAction.TalkRange));
    }

    private static void Watch(GSprite sprite)
    {
        if (sprite.SpriteType != GSpriteTypes.Other) Global.WatchSprite = sprite.Name;
    }
}
