using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes learn skills, and saves the settings of the skill bar.</summary>
internal sealed class SkillHandler(WorldHandler world, GameData gameData)
{
    /// <summary>In characters; far more than the skill bar needs.</summary>
    private const int MaxQuickBarLength = 1000;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_UPSKILLLEVEL, SessionState.InWorld, Learn);
        commands.Add(CMD_SPR_MODKEYS, SessionState.InWorld, SaveQuickBar);
        commands.Add(CMD_SPR_MODDEFSKILLID, SessionState.InWorld,
            (session, body) => ChangeSkill(session, body, 2, static (role, skill, _) => role.DefaultSkillID = skill._SkillID));
        commands.Add(CMD_SPR_SAVE_AUTO_SKILL, SessionState.InWorld,
            (session, body) => ChangeSkill(session, body, 3, static (_, skill, numbers) => skill.AutoUse = numbers[2] == 0 ? 0 : 1));
    }

    /// <summary>Fields of the command: role and the keys of the skill bar.</summary>
    private void SaveQuickBar(ClientSession session, PacketBody body)
    {
        var fields = body.Fields(2);
        var keys = fields[1];
        if (world.FindAliveOrDead(session, PacketBody.ParseNumber(fields[0])) is not { } hero) return;
        if (keys.Length <= MaxQuickBarLength && keys.All(static letter => letter is >= ' ' and <= '~')) hero.Data.mMainQuickBarKeys = keys;
    }

    /// <summary>Changes a setting of a learned skill. The command begins with the role and the ID or type of the skill.</summary>
    private void ChangeSkill(ClientSession session, PacketBody body, int fieldCount, Action<RoleData, SkillData, int[]> change)
    {
        var numbers = body.Numbers(fieldCount);
        if (world.FindAliveOrDead(session, numbers[0]) is { } hero
            && hero.Data.SkillDataListNew?.Find(known => known._SkillID == numbers[1] || known.SkillType == numbers[1]) is { } skill)
            change(hero.Data, skill, numbers);
    }

    /// <summary>Fields of the command: role and skill.</summary>
    private void Learn(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(2);
        if (world.FindAliveOrDead(session, numbers[0]) is not { } hero || !gameData.SkillRanks.TryGetValue(numbers[1], out var rank))
            return;
        var skills = hero.Data.SkillDataListNew ??= [];
        var known = skills.Find(skill => skill.SkillType == rank.Type);
        // A double click is no error.
        if (known?._SkillID == rank.SkillID)
            return;
        var error = PayForRank(hero, rank, known);
        if (error == 0)
        {
            if (known == null)
            {
                known = new SkillData { SkillType = rank.Type, AutoUse = 1 };
                skills.Add(known);
            }
            known._SkillID = rank.SkillID;
        }
        session.Send(CMD_SPR_UPSKILLLEVEL, new SCSkillLevelUp(error, hero.ID, rank.SkillID, rank.Rank, 0));
    }

    /// <summary>Checks the requirements of a skill rank and takes the coins.</summary>
    /// <returns>0, or the error.</returns>
    private int PayForRank(Hero hero, SkillRank rank, SkillData? known)
    {
        if ((rank.Occupations & 1 << hero.Data.Occupation) == 0)
            return StdErrors.WrongOccupation;
        if (hero.Level < rank.RequiredLevel)
            return StdErrors.LevelTooLow;
        if (rank.Rank != gameData.RankOf(known) + 1)
            return StdErrors.Denied;
        return hero.Bag.TryPayCoins(rank.Coins) ? 0 : StdErrors.NotEnoughCoins;
    }
}
