namespace Dawnmere.Realms.World;

/// <summary>On some days of the week foes teach more. Whoever plays hears when that begins and when it ends.</summary>
internal sealed class ExperienceBonus(WorldSimulation life)
{
    /// <summary>How many times as much as on other days.</summary>
    public int Times => IsOn(life.Date) ? life.Atlas.FestiveTimes : 1;

    private bool IsOn(DateTime now) => now >= life.Atlas.FestiveSpan.From && now <= life.Atlas.FestiveSpan.To
        && life.Atlas.FestiveDays.Contains(((int)now.DayOfWeek + 6) % 7 + 1);

    public void LookAround(Hero hero)
    {
        var times = Times;
        if (times == hero.FestiveTimes)
            return;
        hero.FestiveTimes = times;
        hero.Visitor.Send(CMD_SPR_QUERY_JIERIMULT_INFO, new JieRiDuoBeiData
        { Version = life.Today, XmlStrt = $"""<JieRiDuoBei ID="1" TypeID="1" Multiplying="{times}" Effective="{(times > 1 ? 1 : 0)}" />""" });
    }
}
