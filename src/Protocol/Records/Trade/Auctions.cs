/*
 * Carries auctions between client and server: lists of running and past auctions, bids, a watch
 * list and the opening time. AuctionGoodsData is the shared core, used in the lists and in the
 * result of a bid, so a change to it affects all of those messages. The times are plain long
 * values and nothing here checks their order.
 */
using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>An item in an auction.</summary>
[ProtoContract]
public class AuctionGoodsData
{
    [ProtoMember(1)] public long Id;
    [ProtoMember(2)] public int AuctionID;
    [ProtoMember(3)] public int GoodsID;
    [ProtoMember(4)] public int GCount;
    [ProtoMember(5)] public int Binding;
    [ProtoMember(6)] public long GenerTicks;
    [ProtoMember(7)] public long EndTicks;
    [ProtoMember(8)] public long AddMS;
    [ProtoMember(9)] public int AuctionType;
    [ProtoMember(10)] public int State;
    [ProtoMember(11)] public int Bidder;
    [ProtoMember(12)] public int Offer;
    [ProtoMember(13)] public int BidderServerID;
    [ProtoMember(14)] public int OwnerFaction;
    [ProtoMember(15)] public int OwnerServerID;
    /// <summary>
    /// Null if there are no owners in it, because an empty list is not written; test for that
    /// before searching for a role.
    /// </summary>
    [ProtoMember(16)] public List<int>? OwnerList;
    [ProtoMember(17)] public long RoundFlag1;
    [ProtoMember(18)] public long DealTicks;
    [ProtoMember(19)] public int Rise;
    [ProtoMember(20)] public int MaxOffer;
    /// <summary>
    /// Belongs with RoundFlag1 by name but has tag 21 instead of 18, which DealTicks uses. Do not
    /// renumber the two to bring them together.
    /// </summary>
    [ProtoMember(21)] public long RoundFlag2;
    [ProtoMember(22)] public int PriceType;
}

/// <summary>Dropped items that are auctioned.</summary>
[ProtoContract]
public class AuctionDropData
{
    [ProtoMember(1)] public int Type;
    /// <summary>
    /// Never null at the start, unlike the auction lists below.
    /// </summary>
    [ProtoMember(2)] public List<GoodsData> GoodsDataList = [];
    [ProtoMember(3)] public string Desc = "";
}

/// <summary>The list of auctions.</summary>
[ProtoContract]
public class QueryAuctionList
{
    [ProtoMember(1)] public int auctionType;
    [ProtoMember(2)] public int open;
    /// <summary>
    /// Has tag 3 here but tag 2 in QueryAuctionResultList, so bytes of one class cannot be read as
    /// the other.
    /// </summary>
    [ProtoMember(3)] public List<AuctionGoodsData>? auctionGoodsDataList;
    [ProtoMember(4)] public long openTime;
    [ProtoMember(5)] public long CheckRedGoodsOpenTicks;
}

/// <summary>The results of past auctions.</summary>
[ProtoContract]
public class QueryAuctionResultList
{
    [ProtoMember(1)] public int auctionType;
    [ProtoMember(2)] public List<AuctionGoodsData>? auctionGoodsDataList;
}

/// <summary>Result of a bid.</summary>
[ProtoContract]
public class BidResultData
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public long dbID;
    /// <summary>
    /// Can be null, so check it before reading the auction, whatever result says.
    /// </summary>
    [ProtoMember(3)] public AuctionGoodsData? auctionGoodsData;
}

/// <summary>The player's watch list of auctions.</summary>
[ProtoContract]
public class AuctionAttentionListProtocol
{
    [ProtoMember(1)] public List<AuctionGoodsData>? ConcernedGoodsList;
    /// <summary>
    /// Tag 2, while the two query classes have their type under tag 1.
    /// </summary>
    [ProtoMember(2)] public int AuctionType;
}

/// <summary>Request to add items to the watch list or to remove them.</summary>
[ProtoContract]
public class SelectAuctionAttentionListProtocol
{
    /// <summary>
    /// One request can both add and remove, since the lists are separate. Either can be null when
    /// it has no entries.
    /// </summary>
    [ProtoMember(1)] public List<int>? ConcerdItemID;
    [ProtoMember(2)] public List<int>? CancelID;
}

/// <summary>Opening time of the auction house.</summary>
[ProtoContract]
public class AuctionNoticOpenProtocol
{
    /// <summary>
    /// Start and end travel together, so a receiver can tell whether a moment lies between them
    /// without another request.
    /// </summary>
    [ProtoMember(1)] public long OpenTicks;
    [ProtoMember(2)] public long EndTicks;
}
