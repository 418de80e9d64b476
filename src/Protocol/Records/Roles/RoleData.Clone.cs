using ProtoBuf.Meta;

namespace Server.Data;

public partial class RoleData
{
    // Normally zeros are not serialized, and the reader keeps the default. A copy made that way would turn level 0 into level 1. So this
    // model writes all values.
    private static readonly Lazy<RuntimeTypeModel> CloneModel = new(() =>
    {
        var model = RuntimeTypeModel.Create();
        model.UseImplicitZeroDefaults = false;
        model.Add(typeof(RoleData), true)[193].OverwriteList = true;
        return model;
    });

    /// <summary>Creates the serializers in advance. Otherwise the first login would take longer.</summary>
    public static void WarmUpSerializer()
    {
        var bytes = DataHelper.ObjectToBytes(new RoleData { RoleID = 1 });
        DataHelper.BytesToObject<RoleData>(bytes, 0, bytes.Length)?.Clone();
    }

    /// <summary>Returns a deep copy, without the fields that are not serialized.</summary>
    public RoleData Clone()
    {
        using var buffer = new MemoryStream();
        CloneModel.Value.Serialize(buffer, this);
        buffer.Position = 0;
        return CloneModel.Value.Deserialize<RoleData>(buffer);
    }
}
