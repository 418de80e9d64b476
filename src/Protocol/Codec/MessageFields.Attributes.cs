namespace Dawnmere.Protocol;

/// <summary>Each attribute of goods is a field of its own: the entry of a map, with the id as key.</summary>
public partial struct MessageFields
{
    private const int KeyField = 1;
    private const int ValueField = 2;
    private const int LongestEntry = 31;

    /// <summary>Tag and length, the key's tag, the value's tag and the value.</summary>
    private const int EntrySizeWithoutKey = 12;

    public void Attributes(int field, ref List<ExAttrData>? list)
    {
        if (work == Work.Read)
        {
            while (field == number)
            {
                (list ??= []).Add(ReadAttribute());
                NextTag();
            }
            return;
        }
        foreach (var attribute in list ?? [])
            if (work == Work.Write) WriteAttribute(field, attribute);
            else offset += EntrySizeWithoutKey + ProtoUtil.CalcIntSize(attribute.AttrID);
    }

    private void WriteAttribute(int field, ExAttrData attribute)
    {
        offset += ProtoUtil.IntToBytes(data, offset, ProtoUtil.GetDictionaryMemberHeader(field));
        var length = offset++;
        ProtoUtil.IntMemberToBytes(data, KeyField, ref offset, attribute.AttrID, false, 0);
        ProtoUtil.DoubleMemberToBytes(data, ValueField, ref offset, attribute.AttrValue, false, 0);
        data[length] = (byte)(offset - length - 1);
    }

    private ExAttrData ReadAttribute()
    {
        var attribute = new ExAttrData();
        if (ProtoUtil.IntFromBytes(data, ref offset, ref consumed) is < 1 or > LongestEntry) throw BadEntry();
        ProtoUtil.GetTag(data, ref offset, ref number, ref wireType, ref consumed);
        if (number == KeyField)
        {
            attribute.AttrID = ProtoUtil.IntMemberFromBytes(data, wireType, ref offset, ref consumed);
            ProtoUtil.GetTag(data, ref offset, ref number, ref wireType, ref consumed);
        }
        if (number != ValueField) throw BadEntry();
        attribute.AttrValue = ProtoUtil.DoubleMemberFromBytes(data, wireType, ref offset, ref consumed);
        return attribute;
    }

    private static ArgumentException BadEntry() => new("size of dictionary KVPair's size > 32 or size <= 0");
}
