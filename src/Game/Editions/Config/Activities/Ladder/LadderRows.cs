using System.Globalization;

namespace Dawnmere.Game;

// Rows of the ranked ladder and the arena, for scripts.

/// <summary>Rules of the ranked ladder.</summary>
public sealed class TianTiVo : XmlRow
{
    [Column] public int ID;
    [Column] public string TimePoints = ""; // "from-to"
    [Column] public string NoticeOne = "";
    [Column] public string DayAwardTime = "";
    [Column] public string Quests = "";
    [Column] public string Sm_One = "";
    [Column] public string Sm_Two = "";
    [Column] public string Tt_ChengHao = "";
    [Column] public int FightingSecs;
    [Column] public int WaitingEnterSecs;

    // Times on the day when the row was loaded; the year 1 if they cannot be parsed.
    public DateTime startTime, endTime;
    public List<int> chengHaoAwardIds = []; // items that are titles

    protected override void Complete(XElement element)
    {
        (startTime, endTime) = CellParser.ParsePeriod(TimePoints, $"TianTi {ID}");
        chengHaoAwardIds = ConvertExt.String2IntList(Tt_ChengHao, ',') ?? [];
    }
}

/// <summary>A division of the ranked ladder.</summary>
public sealed class TianTiDuanWeiVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public int Level;
    [Column] public int NeedDuanWeiJiFen;
    [Column] public int WinJiFen;
    [Column] public int LoseJiFen;
    [Column] public int RongYaoNum;
    [Column] public int WinRongYao;
    [Column] public int LoseRongYao;
    [Column] public int ExpAward;
}

/// <summary>Appearance of a group of divisions.</summary>
public sealed class TianTiDuanWeiTypeVo : XmlRow
{
    [Column] public int TypeID;
    [Column] public string Name = "";
    [Column] public string Icon = "";
    [Column(IsReadByRow = true)] public uint gradientTop; // hexadecimal in the table
    [Column(IsReadByRow = true)] public uint gradientBottom;

    protected override void Complete(XElement element)
    {
        (gradientTop, gradientBottom) = (Colour("gradientTop"), Colour("gradientBottom"));

        uint Colour(string column)
        {
            if (uint.TryParse(element.GetAttributeStr(column), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var colour))
                return colour;
            OBDebug.LogError($"TianTiDuanWeiType {TypeID}: {column} is not a colour");
            return 0;
        }
    }
}

/// <summary>Reward for a division.</summary>
public sealed class TianTiDuanWeiAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Duanwei_id;
    [Column] public string Award = "";
}

/// <summary>Reward for a rank on the ladder.</summary>
public sealed class TianTiPaiHangAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MaxRank;
    [Column] public int MinRank;
    [Column] public string Award = "";
}

/// <summary>Appearance of an occupation on the ladder.</summary>
public sealed class TianTiZhiYeVo : XmlRow
{
    [Column] public int Occupation;
    [Column] public int Gender;
    [Column] public string Image = "";
    [Column] public string icon = "";
}

/// <summary>Reward for a rank in the arena.</summary>
public sealed class JingJiRankAwardOneVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Award = "";
}

/// <summary>Honour points for an arena fight.</summary>
public sealed class JJJiangLiVo : XmlRow
{
    [Column] public int RongYaoNum;
    [Column] public int WinRongYao;
    [Column] public int LoseRongYao;
}

/// <summary>Reward for a monthly rank.</summary>
public sealed class MeiYueRankAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public string Headline = "";
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Award = "";
}
