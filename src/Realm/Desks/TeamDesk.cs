using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Takes what players want of each other before they go together, and what they decide about their team.</summary>
internal sealed class TeamDesk(WorldDesk world, Teams teams)
{
    public void Open(CommandTable commands) => commands.Add(CMD_SPR_TEAM, Stage.InWorld, (visitor, body) =>
    {
        var numbers = body.Numbers(3);
        if (world.Find(visitor) is { } hero && hero.ID == numbers[0] && Obey(hero, (TeamCmds)numbers[1], numbers[2]) is var reason and not 0) hero.Refuse(reason);
    });

    private int Obey(Hero hero, TeamCmds wish, int about) => wish switch
    {
        TeamCmds.Found => teams.Found(hero),
        TeamCmds.Leave => teams.Leave(hero),
        TeamCmds.Remove or TeamCmds.Lead => teams.Order(hero, wish, about),
        TeamCmds.Accept => teams.Accept(hero, about),
        TeamCmds.Refuse => teams.Refuse(hero, about),
        TeamCmds.Invite or TeamCmds.Join => world.Find(one => one.ID == about) is not { } other ? Teams.NobodyThere : wish == TeamCmds.Invite ? teams.Invite(hero, other) : teams.Join(hero, other),
        _ => throw new BadPacketException($"a team knows no {(int)wish}"),
    };
}
