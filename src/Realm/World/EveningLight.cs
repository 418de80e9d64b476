namespace Dawnmere.Realms.World;

/// <summary>Where and when the light burns, from corner to corner in cells.</summary>
internal sealed record EveningEventTimes(int MapCode, (int X, int Y) Center, (int X, int Y) HalfSize, TimeSpan Begin, TimeSpan End);

/// <summary>In the evening a light burns over the fountain, and who stays by it learns each minute what a foe of his level would teach. Whoever fights
/// fells several in that time.</summary>
internal sealed class EveningLight(WorldSimulation world)
{
    private static readonly TimeSpan AwardInterval = TimeSpan.FromMinutes(1);

    /// <summary>When those who stay by it learn next; null while it does not burn.</summary>
    private TimeSpan? _nextAward;

    /// <summary>Once a second.</summary>
    public void Update()
    {
        var now = world.Date.TimeOfDay;
        if (world.GameData.EveningEvent is not { } evening || now < evening.Begin || now >= evening.End
            || world.FindMap(evening.MapCode) is not { } map)
        {
            _nextAward = null;
            return;
        }
        if (world.Now < _nextAward)
            return;
        var begins = _nextAward == null;
        _nextAward = world.Now + AwardInterval;
        if (begins)
        {
            // Whoever was there yesterday begins anew. If the realm was started again meanwhile, who was there today goes on.
            foreach (var hero in world.Maps.SelectMany(static map => map.Heroes).Where(static hero => hero.DailyRewards.Learnt > 0))
                AddProgress(hero, 0);
            // Whoever comes later hears of it when he enters.
            if (now - evening.Begin < AwardInterval) world.Announcements.AnnounceEveningEvent();
            return;
        }
        foreach (var hero in map.Heroes)
        {
            var (x, y) = hero.PositionAt(world.Now).Cell;
            if (!hero.IsAlive || Math.Abs(x - evening.Center.X) > evening.HalfSize.X || Math.Abs(y - evening.Center.Y) > evening.HalfSize.Y)
                continue;
            var experience = world.GameData.ExperiencePerKill(hero.Level);
            world.Leveling.AddExperience(hero, experience);
            AddProgress(hero, experience);
        }
    }

    /// <summary>Whoever comes back in the same evening reads what he has learnt before.</summary>
    public void SendProgress(Hero hero)
    {
        if (_nextAward != null && hero.DailyRewards is { Learnt: > 0 } visits && visits.LearntOn == world.Today) AddProgress(hero, 0);
    }

    private void AddProgress(Hero hero, int more)
    {
        var visits = hero.DailyRewards;
        (visits.Learnt, visits.LearntOn) = ((visits.LearntOn == world.Today ? visits.Learnt : 0) + more, world.Today);
        hero.Session.Send(CMD_SPR_CZMB_REFRESHKAOHUOEXP, $"{hero.ID}:{visits.Learnt}");
    }
}
