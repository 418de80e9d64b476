using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Hands out what everybody gets for days, levels and strength.</summary>
internal sealed class PresentDesk(WorldDesk world, Presents presents)
{
    public void Open(CommandTable commands)
    {
        Open(CMD_SPR_SIGN_INFO, CMD_SPR_SIGN_UP, Occasion.Day);
        Open(CMD_SPR_QUERYUPLEVELGIFTINFO, CMD_SPR_GETUPLEVELGIFTAWARD, Occasion.Level);
        Open(CMD_SPR_QUERYCOMBATGIFTINFO, CMD_SPR_GETCOMBATGIFTAWARD, Occasion.Strength);
        Open(CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO, CMD_SPR_GETEVERYDAYSERIESLOGINAWARDGIFT, Occasion.Days);
        Open(CMD_SPR_QUERYTOTALLOGININFO, CMD_SPR_GETTOTALLOGINAWARD, Occasion.Visits);

        void Open(TCPGameServerCmds question, TCPGameServerCmds wish, Occasion occasion)
        {
            commands.Add(question, Stage.InWorld, (visitor, _) =>
            {
                if (world.Find(visitor) is { } hero) presents.Tell(hero, occasion);
            });
            commands.Add(wish, Stage.InWorld, (visitor, body) =>
            {
                var numbers = body.Numbers(2);
                if (world.FindEvenFallen(visitor, numbers[0]) is { } hero && presents.Take(hero, occasion, numbers[1]) is var reason and not 0) hero.Refuse(reason);
            });
        }
    }
}
