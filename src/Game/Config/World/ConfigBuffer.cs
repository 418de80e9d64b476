namespace Dawnmere.Game;

/// <summary>Buffs by ID. Unknown IDs are not logged.</summary>
public sealed class ConfigBuffer : ListTable<ConfigBuffer, BufferVO>
{
    public List<BufferVO>? ListBufferVOCfg => Rows;

    public Dictionary<int, BufferVO> DictBufferVOCfg => RowsById;

    public BufferVO? GetBufferVODataById(int id) => RowsById.GetValueOrDefault(id);

    public List<AttributeBufferData> AttributeBufferDataList { get; } = [];

    public bool AttributeBufferDataListContianType(int type) => AttributeBufferDataList.Exists(data => data.BufferType == type);

    public bool AttributeBufferDataListContianAttriType(int type, int attributeType, out AttributeBufferData? record)
    {
        record = AttributeBufferDataList.Find(data => data.BufferType == type && data.AttributeType == attributeType);
        return record != null;
    }
}
