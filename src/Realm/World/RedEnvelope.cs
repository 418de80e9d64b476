using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.World;

/// <summary>Limits for the red envelopes that a player gives away.</summary>
internal sealed record EnvelopeRules(int MinCount, int MaxCount, int MinDiamondsEach, int MaxDiamonds, TimeSpan Lifetime)
{
    public bool Allows(FaHongBaoData request)
    {
        if (request.count <= 0 || request.count < MinCount || request.count > MaxCount)
            return false;
        if (request.diamondNum > MaxDiamonds || request.diamondNum < (long)request.count * MinDiamondsEach)
            return false;
        return (EnvelopeSplit)request.type switch
        {
            EnvelopeSplit.Equal => request.diamondNum % request.count == 0,
            EnvelopeSplit.Random => true,
            _ => false,
        };
    }
}

/// <summary>How the diamonds are divided, as clients send it.</summary>
internal enum EnvelopeSplit
{
    Equal = 0,
    Random = 1,
}

/// <summary>Red envelopes that a player gives to everyone. Each player can open one and gets a share of the diamonds.</summary>
/// <param name="sentAt">In ms of the server's time.</param>
/// <param name="minShare">In diamonds.</param>
internal sealed class RedEnvelope(int id, FaHongBaoData request, Role sender, long sentAt, TimeSpan expiresAt, int minShare)
{
    /// <summary>Results that clients show.</summary>
    public const int JustOpened = 0, OpenedBefore = 1, NothingLeft = 2;

    private readonly List<SingleHongBaoRankInfo> _shares = [];

    /// <summary>Each account gets only one share, with any of its heroes.</summary>
    private readonly Dictionary<Account, SingleHongBaoRankInfo> _shareByAccount = [];

    public Role Sender => sender;

    public TimeSpan ExpiresAt => expiresAt;

    public int DiamondsLeft => request.diamondNum - _shares.Sum(static one => one.diamondNum);

    /// <summary>The message that announces the envelopes.</summary>
    public byte[] Announcement =>
        field ??= DataHelper.ObjectToBytes(new ShowHongBaoData
        {
            type = request.type,
            hongBaoID = id,
            sender = sender.Data.RoleName,
            message = request.message,
            SumHongBaoNum = request.count
        });

    public bool CanBeOpenedBy(Account player) => _shares.Count < request.count && !_shareByAccount.ContainsKey(player);

    /// <summary>Gives the hero a share, if he can still get one, and returns the list of all shares.</summary>
    public HongBaoDeatilsData Open(Hero hero, long now, Random random)
    {
        var status = OpenedBefore;
        var player = hero.Session.Account!;
        var share = _shareByAccount.GetValueOrDefault(player);
        if (share == null && _shares.Count < request.count)
        {
            share = new SingleHongBaoRankInfo
            {
                roleID = hero.ID,
                roleName = hero.Data.RoleName,
                diamondNum = RollShare(random),
                recvTime = now,
            };
            _shares.Add(share);
            _shareByAccount.Add(player, share);
            hero.Bag.AddDiamonds(share.diamondNum);
            status = JustOpened;
        }
        return new HongBaoDeatilsData
        {
            hongBaoStatus = share == null ? NothingLeft : status,
            type = request.type,
            sender = sender.Data.RoleName,
            sendTime = sentAt,
            message = request.message,
            diamondNum = share?.diamondNum ?? 0,
            sumDiamondNum = request.diamondNum,
            leftCount = request.count - _shares.Count,
            sumCount = request.count,
            infos = _shares,
            hongBaoID = id,
        };
    }

    /// <summary>Returns the next share. A random one is at most twice the average of the rest, and leaves the minimum for the others. The
    /// last player gets what is left.</summary>
    private int RollShare(Random random)
    {
        var others = request.count - _shares.Count - 1;
        if (others == 0)
            return DiamondsLeft;
        if ((EnvelopeSplit)request.type == EnvelopeSplit.Equal)
            return request.diamondNum / request.count;
        var max = Math.Max(minShare, 2 * DiamondsLeft / (others + 1));
        return random.Next(minShare, Math.Min(DiamondsLeft - others * minShare, max) + 1);
    }
}
