/*
 * Answers two commands, one that queries a hero's medal progress and one that upgrades it by a
 * step. Progress is a single counter, MedalSteps, from which Medals.Current derives the current
 * medal and the steps in it. Both commands reply with the same message, built by ToMessage.
 */
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes upgrade their medals.</summary>
internal sealed class MedalHandler(WorldHandler world, Medals medals)
{
    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_PRESTIGE_MEDAL_INFO, SessionState.InWorld, (session, _) =>
        {
            if (world.Find(session) is { } hero) session.Send(CMD_SPR_PRESTIGE_MEDAL_INFO, ToMessage(hero, 0));
        });
        commands.Add(CMD_SPR_PRESTIGE_MEDAL_UP, SessionState.InWorld, (session, _) =>
        {
            if (world.Find(session) is not { } hero) return;
            // Upgrade runs before ToMessage, so the answer already shows the new step and the
            // remaining renown.
            var result = Upgrade(hero);
            session.Send(CMD_SPR_PRESTIGE_MEDAL_UP, ToMessage(hero, result));
        });
    }

    /// <returns>0, or the error.</returns>
    private int Upgrade(Hero hero)
    {
        if (!hero.HasFeature(Feature.Medals))
            return StdErrors.LevelTooLow;
        if (medals.Current(hero.MedalSteps).Medal is not { } medal)
            return StdErrors.Denied;
        // Diamonds are only compared here, while renown is paid as the last condition. If either
        // is short, nothing has been spent.
        if (hero.Data.UserMoney < medal.DiamondPrice || !hero.Bag.TryPayRenown(medal.RenownPrice))
            return StdErrors.ItemMissing;
        if (medal.DiamondPrice > 0) hero.Bag.TryPayDiamonds(medal.DiamondPrice);
        hero.MedalSteps++;
        return 0;
    }

    private PrestigeMedalData ToMessage(Hero hero, int result)
    {
        // Bonuses are steps times the bonus per step: 3 steps of 20 life give 60. Without a
        // current medal the product is null and becomes 0.
        var (medal, steps) = medals.Current(hero.MedalSteps);
        return new PrestigeMedalData
        {
            RoleID = hero.ID,
            // The ID after the last one means that all medals are complete.
            MedalID = medal?.ID ?? medals.All.Count + 1,
            LifeAdd = steps * medal?.StepBonus[0] ?? 0,
            AttackAdd = steps * medal?.StepBonus[1] ?? 0,
            DefenseAdd = steps * medal?.StepBonus[2] ?? 0,
            HitAdd = steps * medal?.StepBonus[3] ?? 0,
            Prestige = medal?.RenownPrice ?? 0,
            Diamond = medal?.DiamondPrice ?? 0,
            UpResultType = result,
            PrestigeLeft = hero.Data.RoleCommonUseIntPamams.GetValueOrDefault((int)RoleCommonUseIntParamsIndexs.ShengWang),
        };
    }
}
