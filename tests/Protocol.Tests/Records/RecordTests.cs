using ProtoBuf;
using Server.Data;
using Xunit;

namespace Dawnmere.Protocol.Tests.Records;

public class RecordTests
{
    private static readonly Type[] Records = typeof(RoleData).Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(ProtoContractAttribute), false) && type.BaseType == typeof(object))
        .ToArray();

    [Fact]
    public void EveryRecordTravelsWithEveryFieldFilled()
    {
        Assert.True(Records.Length > 480, $"only {Records.Length} records were found");
        var faults = new List<string>();
        foreach (var record in Records)
        {
            try
            {
                var sent = Filler.Fill(record);
                if (Filler.Difference(sent, Travel(sent), received: true) is { } difference) faults.Add(record.Name + difference);
            }
            catch (Exception e)
            {
                faults.Add($"{record.Name}: {e.GetBaseException().Message}");
            }
        }
        Assert.Empty(faults);
    }

    private static object Travel(object record)
    {
        var stream = new MemoryStream();
        Serializer.NonGeneric.Serialize(stream, record);
        stream.Position = 0;
        return Serializer.NonGeneric.Deserialize(record.GetType(), stream);
    }
}
