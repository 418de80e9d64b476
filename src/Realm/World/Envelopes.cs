namespace Dawnmere.Realms.World;

/// <summary>How many envelopes somebody may give, how much must be in each, how much in all, and how long they can be opened.</summary>
internal sealed record EnvelopeRules(int Fewest, int Most, int Least, int MostInAll, TimeSpan Life)
{
    public bool Allow(FaHongBaoData wish) => wish.count > 0 && wish.count >= Fewest && wish.count <= Most && wish.diamondNum <= MostInAll && wish.diamondNum >= (long)wish.count * Least
        && (wish.type == Envelopes.ByLuck || wish.type == Envelopes.Equal && wish.diamondNum % wish.count == 0);
}

/// <summary>Envelopes that somebody has given to everybody: who opens one has what is in it.</summary>
internal sealed class Envelopes(int id, FaHongBaoData gift, string giver, long date, TimeSpan end, int least)
{
    public const int Equal = 0, ByLuck = 1;

    /// <summary>For clients: opened now, opened before, or nothing left.</summary>
    private const int New = 0, Known = 1, Empty = 2;

    private readonly List<SingleHongBaoRankInfo> opened = [];

    public TimeSpan End => end;

    /// <summary>The diamonds that nobody has taken yet.</summary>
    public int Left => gift.diamondNum - opened.Sum(static one => one.diamondNum);

    public ShowHongBaoData ToTell() => new() { type = gift.type, hongBaoID = id, sender = giver, message = gift.message, SumHongBaoNum = gift.count };

    /// <summary>Opens one for a role; whoever has had one only sees who else has.</summary>
    public HongBaoDeatilsData Open(Hero hero, Random chance, long now)
    {
        var (state, mine) = (Known, opened.Find(one => one.roleID == hero.ID));
        if (mine == null && opened.Count < gift.count)
        {
            opened.Add(mine = new SingleHongBaoRankInfo { roleID = hero.ID, roleName = hero.Data.RoleName, diamondNum = Draw(chance), recvTime = now });
            hero.Bag.EarnDiamonds(mine.diamondNum);
            state = New;
        }
        return new HongBaoDeatilsData
        {
            hongBaoStatus = mine == null ? Empty : state,
            type = gift.type,
            sender = giver,
            sendTime = date,
            message = gift.message,
            diamondNum = mine?.diamondNum ?? 0,
            sumDiamondNum = gift.diamondNum,
            leftCount = gift.count - opened.Count,
            sumCount = gift.count,
            infos = opened,
            hongBaoID = id,
        };
    }

    /// <summary>Luck gives up to twice the average of what is left, and leaves enough for the others. The last one has the rest.</summary>
    private int Draw(Random chance)
    {
        var others = gift.count - opened.Count - 1;
        return others == 0 ? Left : gift.type == Equal ? gift.diamondNum / gift.count
            : chance.Next(least, Math.Min(Left - others * least, Math.Max(least, 2 * Left / (others + 1))) + 1);
    }
}
