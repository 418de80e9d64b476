using System.Text.RegularExpressions;

namespace Dawnmere.Protocol;

/// <summary>How a line of chat is written: goods and places stand in it as links between full-width braces, and the goods go along as they are.</summary>
public static partial class ChatFormat
{
    /// <summary>Letters of a line as it is read, links in it, and goods that go along. Others write these lines: goods that turn out to be none count too.</summary>
    public const int MaxLength = 200, MaxLinks = 4, MaxAttachedItems = 16;

    private const int MaxEncodedItemLength = 1024, MaxItemSize = 4 * 1024;
    private const string ItemPrefix = "goodsdata";

    public static int VisibleLength(string line) => MarkupPattern().Replace(line, "").Length;

    /// <param name="word">How it is called where nobody finds it.</param>
    /// <param name="about">What else the reader may want to know.</param>
    public static string Link(GoodsData goods, string word, string about = "") => $"｛{goods.GoodsID}_{goods.Id}_-1000{about}｝{word}｛-｝";

    /// <summary>A place on a map, in centimetres.</summary>
    public static string Link(int map, int x, int y) => $"｛Map_{map}|{x}|{y}_End｝";

    /// <summary>"｛2001_77_-1000｝{FFFFFF}【Sword】{-}｛-｝" or "｛Map_1|3250|1450_End｝".</summary>
    [GeneratedRegex(@"｛(?:(?<goods>[0-9]{1,9}_[0-9]{1,18})_[^｛｝]*｝(?<word>[^｛｝]*)｛-｝|Map_(?<map>[0-9]{1,6})\|(?<x>[0-9]{1,9})\|(?<y>[0-9]{1,9})_End｝)")]
    public static partial Regex LinkPattern();

    /// <summary>Which of these goods a link means.</summary>
    public static GoodsData? FindLinkedItem(Match link, List<GoodsData>? goods) => goods?.Find(one => $"{one.GoodsID}_{one.Id}" == link.Groups["goods"].Value);

    public static string? WriteAttachedItems(IReadOnlyCollection<GoodsData> goods) =>
        goods.Count == 0 ? null : string.Join('|', goods.Select(static one => $"{ItemPrefix}:{Convert.ToBase64String(DataHelper.ObjectToBytes(one))}"));

    public static IEnumerable<GoodsData> ReadAttachedItems(string text, int most) =>
        text.Split('|').Select(static part => part.Split(':')).Where(static part => part is [ItemPrefix, { Length: <= MaxEncodedItemLength }, ..])
            .Take(most).Select(static part => DecodeItem(part[1])).OfType<GoodsData>();

    private static GoodsData? DecodeItem(string coded)
    {
        var bytes = new byte[coded.Length];
        return Convert.TryFromBase64String(coded, bytes, out var length) && length > 0 ? DataHelper.BytesToObject<GoodsData>(bytes, 0, length, MaxItemSize) : null;
    }

    [GeneratedRegex("｛[^｛｝]*｝|\\{[^{}]*\\}")]
    private static partial Regex MarkupPattern();
}
