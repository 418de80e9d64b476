namespace Dawnmere.Realms.World;

/// <summary>What many players shall know at once: it is rare, and short.</summary>
internal sealed class Announcements(WorldSimulation life)
{
    /// <summary>How clients show it: a line that passes by, a line of chat by its number in the table of broadcasts, or a banner for whoever has felled a boss.</summary>
    private const int Passing = 0, Broadcast = 8, BossFelled = 26;

    private const int Welcome = 1, Light = 2, Unsaved = 3, FirstChapter = 10;

    public void Say(string text) => TellEverybody(Passing, text);

    /// <summary>The evening's light burns.</summary>
    public void Invite() => TellEverybody(Broadcast, $"{Light}");

    /// <summary>What they gain from now on may be lost.</summary>
    public void Warn() => TellEverybody(Broadcast, $"{Unsaved}");

    public static void Greet(Hero hero) => Tell(hero, Broadcast, $"{Welcome}");

    /// <summary>Somebody has come to the end of a chapter of the story.</summary>
    public void EndChapter(Hero hero, int chapter) => TellEverybody(Broadcast, $"{FirstChapter + chapter}:{hero.Data.RoleName}");

    /// <summary>The whole land hears of a boss that has fallen, and who have won together. The first did most for it, and only he has a face there.</summary>
    public static void Fell(Monster boss, List<Hero> winners)
    {
        var first = winners[0].Data;
        var text = string.Join(':', [first.RoleName, first.Occupation, first.RoleSex, boss.Kind.ID, .. winners.Skip(1).Select(static friend => friend.Data.RoleName)]);
        foreach (var hero in boss.Ground.Heroes) Tell(hero, BossFelled, text);
    }

    private void TellEverybody(int kind, string text) => life.Post.SendAll(CMD_SPR_NOTIFYMSGWITHGOODS, DataHelper.ObjectToBytes(Write(kind, text)));

    private static void Tell(Hero hero, int kind, string text) => hero.Visitor.Send(CMD_SPR_NOTIFYMSGWITHGOODS, Write(kind, text));

    private static NotifyMsgWithGoodsData Write(int kind, string text) => new() { type = kind, param1 = text };
}
