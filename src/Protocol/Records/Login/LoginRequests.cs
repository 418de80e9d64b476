using ProtoBuf;

namespace Server.Data;

/// <summary>Request to log in to the game server.</summary>
[ProtoContract]
public class CS_CMD_LOGIN_ON
{
    [ProtoMember(1)] public string? UserID;
    [ProtoMember(2)] public string? UserName;
    [ProtoMember(3)] public string? UserToken;
    [ProtoMember(4)] public int RoleRandToken;
    [ProtoMember(5)] public int VerSign;
    [ProtoMember(6)] public int UserIsAdult;
    [ProtoMember(7)] public int RoleId;
    [ProtoMember(8)] public long GameId;
    [ProtoMember(9)] public int GameType;
    [ProtoMember(10)] public int ServerId;
    [ProtoMember(11)] public string? ServerIp;
    [ProtoMember(12)] public int ServerPort;
    [ProtoMember(13)] public string? clientInfo;
}

/// <summary>Result of the login to the game server: an error code or the session token, and the waiting time.</summary>
[ProtoContract]
public class SC_CMD_LOGIN_ON
{
    [ProtoMember(1)] public int errorCode;
    [ProtoMember(2)] public int WaitSec;
}

/// <summary>Request to check a user name and password on the login server.</summary>
[ProtoContract]
public class CS_CMD_LOGIN_ON1
{
    [ProtoMember(1)] public int VerSign;
    [ProtoMember(2)] public string? strUserName;
    [ProtoMember(3)] public string? strPassWord;
    [ProtoMember(4)] public int UserIsAdult;
    [ProtoMember(5)] public string? ShenFenZheng;

    /// <summary>Whether an unknown user name is an error. Otherwise a new account is created.</summary>
    [ProtoMember(6)] public bool MustExist;
}

/// <summary>Result of a login by password, with the token for the game server.</summary>
[ProtoContract]
public class SC_CMD_LOGIN_ON1
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public string? UserID;
    [ProtoMember(3)] public string? UserName;
    [ProtoMember(4)] public string? UserToken;
    [ProtoMember(5)] public int UserIsAdult;
    [ProtoMember(6)] public string? ShenFenZheng;
}

/// <summary>Request to check a platform account on the login server.</summary>
[ProtoContract]
public class CS_CMD_LOGIN_ON2
{
    [ProtoMember(1)] public int VerSign;
    [ProtoMember(2)] public string? uid;
    [ProtoMember(3)] public string? name;
    [ProtoMember(4)] public string? lastTime;
    [ProtoMember(5)] public string? isadult;
    [ProtoMember(6)] public string? token;
    [ProtoMember(7)] public CSSystemInfo? SystemInfo;
}

/// <summary>Result of a login by platform account, with the token for the game server.</summary>
[ProtoContract]
public class SC_CMD_LOGIN_ON2
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public string? UserID;
    [ProtoMember(3)] public string? UserName;
    [ProtoMember(4)] public string? UserToken;
    [ProtoMember(5)] public int UserIsAdult;
}

/// <summary>Request to enter the world with a role.</summary>
[ProtoContract]
public class CS_CMD_INIT_GAME
{
    [ProtoMember(1)] public string? UserID;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public CSSystemInfo? SystemInfo;
    [ProtoMember(4)] public int CheckDeviceStatus;
    [ProtoMember(5)] public string? _isBvtkVip;
}

/// <summary>Information about the player's device.</summary>
[ProtoContract]
public class CSSystemInfo
{
    [ProtoMember(1)] public string? GetServiceId;
    [ProtoMember(2)] public string? Version;
    [ProtoMember(3)] public string? GetSystemVersion;
    [ProtoMember(4)] public string? GetAndroidMobileType;
    [ProtoMember(5)] public string? Telcomoper;
    [ProtoMember(6)] public string? NetWorkType;
    [ProtoMember(7)] public int width;
    [ProtoMember(8)] public int height;
    [ProtoMember(9)] public int Density;
    [ProtoMember(10)] public string? CPUInfo;
    [ProtoMember(11)] public int systemMemorySize;
    [ProtoMember(12)] public string? GetDeviceID;
    [ProtoMember(13)] public string? Idfa;
    [ProtoMember(14)] public string? GetServiceCode;
    [ProtoMember(15)] public string? IMEIOne;
    [ProtoMember(16)] public string? IMEITwo;
    [ProtoMember(17)] public string? packageName;
    [ProtoMember(18)] public string? os;
}
