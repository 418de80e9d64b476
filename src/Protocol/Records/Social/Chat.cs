/*
 * Defines the protobuf contracts for chat: a single message, the cached messages grouped by
 * channel, and a predefined text sent with items. The cache reuses SpritChatData for its entries,
 * so a change to that contract affects both.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A chat message.</summary>
[ProtoContract]
public class SpritChatData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public string? roleName;
    [ProtoMember(3)] public int status;
    [ProtoMember(4)] public string? toRoleName;
    [ProtoMember(5)] public int index;
    [ProtoMember(6)] public string? textMsg;
    [ProtoMember(7)] public int chatType;
    [ProtoMember(8)] public int Occupation;
    [ProtoMember(9)] public int Sex;
    [ProtoMember(10)] public int Faction;
    [ProtoMember(11)] public int serverLineID;
    [ProtoMember(12)] public int ShowType;
    [ProtoMember(13)] public string? RegionName;
    [ProtoMember(14)] public int GMAuth;
    /// <summary>
    /// Number 15 is skipped. The later members must keep their numbers, since these identify them
    /// on the wire.
    /// </summary>
    [ProtoMember(16)] public int ZoneID;
    [ProtoMember(17)] public string? DataString;
    [ProtoMember(18)] public long ChatTicks;
    [ProtoMember(19)] public int ToRoleID;
}

/// <summary>The latest chat messages of some channels.</summary>
[ProtoContract]
public class ChatCacheChateData
{
    /// <summary>
    /// Null if the channel has no messages, since an empty list leaves no trace in the data. The
    /// same holds for the other channels.
    /// </summary>
    [ProtoMember(1)] public List<SpritChatData>? CacheListWorld;
    [ProtoMember(2)] public List<SpritChatData>? CacheListFaction;
    [ProtoMember(3)] public List<SpritChatData>? CacheListZhanQu;
    [ProtoMember(4)] public List<SpritChatData>? CacheListZW;
}

/// <summary>A predefined chat message with items.</summary>
[ProtoContract]
public class Protocol_ChatMsgWithGoodsData
{
    [ProtoMember(1)] public int LangIndex;
    [ProtoMember(2)] public List<GoodsData>? goodsDataList;
    /// <summary>
    /// Starts as an empty string, whereas strParam4 is null when absent.
    /// </summary>
    [ProtoMember(3)] public string Param1 = "";
    [ProtoMember(4)] public long teamid;
    [ProtoMember(5)] public long fubenTabID;
    [ProtoMember(6)] public string? strParam4;
}
