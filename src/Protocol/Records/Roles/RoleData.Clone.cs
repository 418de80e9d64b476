using ProtoBuf.Meta;

namespace Server.Data;

public partial class RoleData
{
    // On the wire a zero is left out and the reader keeps what a new record starts with, so a copy made that way would
    // turn level 0 into level 1. A copy writes every value.
    private static readonly Lazy<RuntimeTypeModel> CloneModel = new(() =>
    {
        var model = RuntimeTypeModel.Create();
        model.UseImplicitZeroDefaults = false;
        model.Add(typeof(RoleData), true)[193].OverwriteList = true;
        return model;
    });

    /// <summary>The first record of this size takes half a second to read and to copy: let it happen while nobody waits.</summary>
    public static void WarmUpSerializer()
    {
        var bytes = DataHelper.ObjectToBytes(new RoleData { RoleID = 1 });
        DataHelper.BytesToObject<RoleData>(bytes, 0, bytes.Length)?.Clone();
    }

    /// <summary>A copy that shares nothing with this record. What is never sent is not copied.</summary>
    public RoleData Clone()
    {
        using var buffer = new MemoryStream();
        CloneModel.Value.Serialize(buffer, this);
        buffer.Position = 0;
        return CloneModel.Value.Deserialize<RoleData>(buffer);
    }
}
