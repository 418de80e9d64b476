namespace Dawnmere.Game;

/// <summary>The bonfire at the statues of the city's lord: when it burns, and whether the leader stands near it.</summary>
public sealed class MoBaiKaoHuoLogic
{
    private const int Cell = 100;

    /// <summary>Seconds until the light that has just begun stands over the fountain.</summary>
    private const double RisingTime = 4;

    private static DateTime _beginTime, _endTime;

    /// <summary>When the fire is found burning, those who stand there already see its panel.</summary>
    public bool FristTiSheng = true;

    private readonly PerRole<long> _learnt = new();

    private bool _isShown;

    public static MoBaiKaoHuoLogic Instance { get; } = new();

    /// <summary>What the leader has learnt at the fire.</summary>
    public long MyExp { get => _learnt.Value; set => _learnt.Value = value; }

    /// <summary>Whoever stands there sees it come.</summary>
    public static bool IsRising => (Global.GetCorrectDateTime() - _beginTime).TotalSeconds is >= 0 and < RisingTime;

    private static MoBaiChengZhuVO? Rules => ConfigMoBaiChengZhu.Instance.GetMoBaiChengZhuVO;

    /// <summary>Whether the fire burns now.</summary>
    public bool IsOpen()
    {
        if (!GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ChengZhuMoBai) || !GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ChengZhuMoBai2))
            return false;
        if (Global.GetTimeListByString([.. Rules?.ListHour ?? []]) is [var begin, var end, ..]) (_beginTime, _endTime) = (begin, end);
        var now = Global.GetCorrectDateTime();
        if (now < _beginTime || now > _endTime)
        {
            FristTiSheng = true;
            return false;
        }
        if (FristTiSheng)
        {
            FristTiSheng = false;
            if (Global.Data.GameScene?.Leader is { } leader) RefreshMobaiKaoHuo(leader.cx, leader.cy);
        }
        return true;
    }

    /// <summary>The leader has moved: the panel of the fire opens or closes.</summary>
    public void RefreshMobaiKaoHuo(int x, int y)
    {
        if (Global.Data.roleData is not { } leader)
            return;
        if (Rules is { } rules && leader.MapCode == rules.MapID)
        {
            if (!IsOpen())
                MyExp = Math.Min(MyExp, 0);
            else if (rules.CP is [var middleX, var middleY, ..] && rules.xy is [var reachX, var reachY, ..]
                && Math.Abs(x / Cell - middleX) <= reachX && Math.Abs(y / Cell - middleY) <= reachY)
            {
                _isShown = true;
                if (!UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo))
                    UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, (_endTime - Global.GetCorrectDateTime()).TotalSeconds);
                return;
            }
        }
        if (_isShown) UIManager.Close(UIDefine.eMoBaiKaoHuo);
        _isShown = false;
    }

    /// <summary>The first statue of the lord that stands here.</summary>
    public GSprite? GetMoBaiDiaoXiao()
    {
        if (Rules is { NpcId.Length: 0 }) OBDebug.LogError(" MoBaiChengZhu.xml npcid 配置错误");
        return Rules?.NpcId.Select(static id => ObjectsManager.FindSprite(GScene.FirstNpcID + id)).FirstOrDefault(static statue => statue != null);
    }
}
