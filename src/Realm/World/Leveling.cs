namespace Dawnmere.Realms.World;

internal sealed class Leveling(WorldSimulation world)
{
    public void AddExperience(Hero hero, int experience)
    {
        var role = hero.Data;
        role.Experience += experience;
        var hasGrown = false;
        while (world.GameData.LevelExperience.TryGetValue(role.Level, out var needed) && needed > 0 && role.Experience >= needed)
        {
            role.Experience -= needed;
            role.Level++;
            hasGrown = true;
        }
        if (hasGrown) OnLevelChanged(hero, experience);
        else hero.Session.Send(CMD_SPR_EXPCHANGE, $"{hero.ID}:{role.Experience}:{role.Level}:{experience}:1:0");
    }

    public void SetLevel(Hero hero, int level)
    {
        hero.Data.Level = level;
        hero.Data.Experience = 0;
        OnLevelChanged(hero, 0);
    }

    private void OnLevelChanged(Hero hero, int experience)
    {
        var role = hero.Data;
        hero.UpdateStats();
        // A dead hero can still gain a level by his poison, but only a revival restores his life.
        if (hero.IsAlive)
        {
            role.LifeV = role.MaxLifeV;
            role.MagicV = role.MaxMagicV;
        }
        hero.BroadcastMaxLife();
        hero.SendMedalState();
        hero.Map.Broadcast(hero, CMD_SPR_EXPCHANGE, $"{hero.ID}:{role.Experience}:{role.Level}:{experience}:1:0");
        world.Quests.StartSideQuests(hero);
    }
}
