namespace Dawnmere.Game;

/// <summary>One quest.</summary>
[Table("SystemTasks", "Task", Bundle = Consts.ISOLATE_RES_NAME_VO)]
public sealed class TaskVO : DeltaRow
{
    /// <summary>Decoder for the packaged table.</summary>
    public static readonly BitMaskReader<TaskVO> Reader = new(7, nameof(ID), nameof(Title), nameof(CompleteTalk));

    [Column(0)] public int ID;
    [Column(1), Bit(0)] public int TaskClass; // one of TaskClasses
    [Column(2)] public string Title = "";
    [Column(3), Bit(1)] public string GuideText = "";
    [Column(4), Bit(2)] public string Description = "";
    [Column(5), Bit(3)] public string Description2 = "";
    [Column(6), Bit(4), ForeignKey("SystemTasks")] public int PrevTask = -1; // previous quest in the chain
    [Column(7), Bit(5), ForeignKey("SystemTasks")] public int NextTask = -1; // next quest in the chain; below 1 if none
    [Column(8), Bit(6)] public int MinZhuanSheng; // minimum number of rebirths
    [Column(9), Bit(7), ForeignKey("LevelUp")] public int MinLevel;
    [Column(10), Bit(8)] public int MaxZhuanSheng = -1; // maximum number of rebirths
    [Column(11), Bit(9)] public int MaxLevel = 255;
    [Column(12), Bit(10)] public int MaxRedoing = 1;
    [Column(13), Bit(11)] public int Taketime = -1;
    [Column(14), Bit(12)] public int LimitZhuanSheng;
    [Column(15), Bit(13)] public int LimitLevel;
    [Column(16), Bit(14)] public string AcceptTalk = "";
    [Column(17), Bit(15)] public string DoingTalk = "";
    [Column(18)] public string CompleteTalk = "";
    [Column(19), Bit(16), ForeignKey("npcs")] public int SourceNPC;
    [Column(20), Bit(17), ForeignKey("npcs")] public int DestNPC;
    [Column(21), Bit(18)] public int TargetType1;
    [Column(23), Bit(19), ForeignKey("npcs Monsters FuBen Decorations")] public int TargetNPC1; // meaning depends on TargetType1
    [Column(24), Bit(20)] public string PropsName1 = "";
    [Column(25), Bit(21), Range(1)] public int TargetNum1 = 1;
    [Column(26), Bit(22), ForeignKey("Settings")] public int TargetMapCode1 = -1;
    [Column(28), Bit(23), Tuple("x,y")] public string TargetPos1 = ""; // "x,y"
    [Column(29), Bit(24)] public int TargetType2;
    [Column(30), Bit(25), ForeignKey("npcs Monsters FuBen Decorations")] public int TargetNPC2 = -1;
    [Column(31), Bit(26)] public string PropsName2 = "";
    [Column(36), Bit(27), Range(1)] public int TargetNum2 = 1;
    [Column(37), Bit(28), ForeignKey("Settings")] public int TargetMapCode2 = -1;
    [Column(38), Bit(29), Tuple("x,y")] public string TargetPos2 = "";
    [Column(55), Bit(30), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Gift, IsList = true)]
    public string Taskaward = "";
    [Column(56), Bit(31), ForeignKey("Goods", IsFirstOfEntry = true)] public string OtherTaskaward = "";
    [Column(57), Bit(32)] public string RandomTaskaward = "";
    [Column(58), Bit(33)] public string BindMoneyaward = "";
    [Column(59), Bit(34), Range(0)] public int Moneyaward;
    [Column(60), Bit(35)] public int BindYuanBao;
    [Column(61), Bit(36), Range(0)] public int Experienceaward;
    [Column(62), Bit(48)] public int GongXun = -1;
    [Column(41), Bit(37)] public string PubStartTime = "";
    [Column(42), Bit(38)] public string PubEndTime = "";
    [Column(44), Bit(39)] public int Teleports;
    [Column(45), Bit(40)] public int YuanBaoComplete;
    public int TaskZhangJieID;
    public int TaskIndexOfZhangJie;
    [Column(48), Bit(41)] public int IsComplete = -1;
    [Column(49), Bit(42)] public string TaskGuild = "";
    [Column(50), Bit(43)] public string ZiDongTask = "";
    [Column(51), Bit(44), ForeignKey("ChengJiu")] public int ChenJiuID; // achievement that the quest requires
    [Column(52), Bit(45)] public int LinkID;
    [Column(53), Bit(46)] public string TaskTiJiao = "";
    [Column(54), Bit(47)] public string LevelYuGao = "";
    [Column(63), Bit(49)] public int TiJiaoType;
    [Column(64), Bit(50)] public int MuBiaoXunLuType;
    [Column(46), Bit(51)] public int BaoDianID = -1;
    [Column(47), Bit(52), ForeignKey("Monsters")] public string GuaJiMonsters = ""; // monsters to fight for the quest, separated by commas
    [Column(66), Bit(54)] public string HotExtended = "";
    [Column(65), Bit(53)] public int CloseUI = -1;

    private List<int>? _monsters;

    /// <summary>The monsters to fight for the quest, or null.</summary>
    public List<int>? GuaJiMonstersValue =>
        _monsters ??= GuaJiMonsters.Length == 0 ? null : [.. GuaJiMonsters.Split(',').Select(static id => LibExt.SafeToInt32(id, 0))];

    /// <summary>Minimum and maximum level at which the quest is offered. Each rebirth counts as 10,000 levels. Without a maximum rebirth
    /// there is no upper limit.</summary>
    public (int Lowest, int Highest) LevelRange =>
        (MinLevel + MinZhuanSheng * Global.changelifemultiplier, MaxZhuanSheng < 0
            ? int.MaxValue
            : MaxLevel + MaxZhuanSheng * Global.changelifemultiplier);

    public void Deserialize(byte[] bytes, ref int pos) => Reader.Read(this, bytes, ref pos);

    /// <summary>Returns a random monster of <see cref="GuaJiMonstersValue"/>, or -1.</summary>
    public int FindGuaJiMonster() => GuaJiMonstersValue is { Count: > 0 } monsters ? monsters[Random.Shared.Next(monsters.Count)] : -1;
}
