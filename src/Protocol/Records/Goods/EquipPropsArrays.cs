using ProtoBuf;

namespace Server.Data;

/// <summary>All attributes of a role, by attribute index.</summary>
[ProtoContract]
public class EquipPropsData_New
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public double[]? PropsArry;
    [ProtoMember(3)] public int ChangeLifeCount;
    [ProtoMember(4)] public int CombatForce;
    [ProtoMember(5)] public string MiJiAttribute = "";
}

/// <summary>The serialized attributes of a role: only values that are not 0.</summary>
[ProtoContract]
public partial class EquipPropsDataFromServer
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int[]? IntPropsArry;
    [ProtoMember(3)] public int[]? DoublePropsArry;
    [ProtoMember(4)] public int ChangeLifeCount;
    [ProtoMember(5)] public int CombatForce;
    [ProtoMember(6)] public string MiJiAttribute = "";
    [ProtoMember(7)] public byte[]? IntPropsArryIdx;
    [ProtoMember(8)] public byte[]? DoublePropsArryIdx;
}
