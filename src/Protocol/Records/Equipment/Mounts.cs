using ProtoBuf;

namespace Server.Data;

/// <summary>An old kind of mount, replaced by <see cref="ZuoQiData"/>.</summary>
[ProtoContract]
public class HorseData
{
    [ProtoMember(1)] public int DbID;
    [ProtoMember(2)] public int HorseID;
    [ProtoMember(3)] public int BodyID;
    [ProtoMember(4)] public string PropsNum = "";
    [ProtoMember(5)] public string PropsVal = "";
    [ProtoMember(6)] public long AddDateTime;
    [ProtoMember(7)] public int JinJieFailedNum;
    [ProtoMember(8)] public long JinJieTempTime;
    [ProtoMember(9)] public int JinJieTempNum;
    [ProtoMember(10)] public int JinJieFailedDayID;
}

/// <summary>The player's mount with its six pieces of equipment.</summary>
[ProtoContract]
public class ZuoQiData
{
    [ProtoMember(1)] public int ZuoqiId = 1;
    [ProtoMember(2)] public int StarExp;
    [ProtoMember(3)] public long AddTime;
    [ProtoMember(4)] public int HopeValue;
    [ProtoMember(5)] public int Equiped;
    [ProtoMember(6)] public int Equip_1;
    [ProtoMember(7)] public int Equip_2;
    [ProtoMember(8)] public int Equip_3;
    [ProtoMember(9)] public int Equip_4;
    [ProtoMember(10)] public int Equip_5;
    [ProtoMember(11)] public int Equip_6;
    [ProtoMember(12)] public int RoleId;
}

/// <summary>Result of fusing mounts.</summary>
[ProtoContract]
public class ZuoQiRongHeData
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public List<long>? OldIds;
    [ProtoMember(3)] public GoodsData? GoodsData;
}

/// <summary>Result of advancing a mount.</summary>
[ProtoContract]
public class Protocol_ZuoQi_UpGrade
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int CurrentId;
    [ProtoMember(3)] public int LuckyValue;
    [ProtoMember(4)] public int IsLevelUp;
}

/// <summary>Tells that a role in view has another mount.</summary>
[ProtoContract]
public class Protocol_ZuoQi_UpGrade_TO_OTHERS
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public int CurrentId;
}

/// <summary>Result of adding a star to a mount.</summary>
[ProtoContract]
public class Protocol_ZuoQi_UpStar
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int Triger;
    [ProtoMember(3)] public int CurrentId;
    [ProtoMember(4)] public int StarExp;
    [ProtoMember(5)] public int IsLevelUp;
    [ProtoMember(6)] public int AddExp;
}

/// <summary>Result of activating a mount.</summary>
[ProtoContract]
public class Protocol_JiHuo_ZuoQi
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public ZuoQiData? zuoqiData;
}

/// <summary>The player's mount, as shown in its panel.</summary>
[ProtoContract]
public class Protocol_Get_ZuoQi_info
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public ZuoQiData? zuoqiData;
}

/// <summary>The mount selected after a level-up.</summary>
[ProtoContract]
public class Pro_ZuoQiLevelup
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public ZuoQiInfo? info;
}
