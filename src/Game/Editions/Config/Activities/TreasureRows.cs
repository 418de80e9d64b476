namespace Dawnmere.Game;

// Rows of the treasure map and the quiz, for the scripts.

/// <summary>A field of the treasure map.</summary>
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

    /// <summary>Chooses what happens on a layer; below the last event it stays the same.</summary>
    public void SetEvent(int currentLayer) =>
        Event = events.Length == 0 ? 0 : events[Math.Clamp(currentLayer / LayersOfOneEvent, 0, events.Length - 1)];
}

/// <summary>What may happen on a field.</summary>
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

/// <summary>What the best treasure hunters receive.</summary>
public sealed class TreasureRankVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Goods = "";
}

/// <summary>A question of the guild's quiz.</summary>
public sealed class XMQuestionVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public string TiGan = ""; // the question
    [Column(IsReadByRow = true)] public string[] XuanXiang = []; // what may be answered
    [Column] public int DaAn; // the right answer

    protected override void Complete(XElement element) => XuanXiang = element.GetAttributeStr("XuanXiang").Split(',');
}
