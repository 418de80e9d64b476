using System.Text.RegularExpressions;

namespace Dawnmere.Protocol;

/// <summary>How a line of chat is written: goods and places stand in it as links between full-width braces, and the goods go along as they are.</summary>
public static partial class ChatFormat
{
    /// <summary>Letters of a line as it is read, links in it, and goods that go along. Others write these lines: goods that turn out to be none count too.</summary>
    public const int LongestLine = 200, MostLinks = 4, MostGoods = 16;

    private const int LongestGoods = 1024, LargestGoods = 4 * 1024;
    private const string Goods = "goodsdata";

    public static int LengthOf(string line) => InBraces().Replace(line, "").Length;

    /// <param name="word">How it is called where nobody finds it.</param>
    /// <param name="about">What else the reader may want to know.</param>
    public static string Link(GoodsData goods, string word, string about = "") => $"｛{goods.GoodsID}_{goods.Id}_-1000{about}｝{word}｛-｝";

    /// <summary>A place on a map, in centimetres.</summary>
    public static string Link(int map, int x, int y) => $"｛Map_{map}|{x}|{y}_End｝";

    /// <summary>"｛2001_77_-1000｝{FFFFFF}【Sword】{-}｛-｝" or "｛Map_1|3250|1450_End｝".</summary>
    [GeneratedRegex(@"｛(?:(?<goods>[0-9]{1,9}_[0-9]{1,18})_[^｛｝]*｝(?<word>[^｛｝]*)｛-｝|Map_(?<map>[0-9]{1,6})\|(?<x>[0-9]{1,9})\|(?<y>[0-9]{1,9})_End｝)")]
    public static partial Regex Links();

    /// <summary>Which of these goods a link means.</summary>
    public static GoodsData? Find(Match link, List<GoodsData>? goods) => goods?.Find(one => $"{one.GoodsID}_{one.Id}" == link.Groups["goods"].Value);

    public static string? Attach(IReadOnlyCollection<GoodsData> goods) =>
        goods.Count == 0 ? null : string.Join('|', goods.Select(static one => $"{Goods}:{Convert.ToBase64String(DataHelper.ObjectToBytes(one))}"));

    public static IEnumerable<GoodsData> Attached(string text, int most) =>
        text.Split('|').Select(static part => part.Split(':')).Where(static part => part is [Goods, { Length: <= LongestGoods }, ..])
            .Take(most).Select(static part => Decode(part[1])).OfType<GoodsData>();

    private static GoodsData? Decode(string coded)
    {
        var bytes = new byte[coded.Length];
        return Convert.TryFromBase64String(coded, bytes, out var length) && length > 0 ? DataHelper.BytesToObject<GoodsData>(bytes, 0, length, LargestGoods) : null;
    }

    [GeneratedRegex("｛[^｛｝]*｝|\\{[^{}]*\\}")]
    private static partial Regex InBraces();
}
