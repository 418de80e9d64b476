using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Hands out what everybody gets for days, levels and strength.</summary>
internal sealed class RewardHandler(WorldHandler world, Rewards presents)
{
    public void Register(CommandDispatcher commands)
    {
        Register(CMD_SPR_SIGN_INFO, CMD_SPR_SIGN_UP, RewardTrigger.SignIn);
        Register(CMD_SPR_QUERYUPLEVELGIFTINFO, CMD_SPR_GETUPLEVELGIFTAWARD, RewardTrigger.Level);
        Register(CMD_SPR_QUERYCOMBATGIFTINFO, CMD_SPR_GETCOMBATGIFTAWARD, RewardTrigger.CombatPower);
        Register(CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO, CMD_SPR_GETEVERYDAYSERIESLOGINAWARDGIFT, RewardTrigger.SignInCount);
        Register(CMD_SPR_QUERYTOTALLOGININFO, CMD_SPR_GETTOTALLOGINAWARD, RewardTrigger.LoginDays);

        void Register(TCPGameServerCmds question, TCPGameServerCmds request, RewardTrigger occasion)
        {
            commands.Add(question, SessionState.InWorld, (session, _) =>
            {
                if (world.Find(session) is { } hero) presents.SendStatus(hero, occasion);
            });
            commands.Add(request, SessionState.InWorld, (session, body) =>
            {
                var numbers = body.Numbers(2);
                if (world.FindAliveOrDead(session, numbers[0]) is { } hero && presents.Claim(hero, occasion, numbers[1]) is var reason and not 0) hero.SendNotice(reason);
            });
        }
    }
}
