using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets players give red envelopes with diamonds to everyone, and open them. Diamonds that are left go back to the sender, at the
/// latest after a server restart.</summary>
internal sealed class RedEnvelopeHandler(WorldHandler world, WorldSimulation simulation, ChatRateLimit rateLimit, AccountStore accounts)
{
    /// <summary>Maximum length of the message on an envelope.</summary>
    private const int MaxMessageLength = 40;

    /// <summary>How many open envelopes a player sees when he enters the world.</summary>
    private const int MaxAnnounced = 5;

    /// <summary>The minimum time between two gifts of a player, because each one is announced to all.</summary>
    private static readonly TimeSpan GiveInterval = TimeSpan.FromSeconds(3);

    private readonly Dictionary<int, RedEnvelope> _envelopes = [];

    /// <summary>Begins at a random number, so that old announcements in the chat cannot open new envelopes after a server
    /// restart.</summary>
    private int _lastID = Random.Shared.Next(1_000_000_000);

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_FAHONGBAO, SessionState.InWorld, (session, body) =>
        {
            var request = body.Read<FaHongBaoData>();
            if (world.Find(session) is not { } hero) return;
            var error = Give(hero, request);
            if (error != 0) hero.SendNotice(error);
        });
        commands.Add(CMD_SPR_HONGBAODEATILS, SessionState.InWorld, Open);
    }

    /// <summary>The second field of the command is the ID of the envelope.</summary>
    private void Open(ClientSession session, PacketBody body)
    {
        var id = body.Numbers(2)[1];
        if (world.Find(session) is not { } hero)
            return;
        if (!_envelopes.TryGetValue(id, out var envelope))
        {
            // The announcement of an expired envelope is still in the chat.
            session.Send(CMD_SPR_HONGBAODEATILS, new HongBaoDeatilsData { hongBaoStatus = RedEnvelope.NothingLeft, hongBaoID = id });
            return;
        }
        session.Send(CMD_SPR_HONGBAODEATILS, envelope.Open(hero, simulation.Clock, simulation.Random));
        SaveDiamondsLeft(envelope.Sender);
    }

    /// <summary>Removes expired envelopes and returns their diamonds.</summary>
    public void RemoveExpired()
    {
        foreach (var (id, envelope) in _envelopes.Where(entry => entry.Value.ExpiresAt <= simulation.Now).ToList())
        {
            _envelopes.Remove(id);
            if (envelope.DiamondsLeft > 0) world.GiveDiamonds(envelope.Sender, envelope.DiamondsLeft);
            SaveDiamondsLeft(envelope.Sender);
        }
    }

    /// <summary>Sends the latest envelopes that a player who enters the world can open.</summary>
    public void SendOpenEnvelopes(ClientSession session)
    {
        var open = _envelopes.Values.Where(envelope => envelope.CanBeOpenedBy(session.Account!))
            .OrderBy(static envelope => envelope.ExpiresAt).TakeLast(MaxAnnounced);
        foreach (var envelope in open)
            simulation.Messages.SendOnce(session.Role!, CMD_SPR_SHOWHONGBAO, envelope.Announcement);
    }

    /// <returns>0, or the error.</returns>
    private int Give(Hero hero, FaHongBaoData request)
    {
        var rules = simulation.GameData.EnvelopeRules;
        var sender = hero.Session.Role!;
        if (!hero.HasFeature(Feature.RedEnvelopes))
            return StdErrors.LevelTooLow;
        if (!rules.Allows(request) || request.message is { Length: > MaxMessageLength })
            return StdErrors.Denied;
        var expiresAt = simulation.Now + rules.Lifetime;
        if (_envelopes.Values.Any(envelope => envelope.Sender == sender && envelope.ExpiresAt > expiresAt - GiveInterval))
            return StdErrors.Denied;
        if (hero.Data.UserMoney < request.diamondNum)
            return StdErrors.ItemMissing;
        if (!rateLimit.TrySend(hero.Session.Address))
            return StdErrors.Denied;
        hero.Bag.TryPayDiamonds(request.diamondNum);
        _lastID++;
        var envelope = new RedEnvelope(_lastID, request, sender, simulation.Clock, expiresAt, rules.MinDiamondsEach);
        _envelopes.Add(_lastID, envelope);
        SaveDiamondsLeft(sender);
        simulation.Messages.SendAll(CMD_SPR_SHOWHONGBAO, envelope.Announcement);
        return 0;
    }

    /// <summary>Saves how many diamonds a sender gets back after a server restart.</summary>
    private void SaveDiamondsLeft(Role sender)
    {
        sender.InEnvelopes = _envelopes.Values.Where(envelope => envelope.Sender == sender).Sum(static envelope => envelope.DiamondsLeft);
        accounts.Touch(sender);
    }
}
