using ProtoBuf;

namespace Server.Data;

/// <summary>A skill that moves in one direction.</summary>
[ProtoContract]
public class MagicAttackData
{
    [ProtoMember(1)] public int AttackerId;
    [ProtoMember(2)] public int Direction;
    [ProtoMember(3)] public int OriginX;
    [ProtoMember(4)] public int OriginY;
    [ProtoMember(5)] public List<int> TargetList = [];
    [ProtoMember(6)] public int MagicId;
    [ProtoMember(7)] public int MaxTime;
    [ProtoMember(8)] public int SpeedValue;
}

/// <summary>An attack by a goddess.</summary>
[ProtoContract]
public class NvShenAttackData
{
    [ProtoMember(1)] public int RolID;
    [ProtoMember(2)] public int NvShenID;
    [ProtoMember(3)] public int InjuredRolID;
    [ProtoMember(4)] public int enemyX;
    [ProtoMember(5)] public int enemyY;
    [ProtoMember(6)] public int magicCode;
}

/// <summary>Damage dealt by a role. Sorts by descending damage.</summary>
[ProtoContract]
public partial class RoleDamage
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public long Damage;
    [ProtoMember(3)] public string? RoleName;
    [ProtoMember(4)] public List<int>? FlagList;
}

/// <summary>Whether a role fights or assists.</summary>
public static class BattleState
{
    public const int State_NULL = 0;
    public const int State_Battle = 1;
    public const int State_Assistance = 2;
}
