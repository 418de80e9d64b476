/*
 * Defines the purchase messages as protobuf-net contracts: order requests and answers, receipt
 * checks and complaints. The classes hold data only, and the code that sends a message has to fill
 * every value, including the lTime and strMD5 that each of them carries. On the wire a field is
 * known by its ProtoMember number and not by its name, so fields can be renamed, but a changed or
 * reused number breaks the exchange with the other side. The numbers are local to each class:
 * strMD5 is 8 in ClientGetOrderData, 6 in IOSClientGetOrderData and 13 in ClientGetQQOrderData.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>Request for an order number.</summary>
[ProtoContract]
public class ClientGetOrderData
{
    [ProtoMember(1)] public string? strPlatform;
    [ProtoMember(2)] public string? strUserID;
    /// <summary>
    /// The amount travels as text here, while ClientExchangeOrderResultData carries it as the
    /// integer nMoney, so code that compares the two has to parse this one and handle null.
    /// </summary>
    [ProtoMember(3)] public string? strMoney;
    [ProtoMember(4)] public int nServerID;
    [ProtoMember(5)] public long lTime;
    [ProtoMember(6)] public string? roleName;
    [ProtoMember(7)] public int roleId;
    [ProtoMember(8)] public string? strMD5;
    /// <summary>
    /// The initial value stays when a message lacks field 9, so the reader then sees "0", whereas
    /// ZhiGouID in IOSClientGetOrderData is null in that case.
    /// </summary>
    [ProtoMember(9)] public string ZhiGouID = "0";
    [ProtoMember(10)] public string ProductId = "";
    [ProtoMember(11)] public string strAppId = "";
    [ProtoMember(12)] public string vrelchannel = "";
    [ProtoMember(13)] public string roleInfo = "";
    [ProtoMember(14)] public string deviceInfo = "";
    [ProtoMember(15)] public string firstId = "";
}

/// <summary>An order number.</summary>
[ProtoContract]
public class ServerGetOrderData
{
    [ProtoMember(1)] public string strExchangeOrder = "";
    [ProtoMember(2)] public string strExtParam = "";
    [ProtoMember(3)] public long lTime;
    [ProtoMember(4)] public string? strMD5;
    /// <summary>
    /// Stays null when the sender leaves it out, unlike strExchangeOrder and strExtParam, which
    /// start as empty strings.
    /// </summary>
    [ProtoMember(5)] public string? payChannel;
}

/// <summary>Request for an order number in the iOS store.</summary>
[ProtoContract]
public class IOSClientGetOrderData
{
    [ProtoMember(1)] public string? strPlatform;
    [ProtoMember(2)] public string? strUserID;
    [ProtoMember(3)] public string? strMoney;
    [ProtoMember(4)] public int nServerID;
    [ProtoMember(5)] public long lTime;
    /// <summary>
    /// Numbers 1 to 5 match ClientGetOrderData, but from 6 on they differ: 6 is the hash here and
    /// roleName there. Both are strings, so reading with the wrong class would mix them up without
    /// a type error at this field.
    /// </summary>
    [ProtoMember(6)] public string? strMD5;
    [ProtoMember(7)] public string? NSLocaleCountryCode;
    [ProtoMember(8)] public string? NSLocaleIdentifier;
    [ProtoMember(9)] public string? NSLocaleLanguageCode;
    [ProtoMember(10)] public string? NSLocaleCurrencySymbol;
    [ProtoMember(11)] public string? NSLocaleCurrencyCode;
    [ProtoMember(12)] public string? NSLocaleCollatorIdentifier;
    [ProtoMember(13)] public string? Md5IdxValue;
    [ProtoMember(14)] public string? Md5IdyValue;
    [ProtoMember(15)] public string? IdxEqual;
    [ProtoMember(16)] public string? NotUseAgent;
    [ProtoMember(17)] public string? VersionCode;
    [ProtoMember(18)] public string? roleName;
    [ProtoMember(19)] public int roleId;
    [ProtoMember(20)] public string? iOSVersion;
    [ProtoMember(21)] public string? ZhiGouID;
    [ProtoMember(22)] public string? Idfa;
}

/// <summary>Request for an order number of an external payment service.</summary>
[ProtoContract]
public class ClientGetQQOrderData
{
    [ProtoMember(1)] public string? strPlatform;
    [ProtoMember(2)] public string? strOpenid;
    [ProtoMember(3)] public string? strOpenkey;
    [ProtoMember(4)] public string? strPayToken;
    [ProtoMember(5)] public string? strPayitem;
    [ProtoMember(6)] public string? strGoodsMeta;
    [ProtoMember(7)] public string? strGoodsURL;
    [ProtoMember(8)] public string? strPF;
    [ProtoMember(9)] public string? strPFKey;
    [ProtoMember(10)] public string? strMoney;
    [ProtoMember(11)] public int nServerID;
    [ProtoMember(12)] public long lTime;
    [ProtoMember(13)] public string? strMD5;
}

/// <summary>An order of an external payment service.</summary>
[ProtoContract]
public class ServerGetQQOrderData
{
    [ProtoMember(1)] public string strExchangeOrder = "";
    [ProtoMember(2)] public string strURLParam = "";
    [ProtoMember(3)] public string strToken = "";
    [ProtoMember(4)] public long lTime;
    [ProtoMember(5)] public string? strMD5;
}

/// <summary>Request to check the receipt of a purchase.</summary>
[ProtoContract]
public class ClientExchangeOrderResultData
{
    [ProtoMember(1)] public string? strPlatform;
    [ProtoMember(2)] public string? strUserID;
    [ProtoMember(3)] public int nMoney;
    /// <summary>
    /// The same value has number 1 in ServerGetOrderData and 4 here, so it must be copied by field
    /// and not by position.
    /// </summary>
    [ProtoMember(4)] public string? strExchangeOrder;
    [ProtoMember(5)] public int nServerID;
    [ProtoMember(6)] public long lTime;
    /// <summary>
    /// Raw bytes are sent as they are, without a text encoding, and the array is null if the
    /// message has no field 7.
    /// </summary>
    [ProtoMember(7)] public byte[]? recipent_data;
    [ProtoMember(8)] public string? strMD5;
    [ProtoMember(9)] public string? strIOSVer;
    [ProtoMember(10)] public string? strTransactionId;
    [ProtoMember(11)] public string strNSLocaleCountryCode = "";
    [ProtoMember(12)] public string strNSLocaleCurrencyCode = "";
    [ProtoMember(13)] public string VersionCode = "";
}

/// <summary>Result of checking a receipt.</summary>
[ProtoContract]
public class ServerExchangeOrderResultData
{
    [ProtoMember(1)] public string strState = "";
    [ProtoMember(2)] public long lTime;
    [ProtoMember(3)] public string? strMD5;
}

/// <summary>Complaint about a purchase.</summary>
[ProtoContract]
public class ClientAppealData
{
    [ProtoMember(1)] public string? strUserID;
    [ProtoMember(2)] public long lTime;
    [ProtoMember(3)] public string? strMD5;
}

/// <summary>Answer to a complaint about a purchase.</summary>
[ProtoContract]
public class ServerAppealData
{
    [ProtoMember(1)] public string strState = "";
    [ProtoMember(2)] public long lTime;
    [ProtoMember(3)] public string strResult = "";
    /// <summary>
    /// Number 3 is strResult in this class, so the hash moves to 4, while
    /// ServerExchangeOrderResultData has it at 3.
    /// </summary>
    [ProtoMember(4)] public string? strMD5;
}
