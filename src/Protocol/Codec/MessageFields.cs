/*
 * Lets a message describe its fields once, in IMessageFields.Fields, and uses that description to
 * measure, write and read it. Measure, Write and Read each create a MessageFields in one mode and
 * pass it by reference to Fields, which calls a method such as Int or String per field. These
 * calls share the position in _offset, so the struct must not be copied along the way. Write
 * measures first to size its buffer. Read keeps the current tag in _fieldNumber, and a field
 * method acts only if its number matches.
 */
namespace Dawnmere.Protocol;

/// <summary>Measures, writes or reads the fields of a message. Zeros, empty lists and null texts are not sent. When reading, a missing
/// field keeps its default value.</summary>
public partial struct MessageFields
{
    private enum Mode { Measure, Write, Read }

    /// <summary>Marks the end of the message. No tag contains this number.</summary>
    private const int NoField = int.MinValue;

    private readonly Mode _mode;
    private readonly byte[] _data;
    private readonly int _messageSize;
    private int _offset;
    /// <summary>
    /// Counts from the start of the message, while _offset is a position in _data. A message of 20
    /// bytes at offset 100 ends at _bytesRead 20 and _offset 120.
    /// </summary>
    private int _bytesRead;
    private int _fieldNumber;
    private int _wireType;

    private MessageFields(Mode mode, byte[] data, int offset = 0, int messageSize = 0)
    {
        _mode = mode;
        _data = data;
        _offset = offset;
        _messageSize = messageSize;
    }

    public static int Measure(IMessageFields message)
    {
        var fields = new MessageFields(Mode.Measure, []);
        message.Fields(ref fields);
        return fields._offset;
    }

    public static byte[] Write(IMessageFields message)
    {
        var size = Measure(message);
        if (size == 0) return [];
        // The array is not zeroed, so the second pass must fill exactly the measured size. Fields
        // must therefore make the same calls with the same values in both passes.
        var fields = new MessageFields(Mode.Write, GC.AllocateUninitializedArray<byte>(size));
        message.Fields(ref fields);
        return fields._data;
    }

    /// <summary>Reads a message. One pass is enough if the fields are in order. Each step back in the order needs another pass.</summary>
    public static int Read(IMessageFields message, byte[] data, int offset, int count)
    {
        // Without any bytes there is no tag to read, and the message keeps its current values.
        if (count < 1) return offset;
        var fields = new MessageFields(Mode.Read, data, offset, count);
        fields.NextTag();
        // If Fields lists 1, 2, 3 and the data holds 1, 3, 2, the first pass reads 1 and 3 and the
        // second reads 2.
        while (fields._fieldNumber != NoField)
        {
            var before = fields._offset;
            message.Fields(ref fields);
            // The current tag was consumed before the pass began. An unchanged offset thus means
            // that no field method accepted its number, and another pass would repeat this
            // forever.
            if (fields._offset == before) throw new ArgumentException(message.UnknownField(fields._fieldNumber));
        }
        return fields._offset;
    }

    public void Int(int field, ref int value)
    {
        if (_mode == Mode.Read)
        {
            if (field != _fieldNumber) return;
            value = ProtoUtil.IntMemberFromBytes(_data, _wireType, ref _offset, ref _bytesRead);
            // Loading the next tag here lets a later call in the same pass match it.
            NextTag();
        }
        else if (_mode == Mode.Write) ProtoUtil.IntMemberToBytes(_data, field, ref _offset, value, true, 0);
        else _offset += ProtoUtil.GetIntSize(value, true, field, true, 0);
    }

    /// <summary>
    /// Measuring and writing go through Int with a widened copy. Reading cannot, because Int would
    /// store the result in that copy and value would stay unchanged.
    /// </summary>
    public void UShort(int field, ref ushort value)
    {
        int number = value;
        if (_mode != Mode.Read) Int(field, ref number);
        else if (field == _fieldNumber)
        {
            // In an unchecked context the cast keeps the low 16 bits, so 65537 becomes 1.
            value = (ushort)ProtoUtil.IntMemberFromBytes(_data, _wireType, ref _offset, ref _bytesRead);
            NextTag();
        }
    }

    public void Long(int field, ref long value)
    {
        if (_mode == Mode.Read)
        {
            if (field != _fieldNumber) return;
            value = ProtoUtil.LongMemberFromBytes(_data, _wireType, ref _offset, ref _bytesRead);
            NextTag();
        }
        else if (_mode == Mode.Write) ProtoUtil.LongMemberToBytes(_data, field, ref _offset, value, true, 0);
        else _offset += ProtoUtil.GetLongSize(value, true, field, true, 0);
    }

    public void Double(int field, ref double value)
    {
        if (_mode == Mode.Read)
        {
            if (field != _fieldNumber) return;
            value = ProtoUtil.DoubleMemberFromBytes(_data, _wireType, ref _offset, ref _bytesRead);
            NextTag();
        }
        else if (_mode == Mode.Write) ProtoUtil.DoubleMemberToBytes(_data, field, ref _offset, value, true, 0);
        else _offset += ProtoUtil.GetDoubleSize(value, true, field, true, 0);
    }

    public void String(int field, ref string value)
    {
        if (_mode == Mode.Read)
        {
            if (field != _fieldNumber) return;
            value = ProtoUtil.StringMemberFromBytes(_data, _wireType, ref _offset, ref _bytesRead);
            NextTag();
        }
        else if (_mode == Mode.Write) ProtoUtil.StringMemberToBytes(_data, field, ref _offset, value);
        else _offset += ProtoUtil.GetStringSize(value, true, field);
    }

    public void Ints(int field, ref List<int>? list)
    {
        if (_mode == Mode.Read)
        {
            if (field != _fieldNumber) return;
            list = ProtoUtil.ListIntFromBytes(_data, _wireType, ref _offset, ref _bytesRead, list);
            NextTag();
        }
        else if (_mode == Mode.Write) ProtoUtil.ListIntToBytes(_data, field, ref _offset, list);
        else _offset += ProtoUtil.GetListIntBytesSize(list, true, field);
    }

    public void Messages<T>(int field, ref List<T>? list) where T : IProtoBuffDataEx, new()
    {
        if (_mode == Mode.Read)
        {
            if (field != _fieldNumber) return;
            // The list is created only once a matching field arrives, so a null list stays null if
            // the field is absent.
            ProtoUtil.ListMemberFromBytes(list ??= [], _data, _wireType, ref _offset, ref _bytesRead);
            NextTag();
        }
        else if (_mode == Mode.Write) ProtoUtil.ListToBytes(list, field, ref _offset, _data);
        else _offset += ProtoUtil.GetListBytesSize(list, true, field);
    }

    private void NextTag()
    {
        // At the end of the message NoField matches no field method, so the rest of the pass does
        // nothing and the loop in Read stops.
        if (_bytesRead < _messageSize) ProtoUtil.GetTag(_data, ref _offset, ref _fieldNumber, ref _wireType, ref _bytesRead);
        else _fieldNumber = NoField;
    }
}
