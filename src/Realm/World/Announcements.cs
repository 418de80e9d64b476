namespace Dawnmere.Realms.World;

/// <summary>Sends announcements that many players see, for example of a boss kill.</summary>
internal sealed class Announcements(WorldSimulation world)
{
    /// <summary>How clients show a message: as scrolling text, as a row of the broadcast table in the chat, or as a banner for a boss
    /// kill.</summary>
    private const int ScrollingText = 0, BroadcastRow = 8, BossKillBanner = 26;

    private const int WelcomeRow = 1, EveningLightRow = 2, SaveFailedRow = 3, FirstChapterRow = 10;

    public void Announce(string text) => SendToAll(ScrollingText, text);

    public void AnnounceEveningLight() => SendToAll(BroadcastRow, $"{EveningLightRow}");

    /// <summary>Warns that new progress may be lost, because the accounts cannot be saved.</summary>
    public void WarnSaveFailed() => SendToAll(BroadcastRow, $"{SaveFailedRow}");

    public static void Welcome(Hero hero) => Send(hero, BroadcastRow, $"{WelcomeRow}");

    public void AnnounceChapter(Hero hero, int chapter) => SendToAll(BroadcastRow, $"{FirstChapterRow + chapter}:{hero.Data.RoleName}");

    /// <summary>Tells everyone on the map who defeated the boss.</summary>
    /// <param name="winners">Sorted by damage. Clients show a portrait of the first one only.</param>
    public static void AnnounceBossKill(Monster boss, List<Hero> winners)
    {
        var first = winners[0].Data;
        var others = winners.Skip(1).Select(static friend => friend.Data.RoleName);
        var text = string.Join(':', [first.RoleName, first.Occupation, first.RoleSex, boss.Definition.ID, .. others]);
        foreach (var hero in boss.Map.ConnectedHeroes) Send(hero, BossKillBanner, text);
    }

    private void SendToAll(int kind, string text) =>
        world.Messages.SendAll(CMD_SPR_NOTIFYMSGWITHGOODS, DataHelper.ObjectToBytes(ToMessage(kind, text)));

    private static void Send(Hero hero, int kind, string text) => hero.Session.Send(CMD_SPR_NOTIFYMSGWITHGOODS, ToMessage(kind, text));

    private static NotifyMsgWithGoodsData ToMessage(int kind, string text) => new() { type = kind, param1 = text };
}
