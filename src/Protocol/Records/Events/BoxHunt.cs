using ProtoBuf;

namespace Server.Data;

/// <summary>Where the best box is.</summary>
[ProtoContract]
public class Protocol_DuoBao_BestBox
{
    [ProtoMember(1)] public int Point_X;
    [ProtoMember(2)] public int Point_Y;
}

/// <summary>Somebody carries other boxes now.</summary>
[ProtoContract]
public class Protocol_DuoBao_BoxChange
{
    [ProtoMember(1)] public int BoxRoleId;
    [ProtoMember(2)] public List<int>? BoxList;
}

/// <summary>The hunt for the boxes is over.</summary>
[ProtoContract]
public class Protocol_DuoBao_EndNotify
{
    [ProtoMember(1)] public string? BestName;
    [ProtoMember(2)] public string? BestIcon;
    [ProtoMember(3)] public List<int>? BoxList;
}

/// <summary>How one try at a box went.</summary>
[ProtoContract]
public class Protocol_DuoBao_OnceNotify
{
    [ProtoMember(1)] public int Result;
}

/// <summary>Whether the player may join the hunt.</summary>
[ProtoContract]
public class Protocol_EnterDuoBaoMap
{
    [ProtoMember(1)] public int Result;
}

/// <summary>Who was best in the last hunt.</summary>
[ProtoContract]
public class Protocol_GetDuoBaoInfo
{
    [ProtoMember(1)] public string? LastBestName;
}
