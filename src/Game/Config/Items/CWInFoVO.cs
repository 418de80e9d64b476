using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules for pet behaviour. Only the first row counts.</summary>
[ProtoContract, Table("ChongWu/CWInFo", "ChongWu")]
public sealed class CWInFoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string FuHuaMoney = "";
    [ProtoMember(3)] public string FuHuaGoods = "";
    [ProtoMember(4)] public string JiPinTiaoShu = "";
    [ProtoMember(5)] public string ZhuWeiShuLiang = "";
    [ProtoMember(6)] public int ChongWuYiSu;
    [ProtoMember(7)] public int ChongWuGenSuiJuLi; // cells within which the pet stays
    [ProtoMember(8)] public int ShiQuJianSuo;
    [ProtoMember(9)] public int ShiQuType; // 1: only packs of its owner
    [ProtoMember(10)] public HashSet<int> ShiQuGoods = []; // pick-up kinds, -1 for all
    [ProtoMember(11)] public int XiuXianGaiLv; // of 10000, above which it relaxes
    [ProtoMember(12)] public HashSet<int> HideMapCode = [];
    [ProtoMember(13)] public int LaHuiJuLi; // cells beyond which it is pulled back
    [ProtoMember(14)] public int ShiQuFanWei; // cells around it in which it picks up
    [ProtoMember(15)] public int XiuXianTime; // seconds between two chances to relax
    [ProtoMember(16)] public int ShiQuOpenType; // when it may pick up: 1 by function, 2 by role, else always
    [ProtoMember(17)] public float KongXianJianCeTime; // milliseconds between two looks for packs
    [ProtoMember(18)] public string HotExtended = "";
}

/// <summary>All <see cref="CWInFoVO"/> rows as one serialized table.</summary>
public sealed class ListCWInFoVO : ProtBufList<CWInFoVO>;
