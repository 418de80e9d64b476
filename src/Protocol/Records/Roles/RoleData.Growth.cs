/*
 * Reads and updates training, unlocked features, bloodlines, drops, meridians and daily quests in
 * the serialized fields of RoleData. Those fields may be null, so several accessors create and
 * store what they need, and a mere read can change the role. Two ID lists also have dictionaries,
 * built on first use and dropped by UpdateGongNengOpen and the BattleNetPeaceBHIDs setter.
 */
using System.Diagnostics.CodeAnalysis;

namespace Server.Data;

public partial class RoleData
{
    private Dictionary<int, int>? _openFunctions;
    private Dictionary<int, int>? _peacefulGuilds;

    [AllowNull]
    public Protocol_TrainRoom_GetInfo NeiGongTaskData
    {
        // The new object is kept in the serialized field, so later changes to it are not lost.
        get => mNeiGongTaskData ??= new Protocol_TrainRoom_GetInfo { Multiple = 1 };
        set => mNeiGongTaskData = value;
    }

    [AllowNull]
    public Dictionary<int, QiYuTaskData> QiYuTaskDic
    {
        get => qiYuTaskDic ??= [];
        set => qiYuTaskDic = value;
    }

    /// <summary>Guilds that cannot be attacked in the net battle.</summary>
    [AllowNull]
    public List<int> BattleNetPeaceBHIDs
    {
        // Adding to the returned list leaves an already built BattleNetPeaceBHIDDict as it was;
        // assign the property to have it rebuilt.
        get => BattleNetPeaceBHIDList ??= [];
        set
        {
            BattleNetPeaceBHIDList = value;
            _peacefulGuilds = null;
        }
    }

    public Dictionary<int, int> BattleNetPeaceBHIDDict => _peacefulGuilds ??= ToIdDictionary(BattleNetPeaceBHIDList);

    /// <summary>Features that were unlocked early, by ID.</summary>
    public Dictionary<int, int> GongNengOpenDict => _openFunctions ??= ToIdDictionary(TeHuiGongNengOpenList);

    /// <summary>How many monsters the player has killed in the tower.</summary>
    public int HuYueTaKillNum { get; set; }

    public void UpdateGongNengOpen(List<int>? functions)
    {
        if (functions == null) return;
        (TeHuiGongNengOpenList ??= []).AddRange(functions);
        // Makes the next read of GongNengOpenDict include the added IDs.
        _openFunctions = null;
    }

    public void SetSLXMData(int type, int tier) => (ShenLongXueMaiDataDict ??= [])[type] = tier;

    /// <summary>Returns the tier of a dragon bloodline; 0 if it is not unlocked.</summary>
    public int GetSLXMJie(int type)
    {
        var tiers = ShenLongXueMaiDataDict ??= [];
        // Stores the 0 as well, so asking for a new type inside a loop over this dictionary breaks
        // the enumeration.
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

    /// <summary>Returns false and an empty tab if the meridian does not exist.</summary>
    public bool GetJMTabData(int tab, out JingMaiTabData data)
    {
        if (Meridians.TryGetValue(tab, out var found))
        {
            data = found;
            return true;
        }
        // Not stored: changes to this tab are lost unless SetJMTabData is called.
        data = new JingMaiTabData();
        return false;
    }

    public void SetJMTabData(int tab, JingMaiTabData data) => Meridians[tab] = data;

    public void UpdateLuckTimes(List<LuckTimeData>? times) => LuckTimes = times;

    /// <summary>
    /// Unlike GetRankDropData, adds nothing when the class is absent.
    /// </summary>
    public DailyTaskData? GetDailyTaskData(int taskClass) => MyDailyTaskDataList?.GetValueOrDefault(taskClass);

    public void UpdateDailyTaskData(DailyTaskData task) => (MyDailyTaskDataList ??= [])[task.TaskClass] = task;

    private Dictionary<int, JingMaiTabData> Meridians => (JMData ??= new JingMaiData()).jingMaiDic ??= [];

    /// <summary>
    /// Maps each ID to itself: 5, 5, 8 gives 5 to 5 and 8 to 8. Without Distinct, the repeated key
    /// would throw.
    /// </summary>
    private static Dictionary<int, int> ToIdDictionary(List<int>? ids) => (ids ?? []).Distinct().ToDictionary(id => id);
}
