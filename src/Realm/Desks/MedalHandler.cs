using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;
using Server.Data;

namespace Dawnmere.Realms.Desks;

/// <summary>Raises medals for renown and diamonds.</summary>
internal sealed class MedalHandler(WorldHandler world, Medals medals)
{
    public void Open(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_PRESTIGE_MEDAL_INFO, SessionState.InWorld, (visitor, _) =>
        {
            if (world.Find(visitor) is { } hero) visitor.Send(CMD_SPR_PRESTIGE_MEDAL_INFO, ToSend(hero, 0));
        });
        commands.Add(CMD_SPR_PRESTIGE_MEDAL_UP, SessionState.InWorld, (visitor, _) =>
        {
            if (world.Find(visitor) is { } hero) visitor.Send(CMD_SPR_PRESTIGE_MEDAL_UP, ToSend(hero, Raise(hero)));
        });
    }

    private int Raise(Hero hero)
    {
        if (!hero.MayUse(Function.Medals))
            return StdErrors.Level;
        if (medals.At(hero.MedalSteps).Medal is not { } medal)
            return StdErrors.Denied;
        if (hero.Data.UserMoney < medal.Diamonds || !hero.Bag.PayRenown(medal.Renown))
            return StdErrors.Missing;
        if (medal.Diamonds > 0) hero.Bag.PayDiamonds(medal.Diamonds);
        hero.MedalSteps++;
        return 0;
    }

    private PrestigeMedalData ToSend(Hero hero, int result)
    {
        var (medal, steps) = medals.At(hero.MedalSteps);
        return new PrestigeMedalData
        {
            RoleID = hero.ID,
            MedalID = medal?.ID ?? medals.All.Count + 1,
            LifeAdd = steps * medal?.Step[0] ?? 0,
            AttackAdd = steps * medal?.Step[1] ?? 0,
            DefenseAdd = steps * medal?.Step[2] ?? 0,
            HitAdd = steps * medal?.Step[3] ?? 0,
            Prestige = medal?.Renown ?? 0,
            Diamond = medal?.Diamonds ?? 0,
            UpResultType = result,
            PrestigeLeft = hero.Data.RoleCommonUseIntPamams.GetValueOrDefault((int)RoleCommonUseIntParamsIndexs.ShengWang),
        };
    }
}
