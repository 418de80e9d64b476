namespace Dawnmere.Game;

/// <summary>Rules of guilds and alliances. The table has one row for each rule.</summary>
public static class XueMengInfoConfig
{
    private const int Upwards = 6, Downwards = 4;

    private static readonly Table<Param, string> Parameters = new();

    /// <summary>Returns all rules in one object, or null if the table is missing.</summary>
    public static Data? GetData() => !Parameters.IsLoaded ? null : Parameters.GetDerived(static rows =>
    {
        var rules = new XElement("Rules");
        // Of a repeated rule the last row counts.
        foreach (var parameter in rows)
            rules.SetAttribute(parameter.Name, parameter.Value);
        return XmlRow.From<Data>(rules);
    });

    /// <summary>Returns the factor for the experience that is passed on to another guild member. For a higher rank it is always the first
    /// factor.</summary>
    public static double GetTransmitRadio(int myRank, int targetRank)
    {
        var shares = myRank < targetRank ? GetData()?.Radio1 : GetData()?.Radio2;
        return shares is { Count: > 0 } ? shares.TryGetValue(Math.Max(0, myRank - targetRank), out var share)
            ? share : shares[shares.Keys.Max()] : 0;
    }

    public static int GetTransmitDir(int myRank, int targetRank) => targetRank < myRank ? Downwards : Upwards;

    /// <summary>Whether members can vote out a guild leader.</summary>
    public static bool GetTanHeKaiGuan() => GetData()?.TanHeKaiGuan == 1;

    public static int GetXueMengDailyTaskPublishTaskCost(int index) => GetData()?.XmRiChangXiaoHao.ElementAtOrDefault(index) ?? 0;

    public static string GetXueMengDailyTaskXmRiMuBiaoJiangLi(string name) => GetData()?.XmRiMuBiaoJiangLi.GetValueOrDefault(name) ?? "";

    public static int GetXueMengDailyTaskXmXmRiChangMuBiao(int index) => At(GetData()?.XmRiChangMuBiao, index);

    public static int GetHhZiJinByLevel(int level) => At(GetData()?.HhZiJin, level);

    public static int GetZhanglaoMax() => GetData()?.ZhanglaoCount ?? -1;

    public static bool IsInDungeons(int mapCode) => GetData()?.XmFuBenID == mapCode;

    private static int At(int[]? numbers, int index) => numbers != null && (uint)index < numbers.Length ? numbers[index] : -1;

    /// <summary>All rules, with the names from the table.</summary>
    public sealed class Data : XmlRow
    {
        public readonly Dictionary<int, double> Radio1 = [], Radio2 = []; // factors for passing on experience to a higher or lower rank
        [Column("ChuanGongDengJi", DefaultNumber = 0)] public int MinLevel;
        [Column("ChuanGongCiShu", DefaultNumber = 0)] public int MaxTimes;
        [Column("ChuanGongJingYan")] public int[] ExpCount = [];
        public int ExpFreq, ExpTotalSeconds;
        [Column(DefaultNumber = 0)] public int ChuanGongJianGe;
        [Column] public int[] XMGaiMingXiaoHao = [];
        [Column(DefaultNumber = 0)] public int TanHeKaiGuan;
        [Column(DefaultNumber = 0)] public int TanHeHuaFei;
        [Column(DefaultNumber = 0)] public int TanHeJieShuPiao;
        [Column] public string XMKHkaiqi = "";
        [Column] public int[] XMKHzuobiao = [];
        [Column(DefaultNumber = 0)] public int XMKHbanjing;
        [Column(DefaultNumber = 0)] public int XMKHjiange;
        [Column(DefaultNumber = 0)] public int XMKHchixu;
        [Column] public int[] XMKHzuanshi = [];
        [Column(DefaultNumber = 0)] public int XMKHmax;
        [Column(DefaultNumber = 0)] public int XMKHadd;
        [Column(DefaultNumber = 0)] public int XMKHhejiucishu;
        [Column] public string XMDTkaiqi = "";
        [Column(DefaultNumber = 0)] public int XMKHGoodsID;
        [Column(DefaultNumber = 0)] public int XMDTchixu;
        [Column(DefaultNumber = 0)] public int XMDTshuliang;
        [Column(DefaultNumber = 0)] public int XmFuBenID; // map code of the alliance's dungeon
        [Column(DefaultNumber = 0)] public int XMDTjiange;
        [Column(DefaultNumber = 0)] public int XMDTnext;
        [Column(DefaultNumber = 0)] public int XMDTdaojishi;
        [Column] public int[] XmRiChangXiaoHao = []; // price for posting each daily quest
        public readonly Dictionary<string, string> XmRiMuBiaoJiangLi = []; // awards, by the names of their rules
        [Column] public int[] XmRiChangMuBiao = [];
        [Column] public int[] HhZiJin = []; // funds by level
        [Column("OutGuildCost")] public int[] OutGuildCout = [];
        [Column("HhZhangLaoRenShu")] public int ZhanglaoCount; // elders

        protected override void Complete(XElement element)
        {
            Shares("ChuanGongXiShu1", Radio1);
            Shares("ChuanGongXiShu2", Radio2);
            if (element.GetAttributeIntArray("ChuanGongPinLv", ',') is [var every, .. var rest])
                (ExpFreq, ExpTotalSeconds) = (every, rest.FirstOrDefault());
            foreach (var award in element.Attributes()
                .Where(static rule => rule.Name.StartsWith("XmRiMuBiaoJiangLi", StringComparison.Ordinal)))
                XmRiMuBiaoJiangLi[award.Name] = award.Value;

            void Shares(string rule, Dictionary<int, double> shares)
            {
                if (element.GetAttributeStr(rule) is { Length: > 0 } cell)
                    foreach (var (step, share) in cell.Split('|').Index())
                        shares[step] = CellParser.ParseDouble(share);
            }
        }
    }

    [Table("XueMengInfo", "Param", Key = "Name")]
    private sealed class Param : XmlRow
    {
        [Column] public string Name = "";
        [Column] public string Value = "";
    }
}
