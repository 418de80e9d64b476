/*
 * Pins down the wire format of messages with tables of hex text, in which spaces only separate
 * parts. SerializedMessages goes from objects to bytes, ReadCases and DamagedMessages go from
 * bytes to objects, and a reflection test sends messages filled by Filler both ways. A tag is the
 * field number times 8 plus a wire type: 0 for a number of variable length, 1 for eight bytes, 2
 * for data with a length. Reading fills an existing object, so fields that are absent from the
 * bytes keep what the constructor set.
 */
using Dawnmere.Protocol.Tests.Records;
using Server.Data;
using Vrel.Contract;
using Xunit;

namespace Dawnmere.Protocol.Tests.Messages;

/// <summary>The binary format of messages, and how valid and damaged ones are read.</summary>
public class MessageTests
{
    /// <summary>
    /// Defaults other than zero are sent: SCFindMonster starts with tag -1, MonsterData with
    /// AiControlType 1 and empty texts, so some rows clear them to isolate one field. In 10AC02,
    /// 0x10 is field 2 and AC02 is 0x2C + 2 * 128 = 300. The length of a list counts entries, not
    /// bytes: 520201AC02 has 2 entries in 3 bytes. Records in a list each have their size in front.
    /// ExcellenceList differs: it repeats the tag 52 for each entry and writes zeros as well.
    /// </summary>
    public static TheoryData<IProtoBuffData, string> SerializedMessages => new()
    {
        // Zeros are omitted, and negative numbers always need ten bytes.
        { new SCFindMonster { tag = 0 }, "" },
        { new SCFindMonster(), "30FFFFFFFFFFFFFFFFFF01" },
        { new SCFindMonster { X = 300, tag = 0 }, "10AC02" },
        { new SpriteInjuredData { injuredRoleLife = -1 }, "28FFFFFFFFFFFFFFFFFF01" },
        { new CS_SprUseGoods { DbId = 5_000_000_000 }, "1080E497D012" },
        { new SpriteActionData { realEnemyY = 5 }, "7805" },
        { new MonsterData { RoleName = null!, AiControlType = 0, BelongToName = null!, Tag = null!, MoveData = null!,
            SurvivalTick = 9 }, "800109" },
        { new LoadAlreadyData { MoveCost = 2.5 }, "510000000000000440" },
        { new LoadAlreadyData { MoveCost = -0.0 }, "" },
        // An empty text is sent, because it is not null.
        { new MonsterData(), "1200 5001 A20100 BA0100 C20100" },
        { new MonsterData { RoleName = "猪a" }, "1204E78CAA61 5001 A20100 BA0100 C20100" },
        // Lists begin with their length.
        { new SpriteMoveData { pathString = [1, 300] }, "520201AC02" },
        { new SpriteMoveData { pathString = [] }, "" },
        { new SC_SyncCreature { monsterIds = [7] }, "120107" },
        { new SpriteHitedDataEx { roleId = 1, enemys = [new(5, 10, 20), new(6, 0, 0)] },
            "0801 1A02 06 0805100A1814 02 0806" },
        { new MonsterData { MBuff = [new(), new() { BufferID = 3 }] },
            "1200 5001 A20100 BA0100 C20100 D20102 00 020803" },
        { new NewGoodsPackData { ExcellenceList = [new() { AttrID = 3, AttrValue = 0.5 }] },
            "4A00 520B 0803 11000000000000E03F" },
        { new NewGoodsPackData { ExcellenceList = [new(), new()], GoodsPackType = 1 },
            "4A00 520B 0800 110000000000000000 520B 0800 110000000000000000 5801" },
        // Some fields exist only on the client, and the short constructors leave others at 0.
        { new SCModGoods { Goodsid = 5 }, "" },
        { new SC_SprUseGoods(1, 2, 3), "080110021803" },
        { new SCMoveEnd(1, 2, 0, 3, 4, 5, 0, 6), "080118022003280430054006" },
    };

