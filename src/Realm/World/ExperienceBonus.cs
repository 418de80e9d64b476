namespace Dawnmere.Realms.World;

/// <summary>More experience for kills on some days of the week. Clients are told when it begins and ends.</summary>
internal sealed class ExperienceBonus(WorldSimulation world)
{
    public int Multiplier => IsActive(world.LocalTime) ? world.GameData.BonusMultiplier : 1;

    private bool IsActive(DateTime now) => now >= world.GameData.BonusDates.From && now <= world.GameData.BonusDates.To
        && world.GameData.BonusDays.Contains(((int)now.DayOfWeek + 6) % 7 + 1);

    public void SendIfChanged(Hero hero)
    {
        var multiplier = Multiplier;
        if (multiplier == hero.SentBonusMultiplier)
            return;
        hero.SentBonusMultiplier = multiplier;
        hero.Session.Send(CMD_SPR_QUERY_JIERIMULT_INFO, new JieRiDuoBeiData
        {
            Version = world.Today,
            XmlStrt = $"""<JieRiDuoBei ID="1" TypeID="1" Multiplying="{multiplier}" Effective="{(multiplier > 1 ? 1 : 0)}" />""",
        });
    }
}
