using ProtoBuf;

namespace Server.Data;

/// <summary>Position of the best treasure box.</summary>
[ProtoContract]
public class Protocol_DuoBao_BestBox
{
    [ProtoMember(1)] public int Point_X;
    [ProtoMember(2)] public int Point_Y;
}

/// <summary>Tells that a player carries other treasure boxes.</summary>
[ProtoContract]
public class Protocol_DuoBao_BoxChange
{
    [ProtoMember(1)] public int BoxRoleId;
    [ProtoMember(2)] public List<int>? BoxList;
}

/// <summary>Tells that the box hunt has ended, with its best player.</summary>
[ProtoContract]
public class Protocol_DuoBao_EndNotify
{
    [ProtoMember(1)] public string? BestName;
    [ProtoMember(2)] public string? BestIcon;
    [ProtoMember(3)] public List<int>? BoxList;
}

/// <summary>Result of one attempt to take a treasure box.</summary>
[ProtoContract]
public class Protocol_DuoBao_OnceNotify
{
    [ProtoMember(1)] public int Result;
}

/// <summary>Result of entering the box hunt.</summary>
[ProtoContract]
public class Protocol_EnterDuoBaoMap
{
    [ProtoMember(1)] public int Result;
}

/// <summary>The best player of the last box hunt.</summary>
[ProtoContract]
public class Protocol_GetDuoBaoInfo
{
    [ProtoMember(1)] public string? LastBestName;
}
