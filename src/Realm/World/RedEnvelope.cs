using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.World;

/// <summary>How many envelopes somebody may give, how much must be in each, how much in all, and how long they can be opened.</summary>
internal sealed record EnvelopeRules(int Fewest, int Most, int Least, int MostInAll, TimeSpan Life)
{
    public bool Allow(FaHongBaoData wish)
    {
        if (wish.count <= 0 || wish.count < Fewest || wish.count > Most)
            return false;
        if (wish.diamondNum > MostInAll || wish.diamondNum < (long)wish.count * Least)
            return false;
        return wish.type == RedEnvelope.ByLuck || wish.type == RedEnvelope.Equal && wish.diamondNum % wish.count == 0;
    }
}

/// <summary>Envelopes that somebody has given to everybody: who opens one has what is in it.</summary>
/// <param name="date">When it was given, as clients know it.</param>
/// <param name="least">How much is in each at least.</param>
internal sealed class RedEnvelope(int id, FaHongBaoData wish, Role giver, long date, TimeSpan end, int least)
{
    public const int Equal = 0, ByLuck = 1;

    /// <summary>For clients: opened now, opened before, or nothing left.</summary>
    public const int New = 0, Known = 1, Empty = 2;

    private readonly List<SingleHongBaoRankInfo> _opened = [];

    /// <summary>What each player has had, whichever of his heroes has opened it.</summary>
    private readonly Dictionary<Account, SingleHongBaoRankInfo> _had = [];

    public Role Giver => giver;

    public TimeSpan End => end;

    /// <summary>The diamonds that nobody has taken yet.</summary>
    public int Left => wish.diamondNum - _opened.Sum(static one => one.diamondNum);

    /// <summary>The line that tells of it.</summary>
    public byte[] News =>
        field ??= DataHelper.ObjectToBytes(new ShowHongBaoData
        {
            type = wish.type,
            hongBaoID = id,
            sender = giver.Data.RoleName,
            message = wish.message,
            SumHongBaoNum = wish.count
        });

    public bool WaitsFor(Account player) => _opened.Count < wish.count && !_had.ContainsKey(player);

    /// <summary>Opens one for a hero; whoever has had one only sees who else has.</summary>
    public HongBaoDeatilsData Open(Hero hero, long now, Random chance)
    {
        var state = Known;
        var player = hero.Visitor.Account!;
        var mine = _had.GetValueOrDefault(player);
        if (mine == null && _opened.Count < wish.count)
        {
            _opened.Add(mine = new SingleHongBaoRankInfo { roleID = hero.ID, roleName = hero.Data.RoleName, diamondNum = Draw(chance), recvTime = now });
            _had.Add(player, mine);
            hero.Bag.EarnDiamonds(mine.diamondNum);
            state = New;
        }
        return new HongBaoDeatilsData
        {
            hongBaoStatus = mine == null ? Empty : state,
            type = wish.type,
            sender = giver.Data.RoleName,
            sendTime = date,
            message = wish.message,
            diamondNum = mine?.diamondNum ?? 0,
            sumDiamondNum = wish.diamondNum,
            leftCount = wish.count - _opened.Count,
            sumCount = wish.count,
            infos = _opened,
            hongBaoID = id,
        };
    }

    /// <summary>Luck gives up to twice the average of what is left, and leaves enough for the others. The last one has the rest.</summary>
    private int Draw(Random chance)
    {
        var others = wish.count - _opened.Count - 1;
        return others == 0 ? Left : wish.type == Equal ? wish.diamondNum / wish.count
            : chance.Next(least, Math.Min(Left - others * least, Math.Max(least, 2 * Left / (others + 1))) + 1);
    }
}
