using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Where players give diamonds to everybody. What nobody takes goes back to who gave it, at the latest when the realm starts again.</summary>
internal sealed class RedEnvelopeHandler(WorldHandler world, WorldSimulation simulation, ChatRateLimit rateLimit, AccountStore registry)
{
    private const int MaxMessageLength = 40, MaxAnnounced = 5;

    /// <summary>All players hear of each gift.</summary>
    private static readonly TimeSpan GiveInterval = TimeSpan.FromSeconds(3);

    private readonly Dictionary<int, RedEnvelope> _envelopes = [];

    /// <summary>Lines that tell of those from before the realm was started again still stand in the chat, and open none of today's.</summary>
    private int _lastID = Random.Shared.Next(1_000_000_000);

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_FAHONGBAO, SessionState.InWorld, (session, body) =>
        {
            var request = body.Read<FaHongBaoData>();
            if (world.Find(session) is { } hero && Give(hero, request) is var reason and not 0) hero.SendNotice(reason);
        });
        commands.Add(CMD_SPR_HONGBAODEATILS, SessionState.InWorld, (session, body) =>
        {
            var numbers = body.Numbers(2);
            if (world.Find(session) is not { } hero)
                return;
            if (!_envelopes.TryGetValue(numbers[1], out var envelope))
            {
                // The line that tells of it still stands in the chat.
                session.Send(CMD_SPR_HONGBAODEATILS, new HongBaoDeatilsData { hongBaoStatus = RedEnvelope.NothingLeft, hongBaoID = numbers[1] });
                return;
            }
            session.Send(CMD_SPR_HONGBAODEATILS, envelope.Open(hero, simulation.Clock, simulation.Random));
            SaveDiamondsLeft(envelope.Sender);
        });
    }

    /// <summary>Takes away what is too old.</summary>
    public void RemoveExpired()
    {
        foreach (var (id, envelope) in _envelopes.Where(one => one.Value.ExpiresAt <= simulation.Now).ToList())
        {
            _envelopes.Remove(id);
            if (envelope.DiamondsLeft > 0) world.GiveDiamonds(envelope.Sender, envelope.DiamondsLeft);
            SaveDiamondsLeft(envelope.Sender);
        }
    }

    /// <summary>Tells somebody who has just come what he can still open.</summary>
    public void SendOpenEnvelopes(ClientSession session)
    {
        foreach (var envelope in _envelopes.Values.Where(gift => gift.CanBeOpenedBy(session.Account!)).OrderBy(static gift => gift.ExpiresAt).TakeLast(MaxAnnounced))
            simulation.Messages.SendOnce(session.Role!, CMD_SPR_SHOWHONGBAO, envelope.Announcement);
    }

    private int Give(Hero hero, FaHongBaoData request)
    {
        var rules = simulation.GameData.EnvelopeRules;
        var giver = hero.Session.Role!;
        if (!hero.HasFeature(Feature.RedEnvelopes))
            return StdErrors.LevelTooLow;
        var tooLate = simulation.Now + rules.Lifetime - GiveInterval;
        if (!rules.Allows(request) || request.message is { Length: > MaxMessageLength } || _envelopes.Values.Any(gift => gift.Sender == giver && gift.ExpiresAt > tooLate))
            return StdErrors.Denied;
        if (hero.Data.UserMoney < request.diamondNum)
            return StdErrors.ItemMissing;
        if (!rateLimit.TrySend(hero.Session.Address))
            return StdErrors.Denied;
        hero.Bag.TryPayDiamonds(request.diamondNum);
        var envelope = new RedEnvelope(++_lastID, request, giver, simulation.Clock, simulation.Now + rules.Lifetime, rules.MinDiamondsEach);
        _envelopes.Add(_lastID, envelope);
        SaveDiamondsLeft(giver);
        simulation.Messages.SendAll(CMD_SPR_SHOWHONGBAO, envelope.Announcement);
        return 0;
    }

    private void SaveDiamondsLeft(Role giver)
    {
        giver.InEnvelopes = _envelopes.Values.Where(envelope => envelope.Sender == giver).Sum(static envelope => envelope.DiamondsLeft);
        registry.Touch(giver);
    }
}
