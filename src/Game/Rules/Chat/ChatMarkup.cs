using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Dawnmere.Game;

/// <summary>Turns lines of chat into text with tags. In what players write, only goods and places can be links: they travel between
/// full-width braces, and what they lead to is looked up here.</summary>
public static partial class ChatMarkup
{
    private const int LongestText = 2000, MostPictures = 8, LargestMap = 1_000_000;

    private const string PlaceColour = "00FF00";

    /// <summary>What somebody has said, without the words that nobody may use: not everybody's client masks them.</summary>
    /// <param name="goods">What came with the line; a link to anything else stays a word.</param>
    public static string FromPlayer(string? text, List<GoodsData>? goods)
    {
        var markup = new StringBuilder();
        var words = new StringBuilder();
        var line = text?.Length > LongestText ? text[..LongestText] : text ?? "";
        var at = 0;
        var left = ChatFormat.MaxLength;
        var links = 0;
        foreach (Match link in ChatFormat.LinkPattern().Matches(line))
        {
            words.Append(line, at, link.Index - at);
            at = link.Index + link.Length;
            if (links++ < ChatFormat.MaxLinks && MakeLink(link, goods) is { } made)
            {
                Say();
                markup.Append(made);
            }
            else words.Append(Colours().Replace(link.Groups["word"].Value, ""));
        }
        words.Append(line, at, line.Length - at);
        Say();
        return WithPictures(markup.ToString());

        // All up to the next link at once: one that leads nowhere is not seen, and would hide what its sides make together.
        void Say()
        {
            var isApart = markup.Length > 0 && words is [' ', ..];
            var said = (isApart ? " " : "") + TextSanitizer.Clean(words.ToString());
            words.Clear();
            if (said.Length > left) said = said[..Math.Max(0, left)];
            left -= said.Length;
            markup.Append(TextSanitizer.PieceForMarkup(Global.ProcessFWord(said)));
        }
    }

    /// <summary>A line that the game has put together: its tags count, and goods and colours become tags too.</summary>
    public static string FromGame(string markup, List<GoodsData>? goods)
    {
        markup = ChatFormat.LinkPattern().Replace(markup, link => MakeLink(link, goods) ?? link.Groups["word"].Value);
        return Colours().Replace(markup, static colour => colour.Groups["colour"].Success ? $"<font color=#{colour.Groups["colour"].Value}>" : "</font>");
    }

    private static string? MakeLink(Match link, List<GoodsData>? goods)
    {
        if (link.Groups["map"].Success)
        {
            var map = Number("map");
            var x = Number("x");
            var y = Number("y");
            return ConfigSettings.GetSettingMapVOByCode(map) != null && x <= LargestMap && y <= LargestMap
                ? $"<a href='Map_{map}|{x}|{y}_End' id='Map_{map}|{x}|{y}_End'>"
                    + $"<font color=#{PlaceColour}>[{Global.GetLang(ConfigSettings.GetMapNameByCode(map))} {x / 100}, {y / 100}]</font></a>" : null;
        }
        return ChatFormat.FindLinkedItem(link, goods) is { } shown && ConfigGoods.GetGoodsXmlNodeByID(shown.GoodsID) is { } row
            ? $"<a href='Goods_{shown.Id}' id='Goods_{shown.Id}'>"
                + $"<font color=#{FunctionWordManager.ColourOf(row)}>[{MarkupReader.Escape(Global.GetGoodsNameByGoodsData(shown, false))}]</font></a>"
            : null;

        int Number(string name) => int.Parse(link.Groups[name].ValueSpan, CultureInfo.InvariantCulture);
    }

    /// <summary>A few faces please; those after them are only their names.</summary>
    private static string WithPictures(string markup)
    {
        var symbols = ChatSymbolConfig.Singleton;
        if (symbols.ChatSymbolDict.Count == 0) symbols.PrepareChatSymbolData();
        var at = 0;
        var left = MostPictures;
        foreach (var code in symbols.GetSymbolsList(markup))
        {
            at = markup.IndexOf(code, at, StringComparison.Ordinal);
            if (symbols.GetChatSymbol(code) != null && left-- == 0)
                return symbols.FormatToHtml(markup[..at]) + markup[at..];
            at += code.Length;
        }
        return symbols.FormatToHtml(markup);
    }

    [GeneratedRegex(@"\{(?:(?<colour>[0-9a-fA-F]{6})|-)\}")]
    private static partial Regex Colours();
}
