using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Effects of drinking a wine.</summary>
[ProtoContract, Table("NiangJiu/Property", "AlcoholProperty")]
public sealed class PropertyVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Property = ""; // entries separated by |; those with three or more parts begin with a buff ID
    [ProtoMember(3)] public int Time;
    [ProtoMember(4)] public string HotExtended = "";
}

public sealed class ListPropertyVO : ProtBufList<PropertyVO>;

/// <summary>Effects of drinking wines.</summary>
public sealed class ConfigProperty : ListTable<ConfigProperty, PropertyVO>
{
    public List<PropertyVO>? ListPropertyVOCfg => Rows;

    public Dictionary<int, PropertyVO> DictPropertyVOCfg => RowsById;

    public PropertyVO? GetPropertyVODataById(int id) => Find(id);

    /// <summary>Returns the buffs that a wine gives.</summary>
    public List<int> GetAttrBufferTypeList(int id) =>
    [
        .. (RowsById.GetValueOrDefault(id)?.Property.Split('|') ?? []).Select(static entry => entry.Split(','))
            .Where(static parts => parts.Length > 2).Select(static parts => ConvertExt.SafeConvertToInt32(parts[0])),
    ];
}
