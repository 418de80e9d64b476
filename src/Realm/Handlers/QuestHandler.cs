using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Takes what roles say to villagers.</summary>
internal sealed class QuestHandler(WorldHandler world, Quests quests)
{
    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_CLICKON, SessionState.InWorld, (session, body) =>
        {
            var click = body.Read<CS_ClickOn>();
            if (world.Find(session, click.RoleId) is { } hero) quests.Talk(hero, click.NpcId);
        });
        commands.Add(CMD_SPR_NEWTASK, SessionState.InWorld, (session, body) => HandleQuestCommand(session, body, quests.Accept));
        commands.Add(CMD_SPR_COMPTASK, SessionState.InWorld, (session, body) => HandleQuestCommand(session, body, quests.HandIn));
    }

    /// <summary>The role, the villager and the quest. Which villager it is the realm knows by itself.</summary>
    private void HandleQuestCommand(ClientSession session, PacketBody body, Action<Hero, int> what)
    {
        var numbers = body.Numbers(3);
        if (world.Find(session, numbers[0]) is { } hero) what(hero, numbers[2]);
    }
}
