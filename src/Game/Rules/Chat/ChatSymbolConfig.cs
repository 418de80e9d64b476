using System.Globalization;
using System.Text;

namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>An emoji or another image that players write as a name in full-width brackets.</summary>
public sealed class ChatSymbol
{
    public uint Id;
    public string ShowName = ""; // including the brackets
    public string ImageName = ""; // for an animation, the beginning of its frames' names
    public bool IsAnimation;
    public int AnimationFPS;

    public string GetHtmlStr() => IsAnimation ? $"<img src='{ImageName}' fps={AnimationFPS} id='anim'>" : $"<img src='{ImageName}'>";
}

/// <summary>Finds the symbols in chat messages and replaces them by images.</summary>
public sealed partial class ChatSymbolConfig
{
    public const char StartChar = '［', EndChar = '］';

    private static ChatSymbolConfig? _singleton;

    public readonly Dictionary<uint, ChatSymbol> ChatSymbolDict = [];

    public static ChatSymbolConfig Singleton => _singleton ??= new();

    public void PrepareChatSymbolData() => ParseChatSymbolList(Global.GetGameResTxt("ChatSymbol") ?? "");

    /// <summary>Reads one symbol per line: "id,name,image,is animated,frames per second". The first line is a header. An invalid line ends
    /// the list.</summary>
    public void ParseChatSymbolList(string content)
    {
        ChatSymbolDict.Clear();
        try
        {
            foreach (var line in content.Split(['\n', '\r'], StringSplitOptions.RemoveEmptyEntries).Skip(1))
            {
                var fields = line.Split(',');
                var symbol =
                    new ChatSymbol
                    {
                        Id = uint.Parse(fields[0], CultureInfo.InvariantCulture),
                        ShowName = fields[1],
                        ImageName = fields[2],
                        IsAnimation = Number(fields[3]) > 0,
                    };
                if (symbol.IsAnimation) symbol.AnimationFPS = Number(fields[4]);
                ChatSymbolDict.Add(symbol.Id, symbol);
            }
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }

        static int Number(string field) => int.Parse(field, CultureInfo.InvariantCulture);
    }

    public ChatSymbol? GetChatSymbol(string showName)
    {
        foreach (var symbol in ChatSymbolDict.Values)
            if (symbol.ShowName == showName)
                return symbol;
        return null;
    }

    /// <summary>Returns everything in brackets, in its order and with the brackets.</summary>
    public List<string> GetSymbolsList(string content)
    {
        var found = new List<string>();
        for (var start = content.IndexOf(StartChar); start >= 0;)
        {
            var end = content.IndexOf(EndChar, start);
            if (end < 0)
                break;
            found.Add(content[start..(end + 1)]);
            start = content.IndexOf(StartChar, end);
        }
        return found;
    }

    /// <summary>Replaces symbols by image tags. A player's text must be escaped before.</summary>
    public string FormatToHtml(string content) => Replace(content, static symbol => symbol.GetHtmlStr());

    private string Replace(string content, Func<ChatSymbol, string> with)
    {
        if (content.IndexOf(StartChar) < 0)
            return content;
        var text = new StringBuilder(content);
        foreach (var code in GetSymbolsList(content).Distinct())
            if (GetChatSymbol(code) is { } symbol) text.Replace(code, with(symbol));
        return text.ToString();
    }
}
