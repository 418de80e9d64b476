using ProtoBuf;

namespace Server.Data;

/// <summary>A boss with its position, respawn time and last killer.</summary>
[ProtoContract]
public class BossData
{
    [ProtoMember(1)] public int MonsterID;
    [ProtoMember(2)] public int ExtensionID;
    [ProtoMember(3)] public string KillMonsterName = "";
    [ProtoMember(4)] public int KillerOnline;
    [ProtoMember(5)] public long NextTime;
    [ProtoMember(6)] public int MapCode;
    [ProtoMember(8)] public int KillCount;
    [ProtoMember(9)] public int PosX;
    [ProtoMember(10)] public int PosY;
}

/// <summary>Bosses about which the player is notified.</summary>
[ProtoContract]
public class TuiSongBossData
{
    [ProtoMember(1)] public int type;
    [ProtoMember(2)] public Dictionary<int, BossData> BossDict = [];
}

/// <summary>Tells that a boss is coming.</summary>
[ProtoContract]
public class BossLaiXi
{
    [ProtoMember(1)] public int worldLevel;
    [ProtoMember(2)] public string? killName;
}

/// <summary>A player's participation in a boss fight.</summary>
[ProtoContract]
public class BossAttackInfo
{
    [ProtoMember(1)] public DateTime time;
    [ProtoMember(2)] public string? rolename;
}

/// <summary>The first player to kill a boss.</summary>
[ProtoContract]
public class FirstKillBossInfo
{
    [ProtoMember(1)] public int rid;
    [ProtoMember(2)] public string? roleName;
    [ProtoMember(3)] public string? killTime;
    [ProtoMember(4)] public int getState;
}

/// <summary>What the player's guild needs to summon the territory boss.</summary>
[ProtoContract]
public class LingDiBossInfo
{
    [ProtoMember(1)] public int hasLingDiNum;
    [ProtoMember(2)] public int bodyNum;
    [ProtoMember(3)] public int callNum;
    [ProtoMember(4)] public int isCall;
}

/// <summary>Tells that a role or monster has been revived.</summary>
[ProtoContract]
public class MonsterRealiveData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int PosX;
    [ProtoMember(3)] public int PosY;
    [ProtoMember(4)] public int Direction;
    [ProtoMember(5)] public int ToMapCode;
}
