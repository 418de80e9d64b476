namespace Dawnmere.Game;

/// <summary>One quest.</summary>
public sealed class TaskVO
{
    /// <summary>How the table is stored.</summary>
    public static readonly MaskedForm<TaskVO> Form = new(7, nameof(ID), nameof(Title), nameof(CompleteTalk));

    public int ID;
    [Bit(0)] public int TaskClass; // one of TaskClasses
    public string Title = "";
    [Bit(1)] public string GuideText = "";
    [Bit(2)] public string Description = "";
    [Bit(3)] public string Description2 = "";
    [Bit(4)] public int PrevTask = -1; // the one before in its chain
    [Bit(5)] public int NextTask = -1; // the one after it; below 1 for none
    [Bit(6)] public int MinZhuanSheng; // lower end of the level band, in rebirths
    [Bit(7)] public int MinLevel;
    [Bit(8)] public int MaxZhuanSheng = -1; // upper end
    [Bit(9)] public int MaxLevel = 255;
    [Bit(10)] public int MaxRedoing = 1;
    [Bit(11)] public int Taketime = -1;
    [Bit(12)] public int LimitZhuanSheng;
    [Bit(13)] public int LimitLevel;
    [Bit(14)] public string AcceptTalk = "";
    [Bit(15)] public string DoingTalk = "";
    public string CompleteTalk = "";
    [Bit(16)] public int SourceNPC;
    [Bit(17)] public int DestNPC;
    [Bit(18)] public int TargetType1;
    [Bit(19)] public int TargetNPC1; // monster, villager or dungeon, by kind
    [Bit(20)] public string PropsName1 = "";
    [Bit(21)] public int TargetNum1 = 1;
    [Bit(22)] public int TargetMapCode1 = -1;
    [Bit(23)] public string TargetPos1 = ""; // "x,y"
    [Bit(24)] public int TargetType2;
    [Bit(25)] public int TargetNPC2 = -1;
    [Bit(26)] public string PropsName2 = "";
    [Bit(27)] public int TargetNum2 = 1;
    [Bit(28)] public int TargetMapCode2 = -1;
    [Bit(29)] public string TargetPos2 = "";
    [Bit(30)] public string Taskaward = "";
    [Bit(31)] public string OtherTaskaward = "";
    [Bit(32)] public string RandomTaskaward = "";
    [Bit(33)] public string BindMoneyaward = "";
    [Bit(34)] public int Moneyaward;
    [Bit(35)] public int BindYuanBao;
    [Bit(36)] public int Experienceaward;
    [Bit(48)] public int GongXun = -1;
    [Bit(37)] public string PubStartTime = "";
    [Bit(38)] public string PubEndTime = "";
    [Bit(39)] public int Teleports;
    [Bit(40)] public int YuanBaoComplete;
    public int TaskZhangJieID;
    public int TaskIndexOfZhangJie;
    [Bit(41)] public int IsComplete = -1;
    [Bit(42)] public string TaskGuild = "";
    [Bit(43)] public string ZiDongTask = "";
    [Bit(44)] public int ChenJiuID; // achievement tied to it
    [Bit(45)] public int LinkID;
    [Bit(46)] public string TaskTiJiao = "";
    [Bit(47)] public string LevelYuGao = "";
    [Bit(49)] public int TiJiaoType;
    [Bit(50)] public int MuBiaoXunLuType;
    [Bit(51)] public int BaoDianID = -1;
    [Bit(52)] public string GuaJiMonsters = ""; // monsters to fight on the way, joined by commas
    [Bit(54)] public string HotExtended = "";
    [Bit(53)] public int CloseUI = -1;

    private List<int>? _monsters;

    /// <summary>The monsters to fight on the way, or null.</summary>
    public List<int>? GuaJiMonstersValue =>
        _monsters ??= GuaJiMonsters.Length == 0 ? null : [.. GuaJiMonsters.Split(',').Select(static id => LibExt.SafeToInt32(id, 0))];

    /// <summary>Level and rebirths (10,000 each) from which and up to which it is offered.</summary>
    public (int Lowest, int Highest) LevelBand =>
        (MinLevel + MinZhuanSheng * Global.changelifemultiplier, MaxLevel + MaxZhuanSheng * Global.changelifemultiplier);

    public void Deserialize(byte[] bytes, ref int pos) => Form.Read(this, bytes, ref pos);

    /// <summary>One of the monsters to fight by chance, or -1.</summary>
    public int FindGuaJiMonster() => GuaJiMonstersValue is { Count: > 0 } monsters ? monsters[Random.Shared.Next(monsters.Count)] : -1;
}
