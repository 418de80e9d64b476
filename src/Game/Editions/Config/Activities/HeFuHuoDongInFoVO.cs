/*
 * Describes events after a server merge, with fields that ProtoBuf identifies by member number, so
 * a number must stay with its field.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An event after a server merge. Day 1 is the day of the merge.</summary>
[ProtoContract, Table("HeFuHuoDong/HeFuHuoDongInFo", "HeFuHuoDongInFo")]
public sealed class HeFuHuoDongInFoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int HuoDongID;
    [ProtoMember(3)] public string HuoDongName = "";
    /// <summary>
    /// ConfigHeFuShouJi subtracts 1 to get the offset from the merge: 1 gives offset 0, and 3 gives
    /// 2.
    /// </summary>
    [ProtoMember(4)] public int BeginDay;
    [ProtoMember(5)] public int EndDay;
    [ProtoMember(6)] public int AwardStartDate;
    [ProtoMember(7)] public int AwardEndDate;
    [ProtoMember(8)] public string Description = "";
    [ProtoMember(9)] public int IsOpen;
    [ProtoMember(10)] public string HotExtended = "";
}

public sealed class ListHeFuHuoDongInFoVO : ProtBufList<HeFuHuoDongInFoVO>;
