using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes talk to NPCs, accept quests and hand them in.</summary>
internal sealed class QuestHandler(WorldHandler world, Quests quests)
{
    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_CLICKON, SessionState.InWorld, (session, body) =>
        {
            var request = body.Read<CS_ClickOn>();
            if (world.Find(session, request.RoleId) is { } hero) quests.Talk(hero, request.NpcId);
        });
        commands.Add(CMD_SPR_NEWTASK, SessionState.InWorld, (session, body) => HandleQuestCommand(session, body, quests.Accept));
        commands.Add(CMD_SPR_COMPTASK, SessionState.InWorld, (session, body) => HandleQuestCommand(session, body, quests.HandIn));
    }

    /// <summary>Fields of the command: role, NPC and quest. The NPC is ignored, because the server knows it from the quest.</summary>
    private void HandleQuestCommand(ClientSession session, PacketBody body, Action<Hero, int> handle)
    {
        var numbers = body.Numbers(3);
        if (world.Find(session, numbers[0]) is { } hero) handle(hero, numbers[2]);
    }
}
