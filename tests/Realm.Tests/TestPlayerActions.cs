using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Messages that clients send while their hero acts in the world.</summary>
internal static class TestPlayerActions
{
    private const int AttackAction = 6, RunAction = 2;

    /// <param name="cell">The cell of the hero.</param>
    /// <param name="aim">The cell at which the skill is aimed.</param>
    /// <param name="target">The ID of the chosen target; -1 if none.</param>
    /// <param name="clock">When the message was sent, in ms of the server's time; 0 for now.</param>
    public static void Cast(this TestPlayer player, int map, (int X, int Y) cell, (int X, int Y) aim, int skill, int target = -1,
        long clock = 0)
    {
        var action = new SpriteActionData(player.RoleID, map, 0, AttackAction, cell.X, cell.Y, aim.X, aim.Y, 0, clock, skill, target, 1, 0,
            0);
        player.Client.Send((int)CMD_SPR_ACTTION, action.toBytes());
    }

    /// <param name="path">The column and row of each cell.</param>
    /// <param name="clock">When the message was sent, in ms of the server's time; 0 for now.</param>
    public static void Walk(this TestPlayer player, int map, List<int> path, long clock = 0)
    {
        var move = new SpriteMoveData(player.RoleID, map, RunAction, 0, 0, 0, 0, 0, clock, path);
        player.Client.Send((int)CMD_SPR_MOVE, move.toBytes());
    }
}
