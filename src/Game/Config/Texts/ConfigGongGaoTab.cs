namespace Dawnmere.Game;

/// <summary>A tab of the notice board and the period in which it is visible.</summary>
public sealed class GongGaoTabVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Titel = "";
    [Column] public string Qudao = "";
    [Column] public string FromDate = ""; // year-month-day hour:minute:second
    [Column] public string ToDate = "";
    [Column] public string HotExtended = "";
}

/// <summary>A line of the notice board.</summary>
public sealed class GonggaoVO : XmlRow
{
    [Column] public int ID;
    [Column] public int TypeID; // tab of the line
    [Column] public int Title; // 1: a title that starts a group, 0: a normal line
    [Column] public int Size;
    [Column] public int Blck;
    [Column] public string Color = "";
    [Column] public int LineInterval;
    [Column] public string Align = "";
    [Column] public string Text = "";
    [Column] public string HotExtended = "";
}

/// <summary>The downloaded notice board: its tabs and their lines.</summary>
public sealed class ConfigGongGaoTab
{
    public readonly List<GongGaoTabVO> ListGongGaoTabVOCfg = [];
    public readonly List<GonggaoVO> ListGonggaoVOCfg = [];

    public static ConfigGongGaoTab Instance { get; } = new();

    public void ParseGongGaoTabVO1XML(XElement root) => Fill(ListGongGaoTabVOCfg, root, "GongGao");

    public void ParseGonggaoVO1XML(XElement root) => Fill(ListGonggaoVOCfg, root, "content");

    /// <summary>The tabs that are visible now.</summary>
    public List<GongGaoTabVO>? GetGongGaoTabVOLst()
    {
        if (ListGongGaoTabVOCfg.Count == 0)
        {
            OBDebug.LogError("公告Tab is null");
            return null;
        }
        var now = Global.GetCorrectDateTime();
        if (now.Year == 1)
            now = DateTime.Now;
        var shown = ListGongGaoTabVOCfg.FindAll(tab => GetTicks(tab.FromDate) <= now && GetTicks(tab.ToDate) >= now);
        if (shown.Count == 0)
            OBDebug.LogError("公告Tab配置未达到显示条件,无法显示公告内容!");
        return shown;
    }

    /// <summary>Returns the lines of a tab in groups: each title with the lines below it, and single lines on their own.</summary>
    public List<List<GonggaoVO>>? GetGonggaoVOListByTabID(int tabID)
    {
        if (ListGonggaoVOCfg.Count == 0)
            return null;
        var blocks = new List<List<GonggaoVO>>();
        var block = new List<GonggaoVO>();
        var isTitled = false;
        foreach (var line in ListGonggaoVOCfg.Where(line => line.TypeID == tabID))
        {
            if (line.Title == 1)
            {
                if (isTitled)
                    Close();
                isTitled = true;
            }
            block.Add(line);
            if (line.Title == 0 && !isTitled)
                Close();
        }
        if (block.Count > 0)
            Close();
        return blocks;

        void Close()
        {
            blocks.Add(block);
            block = [];
        }
    }

    /// <summary>Parses a date such as "2026-1-31 8:30:00". Returns the earliest date for anything else.</summary>
    public DateTime GetTicks(string text)
    {
        var parts = text.Split(' ');
        if (parts.Length < 2 || parts[0].Split('-') is not { Length: >= 3 } day || parts[1].Split(':') is not { Length: >= 3 } time)
            return DateTime.MinValue;
        var numbers = Array.ConvertAll([day[0], day[1], day[2], time[0], time[1], time[2]], ConvertExt.SafeConvertToInt32);
        try
        {
            return new DateTime(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers[5]);
        }
        catch (ArgumentOutOfRangeException)
        {
            return DateTime.MinValue;
        }
    }

    private static void Fill<T>(List<T> list, XElement root, string element) where T : XmlRow, new()
    {
        list.Clear();
        list.AddRange(XmlManager.GetXElementList(root, element).Select(XmlRow.From<T>));
    }
}
