namespace Dawnmere.Realms.World;

/// <summary>Where and when the light burns, from corner to corner in cells.</summary>
internal sealed record EveningEventTimes(int Map, (int X, int Y) Middle, (int X, int Y) Reach, TimeSpan Begin, TimeSpan End);

/// <summary>In the evening a light burns over the fountain, and who stays by it learns each minute what a foe of his level would teach. Whoever fights
/// fells several in that time.</summary>
internal sealed class EveningLight(WorldSimulation life)
{
    private static readonly TimeSpan Minute = TimeSpan.FromMinutes(1);

    /// <summary>When those who stay by it learn next; null while it does not burn.</summary>
    private TimeSpan? _next;

    /// <summary>Once a second.</summary>
    public void Step()
    {
        var now = life.Date.TimeOfDay;
        if (life.Atlas.Evening is not { } evening || now < evening.Begin || now >= evening.End || life.FindGround(evening.Map) is not { } ground)
        {
            _next = null;
            return;
        }
        if (life.Now < _next)
            return;
        var begins = _next == null;
        _next = life.Now + Minute;
        if (begins)
        {
            // Whoever was there yesterday begins anew. If the realm was started again meanwhile, who was there today goes on.
            foreach (var hero in life.Grounds.SelectMany(static land => land.Heroes).Where(static hero => hero.Visits.Learnt > 0)) Learn(hero, 0);
            // Whoever comes later hears of it when he enters.
            if (now - evening.Begin < Minute) life.News.Invite();
            return;
        }
        foreach (var hero in ground.Heroes)
        {
            var (x, y) = hero.At(life.Now).Cell;
            if (!hero.IsAlive || Math.Abs(x - evening.Middle.X) > evening.Reach.X || Math.Abs(y - evening.Middle.Y) > evening.Reach.Y)
                continue;
            var gain = life.Atlas.LessonOfAFoe(hero.Level);
            life.Levels.Gain(hero, gain);
            Learn(hero, gain);
        }
    }

    /// <summary>Whoever comes back in the same evening reads what he has learnt before.</summary>
    public void Greet(Hero hero)
    {
        if (_next != null && hero.Visits is { Learnt: > 0 } visits && visits.LearntOn == life.Today) Learn(hero, 0);
    }

    private void Learn(Hero hero, int more)
    {
        var visits = hero.Visits;
        (visits.Learnt, visits.LearntOn) = ((visits.LearntOn == life.Today ? visits.Learnt : 0) + more, life.Today);
        hero.Visitor.Send(CMD_SPR_CZMB_REFRESHKAOHUOEXP, $"{hero.ID}:{visits.Learnt}");
    }
}
