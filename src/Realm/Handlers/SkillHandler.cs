using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Teaches roles their skills, and keeps how their players arrange them.</summary>
internal sealed class SkillHandler(WorldHandler world, GameData gameData)
{
    private const int Done = 0;

    /// <summary>Far more than a bar of buttons needs.</summary>
    private const int MaxQuickBarLength = 1000;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_UPSKILLLEVEL, SessionState.InWorld, Learn);
        commands.Add(CMD_SPR_MODKEYS, SessionState.InWorld, (session, body) =>
        {
            var fields = body.Fields(2);
            if (world.FindAliveOrDead(session, PacketBody.ParseNumber(fields[0])) is { } hero && fields[1].Length <= MaxQuickBarLength
                && fields[1].All(static letter => letter is >= ' ' and <= '~'))
                hero.Data.mMainQuickBarKeys = fields[1];
        });
        commands.Add(CMD_SPR_MODDEFSKILLID, SessionState.InWorld, (session, body) => ChangeSkill(session, body, 2, static (role, skill, _) => role.DefaultSkillID = skill._SkillID));
        commands.Add(CMD_SPR_SAVE_AUTO_SKILL, SessionState.InWorld,
            (session, body) => ChangeSkill(session, body, 3, static (_, skill, numbers) => skill.AutoUse = numbers[2] == 0 ? 0 : 1));
    }

    /// <summary>Role, skill or its type, and perhaps a choice. Skills that the role does not have are passed over.</summary>
    private void ChangeSkill(ClientSession session, PacketBody body, int count, Action<RoleData, SkillData, int[]> what)
    {
        var numbers = body.Numbers(count);
        if (world.FindAliveOrDead(session, numbers[0]) is { } hero
            && hero.Data.SkillDataListNew?.Find(known => known._SkillID == numbers[1] || known.SkillType == numbers[1]) is { } skill)
            what(hero.Data, skill, numbers);
    }

    private void Learn(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(2);
        if (world.FindAliveOrDead(session, numbers[0]) is not { } hero || !gameData.SkillRanks.TryGetValue(numbers[1], out var rank))
            return;
        var role = hero.Data;
        var skills = hero.Data.SkillDataListNew ??= [];
        var known = skills.Find(skill => skill.SkillType == rank.Type);
        // Who clicks twice has learnt it already.
        if (known?._SkillID == rank.SkillID)
            return;
        var reason = (rank.Occupations & 1 << role.Occupation) == 0 ? StdErrors.WrongOccupation
            : role.Level < rank.RequiredLevel ? StdErrors.LevelTooLow
            : rank.Rank != gameData.RankOf(known) + 1 ? StdErrors.Denied
            : !hero.Bag.TryPayCoins(rank.Coins) ? StdErrors.NotEnoughCoins : Done;
        if (reason == Done)
        {
            if (known == null) skills.Add(known = new SkillData { SkillType = rank.Type, AutoUse = 1 });
            known._SkillID = rank.SkillID;
        }
        session.Send(CMD_SPR_UPSKILLLEVEL, new SCSkillLevelUp(reason, hero.ID, rank.SkillID, rank.Rank, 0));
    }
}
