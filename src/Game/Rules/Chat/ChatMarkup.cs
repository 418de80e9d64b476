using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Dawnmere.Game;

/// <summary>Turns lines of chat into text with tags. In what players write, only goods and places can be links: they travel between
/// full-width braces, and what they lead to is looked up here.</summary>
public static partial class ChatMarkup
{
    private const int LongestText = 2000, LongestLine = 200, MostPictures = 8, MostLinks = 4, LargestMap = 1_000_000;

    /// <summary>What somebody else has said.</summary>
    /// <param name="goods">What came with the line; a link to anything else stays a word.</param>
    public static string FromPlayer(string? text, List<GoodsData>? goods)
    {
        var (markup, line, at, left, links) = (new StringBuilder(), PlainText.Clean(text?.Length > LongestText ? text[..LongestText] : text), 0, LongestLine, 0);
        foreach (Match link in Links().Matches(line))
        {
            Say(line[at..link.Index]);
            at = link.Index + link.Length;
            if (links++ < MostLinks && MakeLink(link, goods) is { } made) markup.Append(made);
            else Say(Colours().Replace(link.Groups["word"].Value, ""));
        }
        Say(line[at..]);
        return WithPictures(markup.ToString());

        void Say(string words)
        {
            if (words.Length > left) words = words[..Math.Max(0, left)];
            left -= words.Length;
            markup.Append(PlainText.ForMarkup(words));
        }
    }

    /// <summary>A line that the game has put together: its tags count, and goods and colours become tags too.</summary>
    public static string FromGame(string markup, List<GoodsData>? goods)
    {
        markup = Links().Replace(markup, link => MakeLink(link, goods) ?? link.Groups["word"].Value);
        return Colours().Replace(markup, static colour => colour.Groups["colour"].Success ? $"<font color=#{colour.Groups["colour"].Value}>" : "</font>");
    }

    /// <summary>How a place is written into a line, in centimetres.</summary>
    public static string PlaceLink(int mapCode, int x, int y) => $"｛Map_{mapCode}|{x}|{y}_End｝";

    private static string? MakeLink(Match link, List<GoodsData>? goods)
    {
        if (link.Groups["map"].Success)
        {
            var (map, x, y) = ((int)Number("map"), Number("x"), Number("y"));
            return ConfigSettings.GetSettingMapVOByCode(map) != null && x <= LargestMap && y <= LargestMap ? FunctionWordManager.GetMapPointString(map, (int)x, (int)y) : null;
        }
        var (kind, id) = (Number("kind"), Number("id"));
        return goods?.Find(item => item.Id == id && item.GoodsID == kind) is { } shown && ConfigGoods.GetGoodsXmlNodeByID(shown.GoodsID) is { } row
            ? $"<a href='Goods_{id}' id='Goods_{id}'><font color=#{FunctionWordManager.ColourOf(row)}>[{MarkupReader.Escape(Global.GetGoodsNameByGoodsData(shown, false))}]</font></a>"
            : null;

        long Number(string name) => long.TryParse(link.Groups[name].ValueSpan, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : long.MaxValue;
    }

    /// <summary>A few faces please; a line full of them is only their names.</summary>
    private static string WithPictures(string markup)
    {
        var symbols = ChatSymbolConfig.Singleton;
        if (symbols.ChatSymbolDict.Count == 0) symbols.PrepareChatSymbolData();
        return symbols.GetSymbolsList(markup).Count > MostPictures ? symbols.FormatString(markup) : symbols.FormatToHtml(markup);
    }

    /// <summary>"｛2001_77_-1000｝{FFFFFF}【Sword】{-}｛-｝" or "｛Map_1|3250|1450_End｝".</summary>
    [GeneratedRegex(@"｛(?:(?<kind>\d{1,9})_(?<id>\d{1,18})_[^｛｝]*｝(?<word>[^｛｝]*)｛-｝|Map_(?<map>\d{1,6})\|(?<x>\d{1,9})\|(?<y>\d{1,9})_End｝)")]
    private static partial Regex Links();

    [GeneratedRegex(@"\{(?:(?<colour>[0-9a-fA-F]{6})|-)\}")]
    private static partial Regex Colours();
}
