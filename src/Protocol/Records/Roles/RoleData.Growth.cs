using System.Diagnostics.CodeAnalysis;

namespace Server.Data;

public partial class RoleData
{
    private Dictionary<int, int>? _openFunctions;
    private Dictionary<int, int>? _peacefulGuilds;

    [AllowNull]
    public Protocol_TrainRoom_GetInfo NeiGongTaskData
    {
        get => mNeiGongTaskData ??= new Protocol_TrainRoom_GetInfo { Multiple = 1 };
        set => mNeiGongTaskData = value;
    }

    [AllowNull]
    public Dictionary<int, QiYuTaskData> QiYuTaskDic
    {
        get => qiYuTaskDic ??= [];
        set => qiYuTaskDic = value;
    }

    /// <summary>The guilds that cannot be attacked in the battle of the nets.</summary>
    [AllowNull]
    public List<int> BattleNetPeaceBHIDs
    {
        get => BattleNetPeaceBHIDList ??= [];
        set
        {
            BattleNetPeaceBHIDList = value;
            _peacefulGuilds = null;
        }
    }

    public Dictionary<int, int> BattleNetPeaceBHIDDict => _peacefulGuilds ??= ToIdDictionary(BattleNetPeaceBHIDList);

    /// <summary>The functions that were opened to the role ahead of time.</summary>
    public Dictionary<int, int> GongNengOpenDict => _openFunctions ??= ToIdDictionary(TeHuiGongNengOpenList);

    /// <summary>How many monsters the role has slain in the tower.</summary>
    public int HuYueTaKillNum { get; set; }

    public void UpdateGongNengOpen(List<int>? functions)
    {
        if (functions == null) return;
        (TeHuiGongNengOpenList ??= []).AddRange(functions);
        _openFunctions = null;
    }

    public void SetSLXMData(int type, int tier) => (ShenLongXueMaiDataDict ??= [])[type] = tier;

    /// <summary>How far one kind of dragon blood has awoken.</summary>
    public int GetSLXMJie(int type)
    {
        var tiers = ShenLongXueMaiDataDict ??= [];
        tiers.TryAdd(type, 0);
        return tiers[type];
    }

    public void SetRankDropData(RankDropData2Client drop) => (rankDropData ??= [])[drop.ID] = drop;

    public RankDropData2Client GetRankDropData(int id)
    {
        var drops = rankDropData ??= [];
        if (!drops.TryGetValue(id, out var drop)) drops[id] = drop = new RankDropData2Client { ID = id };
        return drop;
    }

    /// <summary>The tab of one meridian; without one it is false, and an empty tab stands in for it.</summary>
    public bool GetJMTabData(int tab, out JingMaiTabData data)
    {
        if (Meridians.TryGetValue(tab, out var found))
        {
            data = found;
            return true;
        }
        data = new JingMaiTabData();
        return false;
    }

    public void SetJMTabData(int tab, JingMaiTabData data) => Meridians[tab] = data;

    public void UpdateLuckTimes(List<LuckTimeData>? times) => LuckTimes = times;

    public DailyTaskData? GetDailyTaskData(int taskClass) => MyDailyTaskDataList?.GetValueOrDefault(taskClass);

    public void UpdateDailyTaskData(DailyTaskData task) => (MyDailyTaskDataList ??= [])[task.TaskClass] = task;

    private Dictionary<int, JingMaiTabData> Meridians => (JMData ??= new JingMaiData()).jingMaiDic ??= [];

    private static Dictionary<int, int> ToIdDictionary(List<int>? ids) => (ids ?? []).Distinct().ToDictionary(id => id);
}
