using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Dawnmere.Game;

/// <summary>Converts chat messages to markup. In a player's message only items and positions can be links. They stand between full-width
/// braces, and their targets are looked up here.</summary>
public static partial class ChatMarkup
{
    private const int MaxTextLength = 2000;
    private const int MaxSymbols = 8;
    private const int MaxCoordinate = 1_000_000;

    private const string PositionColour = "00FF00";

    /// <summary>Converts a player's message. Masks banned words, because the sender's client may not have done so.</summary>
    /// <param name="goods">Items that came with the message. A link to any other item becomes plain text.</param>
    public static string FromPlayer(string? text, List<GoodsData>? goods)
    {
        var markup = new StringBuilder();
        var plainText = new StringBuilder();
        var line = text?.Length > MaxTextLength ? text[..MaxTextLength] : text ?? "";
        var position = 0;
        var remaining = ChatFormat.MaxLength;
        var linkCount = 0;
        foreach (Match link in ChatFormat.LinkPattern().Matches(line))
        {
            plainText.Append(line, position, link.Index - position);
            position = link.Index + link.Length;
            if (linkCount++ < ChatFormat.MaxLinks && MakeLink(link, goods) is { } linkTag)
            {
                AppendText();
                markup.Append(linkTag);
            }
            else plainText.Append(ColourTagRegex().Replace(link.Groups["word"].Value, ""));
        }
        plainText.Append(line, position, line.Length - position);
        AppendText();
        return InsertSymbols(markup.ToString());

        // Checks all text up to the next visible link at once. A link without a target is invisible and could hide a banned word.
        void AppendText()
        {
            var hasLeadingSpace = markup.Length > 0 && plainText is [' ', ..];
            var cleanText = (hasLeadingSpace ? " " : "") + TextSanitizer.Clean(plainText.ToString());
            plainText.Clear();
            if (cleanText.Length > remaining) cleanText = cleanText[..Math.Max(0, remaining)];
            remaining -= cleanText.Length;
            markup.Append(TextSanitizer.EscapeCleanText(Global.ProcessFWord(cleanText)));
        }
    }

    /// <summary>Converts a message of the game: its tags are kept, and item links and colours become tags.</summary>
    public static string FromGame(string markup, List<GoodsData>? goods)
    {
        markup = ChatFormat.LinkPattern().Replace(markup, link => MakeLink(link, goods) ?? link.Groups["word"].Value);
        return ColourTagRegex().Replace(markup,
            static colour => colour.Groups["colour"].Success ? $"<font color=#{colour.Groups["colour"].Value}>" : "</font>");
    }

    private static string? MakeLink(Match link, List<GoodsData>? goods)
    {
        if (link.Groups["map"].Success)
        {
            var map = Number("map");
            var x = Number("x");
            var y = Number("y");
            if (ConfigSettings.GetSettingMapVOByCode(map) == null || x > MaxCoordinate || y > MaxCoordinate)
                return null;
            var name = Global.GetLang(ConfigSettings.GetMapNameByCode(map));
            return $"<a href='Map_{map}|{x}|{y}_End' id='Map_{map}|{x}|{y}_End'>"
                + $"<font color=#{PositionColour}>[{name} {x / 100}, {y / 100}]</font></a>";
        }
        if (ChatFormat.FindLinkedItem(link, goods) is not { } shown || ConfigGoods.GetGoodsXmlNodeByID(shown.GoodsID) is not { } row)
            return null;
        var item = MarkupReader.Escape(Global.GetGoodsNameByGoodsData(shown, false));
        return $"<a href='Goods_{shown.Id}' id='Goods_{shown.Id}'>"
            + $"<font color=#{FunctionWordManager.GetItemColour(row)}>[{item}]</font></a>";

        int Number(string name) => int.Parse(link.Groups[name].ValueSpan, CultureInfo.InvariantCulture);
    }

    /// <summary>Replaces the first few symbols by images. The others stay text.</summary>
    private static string InsertSymbols(string markup)
    {
        var symbols = ChatSymbolConfig.Singleton;
        if (symbols.ChatSymbolDict.Count == 0) symbols.PrepareChatSymbolData();
        var position = 0;
        var remaining = MaxSymbols;
        foreach (var code in symbols.GetSymbolsList(markup))
        {
            position = markup.IndexOf(code, position, StringComparison.Ordinal);
            if (symbols.GetChatSymbol(code) != null && remaining-- == 0)
                return symbols.FormatToHtml(markup[..position]) + markup[position..];
            position += code.Length;
        }
        return symbols.FormatToHtml(markup);
    }

    [GeneratedRegex(@"\{(?:(?<colour>[0-9a-fA-F]{6})|-)\}")]
    private static partial Regex ColourTagRegex();
}
