using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Where players give diamonds to everybody. What nobody takes goes back to who gave it, at the latest when the realm starts again.</summary>
internal sealed class EnvelopeDesk(WorldDesk world, Crowd crowd, Life life)
{
    private const int LongestWish = 40;

    /// <summary>All players hear of each gift.</summary>
    private static readonly TimeSpan BetweenGifts = TimeSpan.FromSeconds(3);

    private readonly Random chance = new(20260724);
    private readonly Dictionary<int, (Envelopes Gift, Role Giver)> all = [];
    private int last;

    public void Open(CommandTable commands)
    {
        commands.Add(CMD_SPR_FAHONGBAO, Stage.InWorld, (visitor, body) =>
        {
            var wish = body.Record<FaHongBaoData>();
            if (world.Find(visitor, wish.roleID) is { } hero && Give(hero, wish) is var reason and not 0) hero.Refuse(reason);
        });
        commands.Add(CMD_SPR_HONGBAODEATILS, Stage.InWorld, (visitor, body) =>
        {
            var numbers = body.Numbers(2);
            if (world.Find(visitor, numbers[0]) is not { } hero)
                return;
            if (!all.TryGetValue(numbers[1], out var known))
            {
                hero.Refuse(StdErrors.NotFound);
                return;
            }
            visitor.Send(CMD_SPR_HONGBAODEATILS, known.Gift.Open(hero, chance, life.Clock));
            WriteDown(known.Giver);
        });
    }

    /// <summary>Takes away what is too old.</summary>
    /// <returns>Whether there was anything.</returns>
    public bool Clear()
    {
        var over = all.Where(one => one.Value.Gift.End <= life.Now).ToList();
        foreach (var (id, (gift, giver)) in over)
        {
            all.Remove(id);
            if (gift.Left > 0) world.GiveDiamonds(giver, gift.Left);
            WriteDown(giver);
        }
        return over.Count > 0;
    }

    private void WriteDown(Role giver) => giver.InEnvelopes = all.Values.Where(one => one.Giver == giver).Sum(static one => one.Gift.Left);

    private int Give(Hero hero, FaHongBaoData wish)
    {
        var rules = life.Atlas.Envelopes;
        var lastEnd = life.Now + rules.Life - BetweenGifts;
        if (!rules.Allow(wish) || wish.message is { Length: > LongestWish } || all.Values.Any(one => one.Giver == hero.Visitor.Role && one.Gift.End > lastEnd))
            return StdErrors.Denied;
        if (!hero.Bag.PayDiamonds(wish.diamondNum))
            return StdErrors.Missing;
        var gift = new Envelopes(++last, wish, hero.Data.RoleName, life.Clock, life.Now + rules.Life, rules.Least);
        all.Add(last, (gift, hero.Visitor.Role!));
        WriteDown(hero.Visitor.Role!);
        foreach (var listener in crowd.Where(static one => one.Stage == Stage.Playing)) listener.Send(CMD_SPR_SHOWHONGBAO, gift.ToTell());
        return 0;
    }
}
