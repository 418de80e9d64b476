using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Where players give diamonds to everybody. What nobody takes goes back to who gave it, at the latest when the realm starts again.</summary>
internal sealed class RedEnvelopeHandler(WorldHandler world, WorldSimulation life, ChatRateLimit voices, AccountStore registry)
{
    private const int LongestWish = 40, MostTold = 5;

    /// <summary>All players hear of each gift.</summary>
    private static readonly TimeSpan BetweenGifts = TimeSpan.FromSeconds(3);

    private readonly Dictionary<int, RedEnvelope> _gifts = [];

    /// <summary>Lines that tell of those from before the realm was started again still stand in the chat, and open none of today's.</summary>
    private int _last = Random.Shared.Next(1_000_000_000);

    public void Open(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_FAHONGBAO, SessionState.InWorld, (visitor, body) =>
        {
            var wish = body.Record<FaHongBaoData>();
            if (world.Find(visitor) is { } hero && Give(hero, wish) is var reason and not 0) hero.Refuse(reason);
        });
        commands.Add(CMD_SPR_HONGBAODEATILS, SessionState.InWorld, (visitor, body) =>
        {
            var numbers = body.Numbers(2);
            if (world.Find(visitor) is not { } hero)
                return;
            if (!_gifts.TryGetValue(numbers[1], out var gift))
            {
                // The line that tells of it still stands in the chat.
                visitor.Send(CMD_SPR_HONGBAODEATILS, new HongBaoDeatilsData { hongBaoStatus = RedEnvelope.Empty, hongBaoID = numbers[1] });
                return;
            }
            visitor.Send(CMD_SPR_HONGBAODEATILS, gift.Open(hero, life.Clock, life.Chance));
            WriteDown(gift.Giver);
        });
    }

    /// <summary>Takes away what is too old.</summary>
    public void Clear()
    {
        foreach (var (id, gift) in _gifts.Where(one => one.Value.End <= life.Now).ToList())
        {
            _gifts.Remove(id);
            if (gift.Left > 0) world.GiveDiamonds(gift.Giver, gift.Left);
            WriteDown(gift.Giver);
        }
    }

    /// <summary>Tells somebody who has just come what he can still open.</summary>
    public void Greet(ClientSession visitor)
    {
        foreach (var gift in _gifts.Values.Where(gift => gift.WaitsFor(visitor.Account!)).OrderBy(static gift => gift.End).TakeLast(MostTold))
            life.Post.SendOnce(visitor.Role!, CMD_SPR_SHOWHONGBAO, gift.News);
    }

    private int Give(Hero hero, FaHongBaoData wish)
    {
        var rules = life.Atlas.Envelopes;
        var giver = hero.Visitor.Role!;
        if (!hero.MayUse(Function.Envelopes))
            return StdErrors.Level;
        var tooLate = life.Now + rules.Life - BetweenGifts;
        if (!rules.Allow(wish) || wish.message is { Length: > LongestWish } || _gifts.Values.Any(gift => gift.Giver == giver && gift.End > tooLate))
            return StdErrors.Denied;
        if (hero.Data.UserMoney < wish.diamondNum)
            return StdErrors.Missing;
        if (!voices.MayBeHeard(hero.Visitor.Address))
            return StdErrors.Denied;
        hero.Bag.PayDiamonds(wish.diamondNum);
        var gift = new RedEnvelope(++_last, wish, giver, life.Clock, life.Now + rules.Life, rules.Least);
        _gifts.Add(_last, gift);
        WriteDown(giver);
        life.Post.SendAll(CMD_SPR_SHOWHONGBAO, gift.News);
        return 0;
    }

    private void WriteDown(Role giver)
    {
        giver.InEnvelopes = _gifts.Values.Where(gift => gift.Giver == giver).Sum(static gift => gift.Left);
        registry.Change(giver.Account);
    }
}
