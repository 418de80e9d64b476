namespace Dawnmere.Game;

/// <summary>The evening light at the fountain: when it burns, and whether the leader is near it.</summary>
public sealed class MoBaiKaoHuoLogic
{
    private const int CellSize = 100;

    /// <summary>Seconds that the light needs to rise after the event has begun.</summary>
    private const double LightRiseTime = 4;

    private static DateTime _beginTime, _endTime;

    /// <summary>True until <see cref="IsOpen"/> finds that the light burns. That call also opens the panel if the leader already stands
    /// there.</summary>
    public bool FristTiSheng = true;

    private readonly PerRole<long> _experience = new();

    private bool _isPanelShown;

    public static MoBaiKaoHuoLogic Instance { get; } = new();

    /// <summary>Experience that the leader has gained at the evening light.</summary>
    public long MyExp { get => _experience.Value; set => _experience.Value = value; }

    /// <summary>Whether the event has just begun, so that the light is still rising.</summary>
    public static bool IsLightRising => (Global.GetCorrectDateTime() - _beginTime).TotalSeconds is >= 0 and < LightRiseTime;

    private static MoBaiChengZhuVO? Config => ConfigMoBaiChengZhu.Instance.GetMoBaiChengZhuVO;

    /// <summary>Returns whether the evening light burns now. The first call that finds it burning also opens its panel for a leader
    /// nearby.</summary>
    public bool IsOpen()
    {
        if (!GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ChengZhuMoBai) || !GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ChengZhuMoBai2))
            return false;
        if (Global.GetTimeListByString([.. Config?.ListHour ?? []]) is [var begin, var end, ..])
        {
            _beginTime = begin;
            _endTime = end;
        }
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

    /// <summary>Opens the panel of the evening light if it burns and this position is near it, else closes the panel.</summary>
    public void RefreshMobaiKaoHuo(int x, int y)
    {
        if (Global.Data.roleData is not { } leader)
            return;
        if (Config is { } rules && leader.MapCode == rules.MapID)
        {
            if (!IsOpen())
                MyExp = Math.Min(MyExp, 0);
            else if (rules.CP is [var centerX, var centerY, ..] && rules.xy is [var rangeX, var rangeY, ..]
                && Math.Abs(x / CellSize - centerX) <= rangeX && Math.Abs(y / CellSize - centerY) <= rangeY)
            {
                _isPanelShown = true;
                if (!UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo))
                    UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, (_endTime - Global.GetCorrectDateTime()).TotalSeconds);
                return;
            }
        }
        if (_isPanelShown) UIManager.Close(UIDefine.eMoBaiKaoHuo);
        _isPanelShown = false;
    }

    /// <summary>Returns the first statue that stands on the current map, or null.</summary>
    public GSprite? GetMoBaiDiaoXiao()
    {
        if (Config is { NpcId.Length: 0 }) OBDebug.LogError(" MoBaiChengZhu.xml npcid 配置错误");
        return Config?.NpcId.Select(static id => ObjectsManager.FindSprite(GScene.FirstNpcID + id))
            .FirstOrDefault(static statue => statue != null);
    }
}
