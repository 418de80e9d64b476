using ProtoBuf;

namespace Server.Data;

/// <summary>Players with priority in the voice chat.</summary>
[ProtoContract]
public class GVoicePriorityData
{
    [ProtoMember(1)] public List<int>? RoleIdList;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public int BangHuiID;
}

/// <summary>The voice chat room of the current scene.</summary>
[ProtoContract]
public class GVoiceSceneData
{
    [ProtoMember(1)] public string? SDKGameID;
    [ProtoMember(2)] public string? SDKKey;
    [ProtoMember(3)] public string? RoomName;
    [ProtoMember(4)] public int Priority;
}
