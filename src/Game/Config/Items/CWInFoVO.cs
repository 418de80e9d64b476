using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules for pet behaviour. Only the row with the ID 1 counts.</summary>
[ProtoContract, Table("ChongWu/CWInFo", "ChongWu")]
public sealed class CWInFoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string FuHuaMoney = "";
    [ProtoMember(3)] public string FuHuaGoods = "";
    [ProtoMember(4)] public string JiPinTiaoShu = "";
    [ProtoMember(5)] public string ZhuWeiShuLiang = "";
    [ProtoMember(6)] public int ChongWuYiSu;
    [ProtoMember(7)] public int ChongWuGenSuiJuLi; // distance to the owner, in cells, within which the pet does not move
    [ProtoMember(8)] public int ShiQuJianSuo;
    [ProtoMember(9)] public int ShiQuType; // 1: only loot of its owner
    [ProtoMember(10)] public HashSet<int> ShiQuGoods = []; // pick-up kinds, -1 for all
    [ProtoMember(11)] public int XiuXianGaiLv; // chance that the pet keeps standing instead of playing, out of 10,000
    [ProtoMember(12)] public HashSet<int> HideMapCode = [];
    [ProtoMember(13)] public int LaHuiJuLi; // distance to the owner, in cells, beyond which the pet is teleported
    [ProtoMember(14)] public int ShiQuFanWei; // pick-up range in cells
    [ProtoMember(15)] public int XiuXianTime; // in seconds; how much longer than its animation the pet stands before it may play
    [ProtoMember(16)] public int ShiQuOpenType; // condition for picking up: 1 unlocked function, 2 character setting, else none
    [ProtoMember(17)] public float KongXianJianCeTime;
    [ProtoMember(18)] public string HotExtended = "";
}

public sealed class ListCWInFoVO : ProtBufList<CWInFoVO>;
