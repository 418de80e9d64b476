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
            if (world.Find(visitor) is { } hero && Give(hero, wish) is var reason and not 0) hero.SendNotice(reason);
        });
        commands.Add(CMD_SPR_HONGBAODEATILS, SessionState.InWorld, (visitor, body) =>
        {
            var numbers = body.Numbers(2);
            if (world.Find(visitor) is not { } hero)
                return;
            if (!_gifts.TryGetValue(numbers[1], out var gift))
            {
                // The line that tells of it still stands in the chat.
                visitor.Send(CMD_SPR_HONGBAODEATILS, new HongBaoDeatilsData { hongBaoStatus = RedEnvelope.NothingLeft, hongBaoID = numbers[1] });
                return;
            }
            visitor.Send(CMD_SPR_HONGBAODEATILS, gift.Open(hero, life.Clock, life.Random));
            WriteDown(gift.Sender);
        });
    }

    /// <summary>Takes away what is too old.</summary>
    public void Clear()
    {
        foreach (var (id, gift) in _gifts.Where(one => one.Value.ExpiresAt <= life.Now).ToList())
        {
            _gifts.Remove(id);
            if (gift.DiamondsLeft > 0) world.GiveDiamonds(gift.Sender, gift.DiamondsLeft);
            WriteDown(gift.Sender);
        }
    }

    /// <summary>Tells somebody who has just come what he can still open.</summary>
    public void Greet(ClientSession visitor)
    {
        foreach (var gift in _gifts.Values.Where(gift => gift.CanBeOpenedBy(visitor.Account!)).OrderBy(static gift => gift.ExpiresAt).TakeLast(MostTold))
            life.Messages.SendOnce(visitor.Role!, CMD_SPR_SHOWHONGBAO, gift.Announcement);
    }

    private int Give(Hero hero, FaHongBaoData wish)
    {
        var rules = life.GameData.EnvelopeRules;
        var giver = hero.Session.Role!;
        if (!hero.HasFeature(Feature.RedEnvelopes))
            return StdErrors.LevelTooLow;
        var tooLate = life.Now + rules.Lifetime - BetweenGifts;
        if (!rules.Allows(wish) || wish.message is { Length: > LongestWish } || _gifts.Values.Any(gift => gift.Sender == giver && gift.ExpiresAt > tooLate))
            return StdErrors.Denied;
        if (hero.Data.UserMoney < wish.diamondNum)
            return StdErrors.Missing;
        if (!voices.MayBeHeard(hero.Session.Address))
            return StdErrors.Denied;
        hero.Bag.TryPayDiamonds(wish.diamondNum);
        var gift = new RedEnvelope(++_last, wish, giver, life.Clock, life.Now + rules.Lifetime, rules.MinDiamondsEach);
        _gifts.Add(_last, gift);
        WriteDown(giver);
        life.Messages.SendAll(CMD_SPR_SHOWHONGBAO, gift.Announcement);
        return 0;
    }

    private void WriteDown(Role giver)
    {
        giver.InEnvelopes = _gifts.Values.Where(gift => gift.Sender == giver).Sum(static gift => gift.DiamondsLeft);
        registry.Change(giver.Account);
    }
}
