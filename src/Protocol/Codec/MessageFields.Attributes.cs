/*
 * Handles a list of attributes in each mode of the struct, with one nested entry per attribute.
 * Attributes adds up entry sizes when measuring, passes each item to WriteAttribute when writing,
 * and collects the results of ReadAttribute when reading. The measured sizes must equal the bytes
 * written, because they set the size of the buffer.
 */
namespace Dawnmere.Protocol;

/// <summary>Serializes the extra attributes of an item as map entries: attribute ID and value.</summary>
public partial struct MessageFields
{
    private const int KeyField = 1;
    private const int ValueField = 2;
    private const int MaxEntrySize = 31;

    /// <summary>Size in bytes of everything in an entry except the key: the tag and length of the entry, both inner tags and the
    /// value.</summary>
    private const int EntrySizeWithoutKey = 12;

    public void Attributes(int field, ref List<ExAttrData>? list)
    {
        if (_mode == Mode.Read)
        {
            // ReadAttribute leaves an inner field number in _fieldNumber, so NextTag must load the
            // next outer tag before the loop tests it again.
            while (field == _fieldNumber)
            {
                (list ??= []).Add(ReadAttribute());
                NextTag();
            }
            return;
        }
        foreach (var attribute in list ?? [])
            if (_mode == Mode.Write) WriteAttribute(field, attribute);
            else _offset += EntrySizeWithoutKey + ProtoUtil.CalcIntSize(attribute.AttrID);
    }

    private void WriteAttribute(int field, ExAttrData attribute)
    {
        // EntrySizeWithoutKey is 1 + 1 + 1 + 1 + 8 bytes. That leaves one byte for this tag, so
        // field must not exceed 15.
        _offset += ProtoUtil.IntToBytes(_data, _offset, ProtoUtil.GetDictionaryMemberHeader(field));
        var length = _offset++;
        ProtoUtil.IntMemberToBytes(_data, KeyField, ref _offset, attribute.AttrID, false, 0);
        ProtoUtil.DoubleMemberToBytes(_data, ValueField, ref _offset, attribute.AttrValue, false, 0);
        // The length is known only now. For a one-byte key with the entry at 0, length is 1 and
        // _offset is 13, which gives 11.
        _data[length] = (byte)(_offset - length - 1);
    }

    private ExAttrData ReadAttribute()
    {
        var attribute = new ExAttrData();
        if (ProtoUtil.IntFromBytes(_data, ref _offset, ref _bytesRead) is < 1 or > MaxEntrySize) throw InvalidEntryError();
        ProtoUtil.GetTag(_data, ref _offset, ref _fieldNumber, ref _wireType, ref _bytesRead);
        if (_fieldNumber == KeyField)
        {
            attribute.AttrID = ProtoUtil.IntMemberFromBytes(_data, _wireType, ref _offset, ref _bytesRead);
            ProtoUtil.GetTag(_data, ref _offset, ref _fieldNumber, ref _wireType, ref _bytesRead);
        }
        // An entry without a key keeps the default AttrID, but one without a value is rejected.
        if (_fieldNumber != ValueField) throw InvalidEntryError();
        attribute.AttrValue = ProtoUtil.DoubleMemberFromBytes(_data, _wireType, ref _offset, ref _bytesRead);
        return attribute;
    }

    private static ArgumentException InvalidEntryError() => new("size of dictionary KVPair's size > 32 or size <= 0");
}
