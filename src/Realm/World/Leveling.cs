namespace Dawnmere.Realms.World;

/// <summary>What heroes learn, and how they grow by it.</summary>
internal sealed class Leveling(WorldSimulation life)
{
    public void Gain(Hero hero, int experience)
    {
        var role = hero.Data;
        role.Experience += experience;
        var hasGrown = false;
        while (life.Atlas.Levels.TryGetValue(role.Level, out var needed) && needed > 0 && role.Experience >= needed)
        {
            role.Experience -= needed;
            role.Level++;
            hasGrown = true;
        }
        if (hasGrown) Grow(hero, experience);
        else hero.Visitor.Send(CMD_SPR_EXPCHANGE, $"{hero.ID}:{role.Experience}:{role.Level}:{experience}:1:0");
    }

    public void Set(Hero hero, int level)
    {
        (hero.Data.Level, hero.Data.Experience) = (level, 0);
        Grow(hero, 0);
    }

    private void Grow(Hero hero, int experience)
    {
        var role = hero.Data;
        hero.Reckon();
        // Poison kills for a dead role too, and only waking gives it life again.
        if (hero.IsAlive)
            (role.LifeV, role.MagicV) = (role.MaxLifeV, role.MaxMagicV);
        hero.TellLimits();
        hero.TellNews();
        hero.Ground.TellAll(hero, CMD_SPR_EXPCHANGE, $"{hero.ID}:{role.Experience}:{role.Level}:{experience}:1:0");
        life.Quests.Offer(hero);
    }
}
