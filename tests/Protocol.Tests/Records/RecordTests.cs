using ProtoBuf;
using Server.Data;
using Vrel.Contract;
using Xunit;

namespace Dawnmere.Protocol.Tests.Records;

/// <summary>The binary format of records, and the defaults of missing fields.</summary>
public class RecordTests
{
    private static readonly Type[] Records = typeof(RoleData).Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(ProtoContractAttribute), false) && type.BaseType == typeof(object))
        .ToArray();

    [Fact]
    public void All_fields_of_all_records_are_serialized()
    {
        Assert.True(Records.Length > 480, $"only {Records.Length} records were found");
        var errors = new List<string>();
        foreach (var record in Records)
        {
            try
            {
                var sent = Filler.Fill(record);
                var received = Read(record, Write(sent));
                if (Filler.FindDifference(sent, received, isReceived: true) is { } difference)
                    errors.Add(record.Name + difference);
            }
            catch (Exception e)
            {
                errors.Add($"{record.Name}: {e.GetBaseException().Message}");
            }
        }
        Assert.Empty(errors);
    }

    public static TheoryData<object, string> SerializedRecords => new()
    {
        // Zeros and null are omitted, but not an empty text or a required zero.
        { new HeroData { RoleID = 3, BDSkills = "" }, "0803 5200" },
        { new NPCTaskState(), "" },
        { new CMD_SPR_NVSHEN_BATTLE_C2S { nNvShenID = 2 }, "0800 1002" },
        // Default values are sent like any other value.
        { new EquipJewelData { binding = 1 }, "08FFFFFFFFFFFFFFFFFF01 1001" },
        { new SpcPushResult { MpcPushedList = [new() { time = 1 }, new() { time = 2 }] }, "3A021001 3A021002" },
        { new TanHeData { list = [], param = 300 }, "28AC02" },
        { new TieShenMiShuSendData { functions = [0, 300] }, "1000 10AC02" },
        { new TaoZhuangData { TaoZhuangIDs = new() { [5] = 200 } }, "1205080510C801" },
    };

    [Theory, MemberData(nameof(SerializedRecords))]
    public void Record_is_written_as_expected(object record, string bytes) =>
        Assert.Equal(bytes.Replace(" ", ""), Convert.ToHexString(Write(record)));

    public static TheoryData<Type, string, Func<object, object?>, object?> ReadCases => new()
    {
        { typeof(RoleData), "0801", r => ((RoleData)r).Level, 1 },
        { typeof(RoleData), "0801", r => ((RoleData)r).listDivine, new[] { -1, -1 } },
        { typeof(RoleData), "880C05 880C06", r => ((RoleData)r).listDivine, new[] { -1, -1, 5, 6 } },
        { typeof(LingYuData), "1002", r => ((LingYuData)r).Type, -1 },
        { typeof(Pro_ZhuZai_Equip_Info), "0801", r => ((Pro_ZhuZai_Equip_Info)r).ZhuZaiEquip.Level, 0 },
        { typeof(TieShenMiShuSendData), "1203 00AC02", r => ((TieShenMiShuSendData)r).functions, new[] { 0, 300 } },
        { typeof(TieShenMiShuSendData), "1001 9A3F00 1002", r => ((TieShenMiShuSendData)r).functions, new[] { 1, 2 } },
        { typeof(LongCollection), "0A0408021005 0A0408021009", r => ((LongCollection)r)[2], 9L },
        { typeof(LongCollection), "0A020802", r => ((LongCollection)r).MoneyDict!.Count, 1 },
    };

    [Theory, MemberData(nameof(ReadCases))]
    public void Record_is_read_as_expected(
        Type record, string bytes, Func<object, object?> value, object? expected) =>
        Assert.Equal(expected, value(Read(record, Convert.FromHexString(bytes.Replace(" ", "")))));

    public static TheoryData<object?, object?> Defaults => new()
    {
        { new RoleData().HorseDbID, -1L },
        { new RoleData().LevelLock, -1 },
        { new RoleEquipData().Occupation, -1 },
        { new ZuoQiData().ZuoqiId, 1 },
        { new ShenQiData().Step, 1 },
        { new ShieldData().Level, 1 },
        { new MailData().ReadTime, "1900-01-01 12:00:00" },
        { new MarriageData().byMarrytype, (sbyte)-1 },
        { new BangHuiZhaoJiLoginData().toY, -1 },
        { new BangHuiLingDiItemData().AwardFetchDay, -1 },
        { new GoodsData().BaoDianIndex, -1 },
        { new BufferData().IsRefresh, true },
        { new KuaFuServerLoginData().GameType, 1 },
        { new ServerVerifySIDData().strCM, "1" },
        { new FuBenTongGuanData().AwardRate, 1 },
    };

    [Theory, MemberData(nameof(Defaults))]
    public void New_record_has_the_expected_default(object? value, object? expected) => Assert.Equal(expected, value);

    private static byte[] Write(object record)
    {
        var stream = new MemoryStream();
        Serializer.NonGeneric.Serialize(stream, record);
        return stream.ToArray();
    }

    private static object Read(Type record, byte[] bytes) =>
        Serializer.NonGeneric.Deserialize(record, new MemoryStream(bytes));
}
