/*
 * Defines a mail, the items attached to it and a request to delete mails. The items travel inside
 * the mail through GoodsList, yet each also has a MailID field of its own, which nothing here
 * keeps equal to that of the mail. The delete request carries MailData objects, not bare ids.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A mail.</summary>
[ProtoContract]
public class MailData
{
    [ProtoMember(1)] public long MailID;
    [ProtoMember(2)] public int SenderRID;
    [ProtoMember(3)] public string SenderRName = "";
    [ProtoMember(4)] public string SendTime = "";
    [ProtoMember(5)] public int ReceiverRID;
    [ProtoMember(6)] public string ReveiverRName = "";
    /// <summary>
    /// The start value is a complete date and time, so a parser accepts it even if no time has been
    /// set. Compare with this text to recognise a mail that still has it.
    /// </summary>
    [ProtoMember(7)] public string ReadTime = "1900-01-01 12:00:00";
    [ProtoMember(8)] public int IsRead;
    [ProtoMember(9)] public int MailType;
    [ProtoMember(10)] public int Hasfetchattachment;
    [ProtoMember(11)] public string Subject = "";
    [ProtoMember(12)] public string Content = "";
    /// <summary>
    /// Tags 13 to 15 are not used in this class; the number, not the position in the class, decides
    /// how the field is read.
    /// </summary>
    [ProtoMember(16)] public List<MailGoodsData>? GoodsList;
    [ProtoMember(17)] public int MailGoodsID;
    [ProtoMember(18)] public int Reason;
    [ProtoMember(19)] public int SubjectID;
    [ProtoMember(20)] public int ContentID;
}

/// <summary>An item attached to a mail.</summary>
[ProtoContract]
public class MailGoodsData
{
    [ProtoMember(1)] public long Id;
    [ProtoMember(2)] public long MailID;
    [ProtoMember(3)] public int GoodsID;
    [ProtoMember(4)] public int Forge_level;
    [ProtoMember(5)] public int Quality;
    [ProtoMember(6)] public int WhetherJianDing;
    [ProtoMember(7)] public int GCount;
    [ProtoMember(8)] public int Binding;
    [ProtoMember(9)] public int OrigHoleNum;
    [ProtoMember(10)] public int RMBHoleNum;
    [ProtoMember(14)] public int Lucky;
    [ProtoMember(15)] public int Strong;
    [ProtoMember(16)] public int ExcellenceInfo;
    [ProtoMember(17)] public int AppendPropLev;
    [ProtoMember(18)] public int EquipChangeLifeLev;
    [ProtoMember(19)] public int InsureCount;
    [ProtoMember(20)] public List<ExAttrData>? ExcellenceList;
}

/// <summary>Request to delete mails.</summary>
[ProtoContract]
public class DeleteMailList
{
    /// <summary>
    /// Starts as an empty list, so a request without mails still arrives with a list that can be
    /// looped over.
    /// </summary>
    [ProtoMember(1)] public List<MailData> DeleteList = [];
}
