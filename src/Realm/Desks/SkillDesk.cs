using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Teaches roles their skills.</summary>
internal sealed class SkillDesk(WorldDesk world, Atlas atlas)
{
    private const int Done = 0;

    public void Open(CommandTable commands) => commands.Add(CMD_SPR_UPSKILLLEVEL, Stage.InWorld, Learn);

    private void Learn(Visitor visitor, Body body)
    {
        var fields = body.Fields(2);
        if (world.Find(visitor, Body.Number(fields[0])) is not { } hero || !atlas.Lessons.TryGetValue(Body.Number(fields[1]), out var lesson))
            return;
        var (role, skills) = (hero.Data, hero.Data.SkillDataListNew ??= []);
        var reason = (lesson.Occupations & 1 << role.Occupation) == 0 ? StdErrors.Occupation
            : role.Level < lesson.Level ? StdErrors.Level
            : skills.Exists(known => known._SkillID == lesson.Skill) ? StdErrors.Denied
            : !hero.Bag.Pay(lesson.Coins) ? StdErrors.Coins : Done;
        if (reason == Done)
            skills.Add(new SkillData { _SkillID = lesson.Skill, SkillType = lesson.Type, AutoUse = 1 });
        visitor.Send(CMD_SPR_UPSKILLLEVEL, new SCSkillLevelUp(reason, hero.ID, lesson.Skill, 1, 0));
    }
}
