using System.Text.RegularExpressions;

namespace Dawnmere.Protocol;

/// <summary>Format of chat messages. Full-width braces contain links to items and positions. The linked items are attached to the
/// message.</summary>
public static partial class ChatFormat
{
    /// <summary>Maximum number of visible characters in a message.</summary>
    public const int MaxLength = 200;

    /// <summary>Maximum number of links in a message. Further links stay plain text.</summary>
    public const int MaxLinks = 4;

    /// <summary>Maximum number of attached items. Invalid ones count, too, so that a forged message costs little time.</summary>
    public const int MaxAttachedItems = 16;

    /// <summary>Maximum length of an attached item in Base64.</summary>
    private const int MaxEncodedItemLength = 1024;

    /// <summary>Maximum size of an attached item after decompression, in bytes.</summary>
    private const int MaxItemSize = 4 * 1024;

    private const string ItemPrefix = "goodsdata";

    /// <summary>Returns the length of a message without the codes for links and colors.</summary>
    public static int VisibleLength(string message) => MarkupPattern().Replace(message, "").Length;

    /// <summary>Returns a link to an item.</summary>
    /// <param name="name">Shown if the item is not attached.</param>
    /// <param name="details">Additional data after the item's ID.</param>
    public static string Link(GoodsData item, string name, string details = "") =>
        $"｛{item.GoodsID}_{item.Id}_-1000{details}｝{name}｛-｝";

    /// <summary>Returns a link to a position on a map, in cm.</summary>
    public static string Link(int map, int x, int y) => $"｛Map_{map}|{x}|{y}_End｝";

    /// <summary>Finds links such as "｛2001_77_-1000｝{FFFFFF}【Sword】{-}｛-｝" and "｛Map_1|3250|1450_End｝".</summary>
    [GeneratedRegex("""
        ｛(?:(?<goods>[0-9]{1,9}_[0-9]{1,18})_[^｛｝]*｝(?<word>[^｛｝]*)｛-｝
        |Map_(?<map>[0-9]{1,6})\|(?<x>[0-9]{1,9})\|(?<y>[0-9]{1,9})_End｝)
        """, RegexOptions.IgnorePatternWhitespace)]
    public static partial Regex LinkPattern();

    /// <summary>Returns the item of a link; null if it is not among these items.</summary>
    public static GoodsData? FindLinkedItem(Match link, List<GoodsData>? items) =>
        items?.Find(item => $"{item.GoodsID}_{item.Id}" == link.Groups["goods"].Value);

    /// <summary>Serializes items for a message; null if there are none.</summary>
    public static string? WriteAttachedItems(IReadOnlyCollection<GoodsData> items) =>
        items.Count == 0 ? null : string.Join('|', items.Select(static item => $"{ItemPrefix}:{EncodeItem(item)}"));

    /// <summary>Returns the items attached to a message. Invalid ones are skipped.</summary>
    public static IEnumerable<GoodsData> ReadAttachedItems(string text, int maxCount) =>
        text.Split('|').Select(static part => part.Split(':'))
            .Where(static part => part is [ItemPrefix, { Length: <= MaxEncodedItemLength }, ..])
            .Take(maxCount).Select(static part => DecodeItem(part[1])).OfType<GoodsData>();

    private static string EncodeItem(GoodsData item) => Convert.ToBase64String(DataHelper.ObjectToBytes(item));

    private static GoodsData? DecodeItem(string encoded)
    {
        var bytes = new byte[encoded.Length];
        var isValid = Convert.TryFromBase64String(encoded, bytes, out var length) && length > 0;
        return isValid ? DataHelper.BytesToObject<GoodsData>(bytes, 0, length, MaxItemSize) : null;
    }

    /// <summary>Finds the codes for links and colors.</summary>
    [GeneratedRegex("｛[^｛｝]*｝|\\{[^{}]*\\}")]
    private static partial Regex MarkupPattern();
}
