using System.Numerics;

namespace Dawnmere.Game;

/// <summary>An NPC, or an object that behaves like one.</summary>
[Table("npcs", "NPC"), Table("npcsIosVerify", "NPC")]
public sealed class NPCInfoVO : DeltaRow
{
    [Column(0)] public int ID;
    [Column] public int Code; // body type
    [Column(2)] public string PicCode = "";
    [Column(3)] public string ResName = ""; // model
    [Column(4)] public string YouShou = ""; // right-hand weapon
    [Column(5)] public string ZuoShou = ""; // left-hand weapon
    [Column(6)] public string Wing = "";
    [Column(7)] public string FlyPet = "";
    [Column(8)] public float Scale; // negative: 1
    [Column(9)] public int ShaderID;
    [Column(10)] public string GuaJieDian = "";
    [Column(11)] public string GuaJieTeXiao = "";
    [Column(12)] public string Function = ""; // text above the name
    [Column(13)] public string SName = ""; // name
    [Column(14), ForeignKey("Settings")] public int MapCode;
    [Column(15)] public string Talk = ""; // "text|quest,text": the normal text, and the one after that main quest is completed
    [Column] public int Sex;
    [Column(19)] public string SaleID = "";
    [Column(20)] public string LuaScriptFile = "";
    [Column(22)] public int Display;
    [Column(23), ForeignKey("Sound")] public string PlaySound = "";
    [Column(24)] public float Interval;
    [Column(25), ForeignKey("Sound")] public string TakeSound = ""; // sound when the player starts a talk
    [Column(31)] public string TaskShow = ""; // quests during which the NPC is visible, separated by |; -1 for always
    [Column(32)] public string FunID = ""; // windows that the NPC opens
    [Column(33), ForeignKey("Settings")] public int GoToMap; // map that the NPC transports players to
    [Column(35)] public string CaiJiTu = "";
    [Column(36)] public string CaiJiName = "";
    [Column(37)] public int CaiJiDongZuo;
    [Column(45)] public string HotExtended = "";
    [Column(28)] public int IsSafe = -1;
    [Column(29)] public string GatherCondition = ""; // "quest,mode,..,model"
    [Column(38)] public int BlackList;
    [Column(39)] public float Height; // height of the name above the ground
    [Column(40)] public int DuiHuanTabID;
    [Column(41)] public string DuiHuanZiYuan = "";
    [Column(42), ForeignKey("Goods")] public int ChengHao; // item whose icon is shown as the NPC's title
    [Column(43)] public int ChengHaoEffect;
    [Column(44)] public int HideOpenID;
    [Column(30)] public int MapShow;
    [Column(34)] public int NameShow; // 1: has a name above its head

    /// <summary>Centre and size of the click box: "x,y,z;x,y,z". The packaged table appends ";1".</summary>
    [Column(26)] private string Collide = "";

    [Column(27)] private string Obstacle = "";

    public bool IsCollide;
    public Vector3 CollideCenter;
    public Vector3 CollideSize;
    public int ObstacleX;
    public int ObstacleY;
    public int[]? TaskList;
    public int[]? FunIDList;

    /// <summary>What the NPC says when it has no quest for the player.</summary>
    public string IdleTalk => Talk.Split('|') is [var first, .. var later]
        ? later.Select(static line => line.Split(','))
            .LastOrDefault(static line => Global.Data.roleData?.CompletedMainTaskID >= ConvertExt.SafeConvertToInt32(line[0]))?[^1]
                ?? first : "";

    public bool IsGatherNPC => GatherCondition.Trim().Length > 3;

    public bool IsZhuoZiCaiJiNPC => int.TryParse(GatherCondition.Split(',')[0], out var quest) && quest == -1;

    protected override void Complete(XElement element)
    {
        GatherCondition = GatherCondition.Trim();
        Collide = Collide.Split(';').Length == 2 ? Collide + ";1" : "0,0,0;0,0,0;0";
        if (Obstacle.Split(',').Length != 2)
            Obstacle = "0,0";
        Complete();
    }

    protected internal override void Complete()
    {
        if (Collide.Split(';') is [var center, var size, var flag] && ToVector(center) is { } middle && ToVector(size) is { } extents)
            (CollideCenter, CollideSize, IsCollide) = (middle, extents, flag.Trim() == "1");
        if (Obstacle.Split(',') is { Length: 2 } extent)
            (ObstacleX, ObstacleY) = (ConvertExt.SafeConvertToInt32(extent[0]), ConvertExt.SafeConvertToInt32(extent[1]));
        if (TaskShow != "-1")
            TaskList = Array.ConvertAll(TaskShow.Split('|'), ConvertExt.SafeConvertToInt32);
        if (FunID.Length > 0)
        {
            var parts = FunID.Split(',');
            FunIDList = [ConvertExt.SafeConvertToInt32(parts[0]), parts.Length > 1 ? ConvertExt.SafeConvertToInt32(parts[1]) : 0];
        }
    }

    private static Vector3? ToVector(string text) => text.Split(',') is [var x, var y, var z]
        ? new Vector3(ConvertExt.SafeConvertToFloat(x, 0), ConvertExt.SafeConvertToFloat(y, 0), ConvertExt.SafeConvertToFloat(z, 0))
        : null;
}
