using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.World;

/// <summary>How many envelopes somebody may give, how much must be in each, how much in all, and how long they can be opened.</summary>
internal sealed record EnvelopeRules(int MinCount, int MaxCount, int MinDiamondsEach, int MaxDiamonds, TimeSpan Lifetime)
{
    public bool Allows(FaHongBaoData request)
    {
        if (request.count <= 0 || request.count < MinCount || request.count > MaxCount)
            return false;
        if (request.diamondNum > MaxDiamonds || request.diamondNum < (long)request.count * MinDiamondsEach)
            return false;
        return request.type == RedEnvelope.RandomShares || request.type == RedEnvelope.EqualShares
            && request.diamondNum % request.count == 0;
    }
}

/// <summary>Envelopes that somebody has given to everybody: who opens one has what is in it.</summary>
/// <param name="date">When it was given, as clients know it.</param>
/// <param name="minShare">How much is in each at least.</param>
internal sealed class RedEnvelope(int id, FaHongBaoData request, Role giver, long date, TimeSpan end, int minShare)
{
    public const int EqualShares = 0, RandomShares = 1;

    /// <summary>For clients: opened now, opened before, or nothing left.</summary>
    public const int JustOpened = 0, OpenedBefore = 1, NothingLeft = 2;

    private readonly List<SingleHongBaoRankInfo> _shares = [];

    /// <summary>What each player has had, whichever of his heroes has opened it.</summary>
    private readonly Dictionary<Account, SingleHongBaoRankInfo> _shareByAccount = [];

    public Role Sender => giver;

    public TimeSpan ExpiresAt => end;

    /// <summary>The diamonds that nobody has taken yet.</summary>
    public int DiamondsLeft => request.diamondNum - _shares.Sum(static one => one.diamondNum);

    /// <summary>The line that tells of it.</summary>
    public byte[] Announcement =>
        field ??= DataHelper.ObjectToBytes(new ShowHongBaoData
        {
            type = request.type,
            hongBaoID = id,
            sender = giver.Data.RoleName,
            message = request.message,
            SumHongBaoNum = request.count
        });

    public bool CanBeOpenedBy(Account player) => _shares.Count < request.count && !_shareByAccount.ContainsKey(player);

    /// <summary>Opens one for a hero; whoever has had one only sees who else has.</summary>
    public HongBaoDeatilsData Open(Hero hero, long now, Random random)
    {
        var status = OpenedBefore;
        var player = hero.Session.Account!;
        var share = _shareByAccount.GetValueOrDefault(player);
        if (share == null && _shares.Count < request.count)
        {
            _shares.Add(share = new SingleHongBaoRankInfo { roleID = hero.ID, roleName = hero.Data.RoleName,
                diamondNum = RollShare(random), recvTime = now });
            _shareByAccount.Add(player, share);
            hero.Bag.AddDiamonds(share.diamondNum);
            status = JustOpened;
        }
        return new HongBaoDeatilsData
        {
            hongBaoStatus = share == null ? NothingLeft : status,
            type = request.type,
            sender = giver.Data.RoleName,
            sendTime = date,
            message = request.message,
            diamondNum = share?.diamondNum ?? 0,
            sumDiamondNum = request.diamondNum,
            leftCount = request.count - _shares.Count,
            sumCount = request.count,
            infos = _shares,
            hongBaoID = id,
        };
    }

    /// <summary>Luck gives up to twice the average of what is left, and leaves enough for the others. The last one has the rest.</summary>
    private int RollShare(Random random)
    {
        var others = request.count - _shares.Count - 1;
        return others == 0 ? DiamondsLeft : request.type == EqualShares ? request.diamondNum / request.count
            : random.Next(minShare, Math.Min(DiamondsLeft - others * minShare, Math.Max(minShare, 2 * DiamondsLeft / (others + 1))) + 1);
    }
}
