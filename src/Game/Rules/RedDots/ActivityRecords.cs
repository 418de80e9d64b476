namespace Dawnmere.Game;

// Data for scripts about activities and their red dots.

/// <summary>A period of time.</summary>
public class ActivityTime
{
    public DateTime DateTimeLeft, DateTimeRight;
}

/// <summary>When an activity is open, and its requirements.</summary>
public class ActivityTipConfigItem
{
    public int ID;
    public string Name = "";
    public int MinUnionLevel, MinMainTask;
    public int[]? WeekDays;
    public int RelativeDate, TimeType;
    public List<ActivityTime>? TimeList;
}

/// <summary>The icon of an activity.</summary>
public class ActivityIconData
{
    public int id;
    public string name = "";
    public ActivityTime? activityTime;
}

/// <summary>Counts the leader's equipment by quality, forge level and gem level.</summary>
public class AllThingsCalcItem
{
    public int TotalPurpleQualityNum, TotalGoldQualityNum;
    public int TotalForge5LevelNum, TotalForge7LevelNum, TotalForge9LevelNum, TotalForge11LevelNum, TotalForge13LevelNum,
        TotalForge15LevelNum;
    public int TotalJewel4LevelNum, TotalJewel5LevelNum, TotalJewel6LevelNum, TotalJewel7LevelNum, TotalJewel8LevelNum;
}
