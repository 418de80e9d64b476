namespace Dawnmere.Realms.World;

/// <summary>What many players shall know at once: it is rare, and short.</summary>
internal sealed class Announcements(WorldSimulation world)
{
    /// <summary>How clients show it: a line that passes by, a line of chat by its number in the table of broadcasts, or a banner for whoever has felled a boss.</summary>
    private const int ScrollingText = 0, BroadcastRow = 8, BossKillBanner = 26;

    private const int WelcomeRow = 1, EveningEventRow = 2, SaveFailedRow = 3, FirstChapterRow = 10;

    public void Announce(string text) => SendToAll(ScrollingText, text);

    /// <summary>The evening's light burns.</summary>
    public void AnnounceEveningEvent() => SendToAll(BroadcastRow, $"{EveningEventRow}");

    /// <summary>What they gain from now on may be lost.</summary>
    public void WarnSaveFailed() => SendToAll(BroadcastRow, $"{SaveFailedRow}");

    public static void Welcome(Hero hero) => Send(hero, BroadcastRow, $"{WelcomeRow}");

    /// <summary>Somebody has come to the end of a chapter of the story.</summary>
    public void AnnounceChapter(Hero hero, int chapter) => SendToAll(BroadcastRow, $"{FirstChapterRow + chapter}:{hero.Data.RoleName}");

    /// <summary>The whole land hears of a boss that has fallen, and who have won together. The first did most for it, and only he has a face there.</summary>
    public static void AnnounceBossKill(Monster boss, List<Hero> winners)
    {
        var first = winners[0].Data;
        var text = string.Join(':', [first.RoleName, first.Occupation, first.RoleSex, boss.Definition.ID, .. winners.Skip(1)
            .Select(static friend => friend.Data.RoleName)]);
        foreach (var hero in boss.Map.Heroes) Send(hero, BossKillBanner, text);
    }

    private void SendToAll(int kind, string text) =>
        world.Messages.SendAll(CMD_SPR_NOTIFYMSGWITHGOODS, DataHelper.ObjectToBytes(ToMessage(kind, text)));

    private static void Send(Hero hero, int kind, string text) => hero.Session.Send(CMD_SPR_NOTIFYMSGWITHGOODS, ToMessage(kind, text));

    private static NotifyMsgWithGoodsData ToMessage(int kind, string text) => new() { type = kind, param1 = text };
}
