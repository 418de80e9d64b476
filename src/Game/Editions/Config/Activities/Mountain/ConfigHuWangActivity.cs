using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A hunt across several maps of the mountain.</summary>
[ProtoContract, Table("HuYueShanHuoDong/HuWangActivity", "HuWangHuoDong")]
public sealed class HuWangActivityVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public string ActivityTime = "";
    [ProtoMember(4)] public int WaitTime;
    [ProtoMember(5)] public int ExitTime;
    [ProtoMember(6), ForeignKey("Settings")] public string MapCode = "";
    [ProtoMember(7)] public string BirthMap = "";
    [ProtoMember(8)] public string BossID = "";
    [ProtoMember(9)] public int BigJingShi;
    [ProtoMember(10)] public string HotExtended = "";
}

public sealed class ListHuWangActivityVO : ProtBufList<HuWangActivityVO>;

/// <summary>Table of the hunts on the mountain. Also knows whether the current one is over.</summary>
public sealed class ConfigHuWangActivity : ListTable<ConfigHuWangActivity, HuWangActivityVO>
{
    private const int Icon = 20020, Off = 0;

    public bool ActivityIsOver { get; set; }

    public List<HuWangActivityVO>? ListHuWangActivityVOCfg => Rows;

    public Dictionary<int, HuWangActivityVO> DictHuWangActivityVOCfg => RowsById;

    public HuWangActivityVO? GetHuWangActivityVODataById(int id) => Find(id);

    public List<int> GetHYDMaps() =>
        Table.GetDerived<List<int>>(static rows => [.. rows.FirstOrDefault()?.MapCode.Split(',').Select(ConvertExt.SafeConvertToInt32)
            ?? []]);

    /// <summary>Updates whether the hunt is over: at the last stage, when no reward is left to collect.</summary>
    public void SetActivityOverStatus(Protocol_HYDState state)
    {
        if (state.state != HYDActStage.ActEnd || state.dic == null || state.dic.Values.Sum(static count => (long)count) > 0)
            return;
        ActivityIsOver = true;
        UIEventCenter.Instance.Execute(EventType.TopIconBoxExUpdateDailyIconStatus, Icon, Off);
    }
}
