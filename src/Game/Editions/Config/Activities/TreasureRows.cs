namespace Dawnmere.Game;

// Rows of the treasure map and the quiz, for scripts.

/// <summary>A field on the treasure map.</summary>
public sealed class TreasureMapVo : XmlRow
{
    private const int LayersOfOneEvent = 10;

    [Column] public int ID;
    [Column] public int Floor;
    [Column] public int Num;
    [Column] public string Pic = "";
    [Column] public int Route;
    [Column("Event")] public int[] events = [];
    [Column] public string Trigger = "";
    public int Event;
    public bool isTrigger;

    /// <summary>Selects the event for a layer. Below the last one the event stays the same.</summary>
    public void SetEvent(int currentLayer) =>
        Event = events.Length == 0 ? 0 : events[Math.Clamp(currentLayer / LayersOfOneEvent, 0, events.Length - 1)];
}

/// <summary>An event that can happen on a field.</summary>
public sealed class TreasureEventVo : XmlRow
{
    [Column] public int Event;
    [Column] public string Pic = "";
    [Column] public int Type;
    [Column] public string Parameter = "";
    [Column] public string FloorTips = "";
    [Column] public string FloorIntro = "";
    [Column] public string EventTips = "";
    [Column] public string EventIntro = "";
    [Column] public int BoxPreview;
}

/// <summary>Rewards for the best treasure hunters.</summary>
public sealed class TreasureRankVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Goods = "";
}

/// <summary>A question in the guild quiz.</summary>
public sealed class XMQuestionVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public string TiGan = ""; // the question
    [Column(IsReadByRow = true)] public string[] XuanXiang = []; // possible answers
    [Column] public int DaAn; // the right answer

    protected override void Complete(XElement element) => XuanXiang = element.GetAttributeStr("XuanXiang").Split(',');
}