    [Theory, MemberData(nameof(SerializedMessages))]
    public void Message_is_written_as_expected(IProtoBuffData message, string bytes)
    {
        var written = message.toBytes();
        Assert.Equal(bytes.Replace(" ", ""), Convert.ToHexString(written));
        // The computed size must match the bytes written, or a buffer allocated by it would be too
        // long or too short.
        Assert.Equal(written.Length, ((IProtoBuffDataEx)message).getBytesSize());
    }

    [Fact]
    public void All_fields_of_all_messages_are_serialized()
    {
        var messages = typeof(ProtoMessage).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IProtoBuffData))).ToArray();
        // Keeps the loop from passing with few or no messages if the search by reflection stops
        // finding them.
        Assert.True(messages.Length > 30, $"only {messages.Length} messages were found");
        foreach (var type in messages)
        {
            var sent = (IProtoBuffData)Filler.Fill(type);
            var bytes = sent.toBytes();
            var received = (IProtoBuffData)Activator.CreateInstance(type)!;
            // Bytes before and after the message are ignored.
            byte[] packet = [7, 7, .. bytes, 7];
            // The result is the position behind the message, not the number of bytes read.
            Assert.Equal(2 + bytes.Length, received.fromBytes(packet, 2, bytes.Length));
            // Two nearly empty results would also be equal, so the message must have real content.
            Assert.True(bytes.Length > 5);
            Assert.Equal(Convert.ToHexString(bytes), Convert.ToHexString(received.toBytes()));
            // Equal bytes do not reveal a field that is neither written nor read, so the fields
            // are compared too.
            Assert.Null(Filler.FindDifference(sent, received, isReceived: true, type.Name));
        }
    }

    /// <summary>
    /// The first five rows contain only field 1 and show what absent fields hold. FFFFFFFF0F is
    /// 4,294,967,295, which becomes -1 in an int. If a field arrives twice, the last number counts,
    /// but lists are joined. 818004 is 65,537, of which a ushort keeps 1. The invalid UTF-8 byte FF
    /// becomes U+FFFD; the A and B behind it are letters of the text, because the escape takes
    /// exactly four digits.
    /// </summary>
    public static TheoryData<IProtoBuffData, string, Func<object, object?>, object?> ReadCases => new()
    {
        { new LoadAlreadyData(), "0801", m => ((LoadAlreadyData)m).MoveCost, 1.0 },
        { new SCFindMonster(), "0801", m => ((SCFindMonster)m).tag, -1 },
        { new SCModGoods(), "0801", m => ((SCModGoods)m).Goodsid, -1 },
        { new SpriteMoveData(), "0801", m => ((SpriteMoveData)m).pathString, null },
        { new SpriteHitedDataEx(), "0801", m => ((SpriteHitedDataEx)m).enemys!.Count, 0 },
        // A negative number may have only 32 bits. Fields may arrive in any order, or twice.
        { new SpriteMoveData(), "10FFFFFFFF0F", m => ((SpriteMoveData)m).mapCode, -1 },
        { new SpriteMoveData(), "20060805", m => ((SpriteMoveData)m).roleID, 5 },
        { new SpriteMoveData(), "08050806", m => ((SpriteMoveData)m).roleID, 6 },
        { new SpriteMoveData(), "52010552020607", m => ((SpriteMoveData)m).pathString, new[] { 5, 6, 7 } },
        { new MonsterData(), "50818004", m => ((MonsterData)m).AiControlType, (ushort)1 },
        { new MonsterData(), "1203FF4142", m => ((MonsterData)m).RoleName, "\uFFFDAB" },
        { new NewGoodsPackData(), "520911000000000000E03F", m => ((NewGoodsPackData)m).ExcellenceList![0].AttrID, 0 },
    };

    [Theory, MemberData(nameof(ReadCases))]
    public void Message_is_read_as_expected(IProtoBuffData message, string bytes, Func<object, object?> value, object? expected)
    {
        var data = Convert.FromHexString(bytes);
        Assert.Equal(data.Length, message.fromBytes(data, 0, data.Length));
        Assert.Equal(expected, value(message));
    }

    /// <summary>In each message the first field is 9. It is read before the error.</summary>
    public static TheoryData<IProtoBuffData, string, string> DamagedMessages => new()
    {
        { new SpriteNotifyOtherMoveData(), "0809 1001", "error!!!" },
        { new SCModGoods(), "0809 5001", "error!!!" },
        { new SCMapChange(), "0809 4001", "error!!!8" },
        { new WalletChargeReq(), "0809 2001", "error!!!4" },
        { new CS_QueryFuBen(), "0809 2001", "error!!!4" },
        { new SpriteMoveData(), "0809 0001", "error!!!" },
        { new SpriteMoveData(), "0809 1201", "int member from bytes error, type error!!!" },
        { new SpriteMoveData(), "0809 4A01", "long member from bytes error, type error!!!" },
        { new SpriteMoveData(), "0809 5001", "list member from bytes error, type error!!!" },
        { new LoadAlreadyData(), "0809 5001", "double from bytes error, type error!!!" },
        { new MonsterData(), "0809 1001", "string from bytes error, type error!!!" },
        { new SpriteMoveData(), "0809 48FFFFFFFFFFFFFFFFFF02", "long parse over flow, sign bit error!" },
        { new NewGoodsPackData(), "0809 5200", "size of dictionary KVPair's size > 32 or size <= 0" },
        { new NewGoodsPackData(), "0809 5220", "size of dictionary KVPair's size > 32 or size <= 0" },
        { new NewGoodsPackData(), "0809 520B1805", "size of dictionary KVPair's size > 32 or size <= 0" },
        // Numbers above 32 bits, and lists and texts that are cut off or have a wrong length.
        { new SpriteMoveData(), "0809 10FFFFFFFF1F", "" },
        { new SpriteMoveData(), "0809 1080808080808000", "" },
        { new SpriteMoveData(), "0809 1080", "" },
        { new SpriteMoveData(), "0809 52FFFFFFFF07", "" },
        { new SpriteMoveData(), "0809 52020102 52020102 520301", "" },
        { new MonsterData(), "0809 120541", "" },
        { new MonsterData(), "0809 12FFFFFFFFFFFFFFFFFF01", "" },
        { new MonsterData(), "0809 D201FFFFFF07", "" },
        { new LoadAlreadyData(), "0809 510000", "" },
    };

    /// <summary>
    /// The rows hold unknown field numbers, wrong wire types, bad sizes, and numbers, lists and
    /// texts that are too large or cut off. For example, 52FFFFFFFF07 is a list that claims
    /// 2,147,483,647 entries with nothing behind it. Some error texts end with the field number:
    /// 4001 has tag 64, which is field 8, hence error!!!8.
    /// </summary>
    [Theory, MemberData(nameof(DamagedMessages))]
    public void Damaged_message_throws_and_keeps_the_fields_before(IProtoBuffData message, string bytes, string error)
    {
        var data = Convert.FromHexString(bytes.Replace(" ", ""));
        var exception = Assert.ThrowsAny<Exception>(() => message.fromBytes(data, 0, data.Length));
        // An empty text in the table accepts any exception message.
        Assert.True(error == "" || error == exception.Message, exception.Message);
        // Relies on reflection returning the field with number 1 first, so moving that field in a
        // message breaks this check.
        Assert.Equal(9, message.GetType().GetFields()[0].GetValue(message));
    }

    [Fact]
    public void Unmarshal_returns_what_was_read_before_an_error()
    {
        // The bytes 64, 1 are field 8, at which fromBytes throws for this message. Unmarshal
        // catches that and returns the object with RoleID already set.
        var map = (SCMapChange)ProtoHelper.Unmarshal<SCMapChange>([8, 9, 64, 1], 0, 4);
        Assert.Equal(9, map.RoleID);
        // Null data with length 0 gives a new object with its constructor values, here 1.0.
        Assert.Equal(1.0, ((LoadAlreadyData)ProtoHelper.Unmarshal<LoadAlreadyData>(null, 0, 0)).MoveCost);
        Assert.Equal(0, ((SCMapChange)ProtoHelper.Unmarshal<SCMapChange>([], 0, 0)).RoleID);
    }
}
