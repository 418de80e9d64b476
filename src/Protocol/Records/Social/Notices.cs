/*
 * Holds four separate kinds of notice for the player: one with items, one by number, one that
 * scrolls across the screen and one shown after login. They do not refer to each other, and each
 * can be changed without touching the rest.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A notification with items.</summary>
[ProtoContract]
public class NotifyMsgWithGoodsData
{
    [ProtoMember(1)] public int index;
    [ProtoMember(2)] public int type;
    [ProtoMember(3)] public List<GoodsData>? goodsDataList;
    [ProtoMember(4)] public string param1 = "";
    /// <summary>
    /// Groups items under a number, while goodsDataList is one flat list. Both can be null, so
    /// check each before use.
    /// </summary>
    [ProtoMember(5)] public Dictionary<int, List<GoodsData>>? goodsDic;
    [ProtoMember(6)] public List<int>? intList;
}

/// <summary>A notification by its number, with parameters for its text.</summary>
[ProtoContract]
public class NotityInfo
{
    [ProtoMember(1)] public int InfoCode;
    /// <summary>
    /// Number and text parameter have a field each, so a notice can carry both at once.
    /// </summary>
    [ProtoMember(2)] public long ExtTagNum;
    [ProtoMember(3)] public string ExtTagText = "";
}

/// <summary>A text that scrolls across the screen.</summary>
[ProtoContract]
public class BulletinMsgData
{
    [ProtoMember(1)] public string MsgID = "";
    /// <summary>
    /// Starts at -1, unlike the other numbers of this class, which start at 0.
    /// </summary>
    [ProtoMember(2)] public int PlayMinutes = -1;
    [ProtoMember(3)] public int ToPlayNum;
    [ProtoMember(4)] public string BulletinText = "";
    [ProtoMember(5)] public long BulletinTicks;
    [ProtoMember(6)] public int playingNum;
    [ProtoMember(7)] public int MsgType;
    [ProtoMember(8)] public int Interval;
}

/// <summary>The notice board shown after login.</summary>
[ProtoContract]
public class GongGaoData
{
    [ProtoMember(1)] public int nHaveGongGao;
    [ProtoMember(2)] public int nOnLineReward;
    [ProtoMember(3)] public int nSignReward;
    [ProtoMember(4)] public int nLeiJiLoginReward;
    [ProtoMember(5)] public int nLevelGiftReward;
    [ProtoMember(6)] public string strGongGaoInfo = "";
}
