namespace Dawnmere.Game;

/// <summary>Limits for red envelopes between players, and the notifications about unopened ones.</summary>
public static class ConfigRedEnvelop
{
    private static readonly Table<Limits> Rules = new();

    private static readonly Limits None = new();

    private static Limits Current => Rules.Rows.FirstOrDefault() ?? None;

    private static Dictionary<int, List<HongBaoTipData>> Hints => Global.Data.mSystemHongBaoTipsDataDict;

    public static long RedPacketsTime => Current.RedPacketsTime;

    public static int RepeateTime => Current.RepeateTime;

    public static int MaxRedNum => Current.RedPacketsInfomationLimit;

    public static string RedPacketsMessage => Current.RedPacketsMessage;

    public static int RedPacketsAsuramRecordMax => Current.RedPacketsAsuramRecordMax;

    public static int MinCount => Current.MinCount;

    public static int MaxCount => Current.MaxCount;

    public static int MinMoneyNumber => Current.MinMoneyNumber;

    public static int MaxMoneyNumber => Current.MaxMoneyNumber;

    /// <summary>Number of notifications; always 0 on a server that is not the player's own.</summary>
    public static int GetHongBaoTipCount() =>
        CrossServerExpeditionUtils.IsInCrossServerMap(false) ? 0 : Hints.Values.Sum(static hints => hints.Count);

    /// <summary>Returns the next envelope to notify about; its ID is 0 if there is none.</summary>
    public static TypeAndId GetHongBaoTypeAndId()
    {
        var next = new TypeAndId();
        foreach (var (type, hints) in Hints)
        {
            next.type = type;
            if (hints is not [var hint, ..])
                continue;
            next.id = hint.hongBaoID;
            break;
        }
        return next;
    }

    /// <summary>Removes the notification of an envelope that the player has opened.</summary>
    public static void RefreshSystemHongBaoTipIconNum(int type, int hongBaoId)
    {
        if (Hints.GetValueOrDefault(type) is { } hints && hints.Find(hint => hint.hongBaoID == hongBaoId) is { } done)
            hints.Remove(done);
    }

    [Table("RedPacket", "RedPacket", Key = "")]
    private sealed class Limits : XmlRow
    {
        [Column] public long RedPacketsTime;
        [Column] public int RedPacketsInfomationLimit;
        [Column] public string RedPacketsMessage = "";
        [Column] public int RedPacketsAsuramRecordMax;
        [Column] public int RepeateTime;
        [Column("RedPacketsLimit", IsReadByRow = true),
            Tuple("fewest,most,least money,most money")]
        public int MinCount; // limits for the number of envelopes and the amount of money
        public int MaxCount, MinMoneyNumber, MaxMoneyNumber;

        protected override void Complete(XElement element)
        {
            var limits = element.GetAttributeIntArray("RedPacketsLimit", ',') ?? [];
            if (limits is [var minCount, var maxCount, ..])
                (MinCount, MaxCount) = (minCount, maxCount);
            if (limits is [_, _, var minMoney, var maxMoney, ..])
                (MinMoneyNumber, MaxMoneyNumber) = (minMoney, maxMoney);
        }
    }
}
