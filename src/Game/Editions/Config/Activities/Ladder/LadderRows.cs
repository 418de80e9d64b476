using System.Globalization;

namespace Dawnmere.Game;

// Rows of the ladder and the arena, for the scripts.

/// <summary>The rules of the ladder.</summary>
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

    // Of the day on which the row was read; the year 1 for what is no time.
    public DateTime startTime, endTime;
    public List<int> chengHaoAwardIds = []; // titles

    protected override void Complete(XElement element)
    {
        (startTime, endTime) = CellParser.ParsePeriod(TimePoints, $"TianTi {ID}");
        chengHaoAwardIds = ConvertExt.String2IntList(Tt_ChengHao, ',') ?? [];
    }
}

/// <summary>A grade of the ladder.</summary>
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

/// <summary>How a family of grades looks.</summary>
public sealed class TianTiDuanWeiTypeVo : XmlRow
{
    [Column] public int TypeID;
    [Column] public string Name = "";
    [Column] public string Icon = "";
    [Column(IsReadByRow = true)] public uint gradientTop; // written as hex digits
    [Column(IsReadByRow = true)] public uint gradientBottom;

    protected override void Complete(XElement element)
    {
        (gradientTop, gradientBottom) = (Colour("gradientTop"), Colour("gradientBottom"));

        uint Colour(string column)
        {
            if (uint.TryParse(element.GetAttributeStr(column), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var colour))
                return colour;
            OBDebug.LogError($"TianTiDuanWeiType {TypeID}: {column} is no colour");
            return 0;
        }
    }
}

/// <summary>What a grade earns.</summary>
public sealed class TianTiDuanWeiAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Duanwei_id;
    [Column] public string Award = "";
}

/// <summary>What a rank on the ladder earns.</summary>
public sealed class TianTiPaiHangAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MaxRank;
    [Column] public int MinRank;
    [Column] public string Award = "";
}

/// <summary>How an occupation looks on the ladder.</summary>
public sealed class TianTiZhiYeVo : XmlRow
{
    [Column] public int Occupation;
    [Column] public int Gender;
    [Column] public string Image = "";
    [Column] public string icon = "";
}

/// <summary>What a rank in the arena earns.</summary>
public sealed class JingJiRankAwardOneVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Award = "";
}

/// <summary>The honour of a fight in the arena.</summary>
public sealed class JJJiangLiVo : XmlRow
{
    [Column] public int RongYaoNum;
    [Column] public int WinRongYao;
    [Column] public int LoseRongYao;
}

/// <summary>What a rank of the month earns.</summary>
public sealed class MeiYueRankAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public string Headline = "";
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Award = "";
}
