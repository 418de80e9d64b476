namespace Dawnmere.Realms.World;

/// <summary>Where and when the evening light burns.</summary>
/// <param name="HalfSize">In cells, from the center to the edges.</param>
internal sealed record EveningLightDefinition(int MapCode, (int X, int Y) Center, (int X, int Y) HalfSize, TimeSpan Begin, TimeSpan End);

/// <summary>The evening light: heroes near the fountain get the experience of one common monster each minute.</summary>
internal sealed class EveningLight(WorldSimulation world)
{
    private static readonly TimeSpan AwardInterval = TimeSpan.FromMinutes(1);

    /// <summary>Null while the event is not running.</summary>
    private TimeSpan? _nextAward;

    /// <summary>Runs every second.</summary>
    public void Update()
    {
        var now = world.LocalTime.TimeOfDay;
        if (world.GameData.EveningLight is not { } evening || now < evening.Begin || now >= evening.End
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
            // Reset the progress of yesterday. Progress of today remains after a server restart.
            foreach (var hero in world.Maps.SelectMany(static map => map.ConnectedHeroes))
                if (hero.DailyRewards.EveningExperience > 0) AddAndSendProgress(hero, 0);
            // No announcement if the server has started in the middle of the event.
            if (now - evening.Begin < AwardInterval) world.Announcements.AnnounceEveningLight();
            return;
        }
        foreach (var hero in map.ConnectedHeroes)
        {
            var (x, y) = hero.PositionAt(world.Now).Cell;
            if (!hero.IsAlive || Math.Abs(x - evening.Center.X) > evening.HalfSize.X || Math.Abs(y - evening.Center.Y) > evening.HalfSize.Y)
                continue;
            var experience = world.GameData.ExperiencePerKill(hero.Level);
            world.Leveling.AddExperience(hero, experience);
            AddAndSendProgress(hero, experience);
        }
    }

    /// <summary>Sends today's progress to a hero who comes back during the event.</summary>
    public void SendProgress(Hero hero)
    {
        if (_nextAward != null && hero.DailyRewards is { EveningExperience: > 0 } progress && progress.LastEvening == world.Today)
            AddAndSendProgress(hero, 0);
    }

    private void AddAndSendProgress(Hero hero, int more)
    {
        var progress = hero.DailyRewards;
        if (progress.LastEvening != world.Today) progress.EveningExperience = 0;
        progress.EveningExperience += more;
        progress.LastEvening = world.Today;
        hero.Session.Send(CMD_SPR_CZMB_REFRESHKAOHUOEXP, $"{hero.ID}:{progress.EveningExperience}");
    }
}
