using System.Numerics;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules of a wedding parade.</summary>
[ProtoContract, Table("Marriage/HuaCheXunYou", "HuaCheXunYou", Key = "XunYouCiShu")]
public sealed class HuaCheXunYouVO : XmlRow
{
    [ProtoMember(1)] public int XunYouCiShu;
    [ProtoMember(2), TimeFormat(TimeFormat.TimeOfDay)] public string XunYouTime = ""; // "from-to" separated by commas
    [ProtoMember(3)] public string XunYouNeedMoney = "";
    [ProtoMember(4)] public string XunYouNeedItem = "";
    [ProtoMember(5)] public string XunYouLuJing = "";
    [ProtoMember(6)] public int SafeArea; // size of the ring around the float
    [ProtoMember(7)] public string AutoSugerID = "";
    [ProtoMember(8)] public string AutoSugerTime = "";
    [ProtoMember(9)] public string SugerTime = "";
    [ProtoMember(10)] public string SugerID = "";
    [ProtoMember(11)] public string SugerNeedMoney = ""; // the price of each throw
    [ProtoMember(12)] public string SugerUpLimit = "";
    [ProtoMember(13)] public int SugerCD;
    [ProtoMember(14)] public string YanHuaNeedMoney = "";
    [ProtoMember(15)] public string YanHuaNeedItem = "";
    [ProtoMember(16)] public string YanHuaUpLimit = "";
    [ProtoMember(17)] public string YanHuaTeXiao = "";
    [ProtoMember(18)] public string YanHuaReward = "";
    [ProtoMember(19)] public int YanHuaCD;
    [ProtoMember(20)] public string CoupleRewardNum = "";
    [ProtoMember(21)] public string PaoXiuQiuTime = "";
    [ProtoMember(22)] public string QiangXiuQiuTime = "";
    [ProtoMember(23)] public string XiuQiuReward = "";
    [ProtoMember(24)] public string XunYouReward = "";
    [ProtoMember(25)] public string XunYouRewardPreview = "";
    [ProtoMember(26)] public string BubbleReward = "";
    [ProtoMember(27)] public int QiPaoTime;
    [ProtoMember(28)] public string GuanLiRewardPreview = "";
    [ProtoMember(29)] public int BubbleDuringTime;
    [ProtoMember(30)] public string BubblePos = ""; // "x,y" separated by |
    [ProtoMember(31)] public string WeekDay = "";
    [ProtoMember(32)] public string HotExtended = "";

    public Point[] BubblePoses = [];

    protected internal override void Complete() => BubblePoses = Array.ConvertAll(BubblePos.Split('|'), static position =>
        position.Split(',') is [var x, var y] ? new Point(LibExt.SafeToInt32(x, 0), LibExt.SafeToInt32(y, 0)) : Point.Empty);
}

public sealed class ListHuaCheXunYouVO : ProtBufList<HuaCheXunYouVO>;

/// <summary>Times of the wedding parade, and the sweets, fireworks and bubbles that come with it. All rules are in the first row.</summary>
public sealed class ConfigHuaCheXunYou : ListTable<ConfigHuaCheXunYou, HuaCheXunYouVO>
{
    private const int Parade = 1;

    public List<HuaCheXunYouVO>? ListHuaCheXunYouVOCfg => Rows;

    public Dictionary<int, HuaCheXunYouVO> DictHuaCheXunYouVOCfg => RowsById;

    public HuaCheXunYouVO? GetHuaCheXunYouVODataById(int id) => Find(id);

    /// <summary>Whether the parade with this index in the daily schedule has started.</summary>
    public bool IsPass(int index, DateTime date) =>
        Global.GetCorrectDateTime() is var now && date <= now && Window(index) is { } window && now >= window.Start;

    public bool IsInTime(int index) =>
        Global.GetCorrectDateTime() is var now && Window(index) is { } window && window.Start <= now && now <= window.End;

    /// <summary>Returns the price of the next throw. The last price applies to all further ones.</summary>
    public string[]? GetSugarCost(int count) =>
        GetHuaCheXunYouVODataById(Parade)?.SugerNeedMoney.Split('|') is { } prices
            ? prices[Math.Clamp(count, 0, prices.Length - 1)].Split(',')
            : null;

    public Vector2 GetBubblePos(int index)
    {
        if (GetHuaCheXunYouVODataById(Parade) is not { BubblePoses: { Length: > 0 } positions })
            return Vector2.Zero;
        var position = positions[Math.Max(0, index) % positions.Length];
        return new Vector2(position.X, position.Y);
    }

    /// <summary>Returns the parade's start and end, or null if the index is unknown or the times cannot be parsed.</summary>
    private (DateTime Start, DateTime End)? Window(int index)
    {
        var window = GetHuaCheXunYouVODataById(Parade)?.XunYouTime.Split(',').ElementAtOrDefault(index)?.Split('-');
        return window is [var from, var to] && CellParser.TimeToday(from, "HuaCheXunYou") is { } start
            && CellParser.TimeToday(to, "HuaCheXunYou") is { } end ? (start, end) : null;
    }
}
