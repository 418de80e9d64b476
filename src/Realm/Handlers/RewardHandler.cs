/*
 * Connects each kind of reward to a pair of client commands, one that queries its status and one
 * that claims it. Both look up the hero and pass him to Rewards with the trigger of the pair, so
 * the handler keeps no state.
 */
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes claim rewards for sign-ins, login days, levels and combat power.</summary>
internal sealed class RewardHandler(WorldHandler world, Rewards rewards)
{
    public void Register(CommandDispatcher commands)
    {
        AddCommands(CMD_SPR_SIGN_INFO, CMD_SPR_SIGN_UP, RewardTrigger.SignIn);
        AddCommands(CMD_SPR_QUERYUPLEVELGIFTINFO, CMD_SPR_GETUPLEVELGIFTAWARD, RewardTrigger.Level);
        AddCommands(CMD_SPR_QUERYCOMBATGIFTINFO, CMD_SPR_GETCOMBATGIFTAWARD, RewardTrigger.CombatPower);
        AddCommands(CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO, CMD_SPR_GETEVERYDAYSERIESLOGINAWARDGIFT, RewardTrigger.SignInCount);
        AddCommands(CMD_SPR_QUERYTOTALLOGININFO, CMD_SPR_GETTOTALLOGINAWARD, RewardTrigger.LoginDays);

        // Each call registers two handlers that capture its own trigger. A new kind of reward
        // needs one more call with its two commands.
        void AddCommands(TCPGameServerCmds query, TCPGameServerCmds claim, RewardTrigger trigger)
        {
            commands.Add(query, SessionState.InWorld, (session, _) =>
            {
                if (world.Find(session) is { } hero) rewards.SendStatus(hero, trigger);
            });
            commands.Add(claim, SessionState.InWorld, (session, body) =>
            {
                var numbers = body.Numbers(2);
                if (world.FindAliveOrDead(session, numbers[0]) is not { } hero) return;
                // The second field selects the reward to claim. This handler sends a notice only
                // for a nonzero result.
                var error = rewards.Claim(hero, trigger, numbers[1]);
                if (error != 0) hero.SendNotice(error);
            });
        }
    }
}
