/*
 * Defines the rows of the couples' battle: its schedule, ranks, rewards and skills. Most values
 * are plain columns. The schedule also has columns marked IsReadByRow, whose texts Complete splits
 * into weekdays and times, and a rank derives its span of experience from its two bounds.
 */
namespace Dawnmere.Game;

/// <summary>Schedule of the couples' battle. Times consist of a weekday and a time of day.</summary>
[Table("CoupleBattle/CoupleBattle", "CoupleBattle")]
public sealed class CoupleBattleVo : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Settings")] public int MapCode;
    [Column] public int WaitingTime;
    [Column] public int FightTime;
    [Column] public int ClearTime;
    [Column] public int CoupleScoreLimit;
    [Column] public int MatchTime;
    [Column] public int TotalNum;
    // Start and end, by weekday.
    [Column("StartTime", IsReadByRow = true), Tuple("day,~hours,?~more", IsList = true, HasUniqueFirst = true)]
    public Dictionary<int, string[]> ActiveTimesDic = [];
    [Column("AwardsTime", IsReadByRow = true)] public string[]? StartAwardTime;
    public string[]? EndAwardTime;
    [Column("FinalTime", IsReadByRow = true)] public string[]? ActivityEndTime;

    /// <summary>
    /// Fills the fields that need more than one value per attribute. An attribute of the wrong form
    /// is skipped without an error, so the dictionary may stay empty and the arrays null.
    /// </summary>
    protected override void Complete(XElement element)
    {
        // An entry has the form "day,from-to". "1,20:00-21:00|3,19:00-20:00" gives key 1 with
        // "20:00" and "21:00", and key 3 with "19:00" and "20:00". TryAdd keeps the first entry of
        // a repeated day, where Add would throw.
        foreach (var entry in element.GetAttributeStr("StartTime").Split('|'))
            if (entry.Split(',') is [var day, var window, ..])
                ActiveTimesDic.TryAdd(ConvertExt.SafeConvertToInt32(day), window.Split('-'));
        // Exactly one hyphen is required. "1,10:00-2,22:00" gives the start "1", "10:00" and the
        // end "2", "22:00".
        if (element.GetAttributeStr("AwardsTime").Split('-') is [var from, var to])
            (StartAwardTime, EndAwardTime) = (from.Split(','), to.Split(','));
        // Only the part before the hyphen is kept, but the hyphen must be there: "7,22:00-7,23:00"
        // gives "7", "22:00", while "7,22:00" alone leaves null.
        if (element.GetAttributeStr("FinalTime").Split('-') is [var end, _])
            ActivityEndTime = end.Split(',');
    }
}

/// <summary>A rank in the couples' battle.</summary>
[Table("CoupleBattle/CoupleRank", "CoupleRank")]
public sealed class CoupleRankVo : XmlRow
{
    [Column] public int ID;
    [Column] public string RankName = "";
    /// <summary>
    /// Belongs to the rank itself, as does MaxRankExp, which is why RankExp adds 1 unless the rank
    /// starts at 0. Both 0 to 100 and 101 to 200 give 100.
    /// </summary>
    [Column] public int MinRankExp;
    [Column] public int MaxRankExp;
    [Column] public int WinExp;
    [Column] public int LoseExp;
    [Column] public int WinScore;
    [Column] public int LoseScore;
    [Column] public int DrawExp;
    [Column] public int DrawScore;
    [Column] public int WeekClear;

    /// <summary>The experience between the start and the end of this rank.</summary>
    public int RankExp => MaxRankExp - MinRankExp + (MinRankExp != 0 ? 1 : 0);
}

/// <summary>Rewards for the best couples.</summary>
[Table("CoupleBattle/CoupleRankAwards", "CoupleRankAwards")]
public sealed class CoupleRankAwardsVo : XmlRow
{
    [Column] public int ID;
    [Column] public int StartRank;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string Award = "";
}

/// <summary>A skill for the couples' battle.</summary>
[Table("CoupleBattle/CoupleSkill", "CoupleSkill")]
public sealed class CoupleSkillVo : XmlRow
{
    [Column] public int ID;
    [Column] public string SkillName = "";
    [Column] public string SkilDescription = "";
    [Column] public int SkillType;
    [Column] public int CD;
    [Column] public string PreviousID = "";
    [Column] public int NextID;
    [Column] public string Formula = "";
    [Column] public int Cost;
    [Column] public string OwnDescription = "";
    [Column] public string OppDescription = "";
    [Column] public int Icon;
    [Column] public int SkillTime;
    [Column] public int GroupID;
}
