using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The palace on the mountain.</summary>
[ProtoContract, Table("HuYueShan/HYSShiWangDian", "ShiWangDian")]
public sealed class HYSShiWangDianVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Goods = "";
    [ProtoMember(3)] public int GuanBi;
    [ProtoMember(4), ForeignKey("Settings")] public int MapID;
    [ProtoMember(5), ForeignKey("Monsters")] public int BossID;
    [ProtoMember(6)] public int ChuanSongTime;
    [ProtoMember(7)] public string Monsters = "";
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListHYSShiWangDianVO : ProtBufList<HYSShiWangDianVO>;

/// <summary>The palace on the mountain, and the state of the fight in it.</summary>
public sealed class ConfigHYSShiWangDian : ListTable<ConfigHYSShiWangDian, HYSShiWangDianVO>
{
    public List<HYSShiWangDianVO>? ListHYSShiWangDianVOCfg => Rows;

    public Dictionary<int, HYSShiWangDianVO> DictHYSShiWangDianVOCfg => RowsById;

    public HYSShiWangDianVO? GetHYSShiWangDianVODataById(int id) => Find(id);

    /// <summary>State of the fight. Setting it notifies the windows that show it.</summary>
    public Protocol_SWDState? ShiWangDianActivityInfo
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value != null)
                UIEventCenter.Instance.Execute(EventType.CrossServerExpeditionUtils_UpdateShiWangMiDianStatus);
        }
    }
}
