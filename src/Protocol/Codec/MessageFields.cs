namespace Dawnmere.Protocol;

/// <summary>
/// Goes through the fields of a message to add up their size, to write them or to read them. Zeros, empty lists and
/// texts that are null are not sent; a field that does not come keeps what the new message started with.
/// </summary>
public partial struct MessageFields
{
    private enum Work { Measure, Write, Read }

    /// <summary>No tag gives this number.</summary>
    private const int NoField = int.MinValue;

    private readonly Work work;
    private readonly byte[] data;
    private readonly int count;
    private int offset;
    private int consumed;
    private int number;
    private int wireType;

    private MessageFields(Work work, byte[] data, int offset = 0, int count = 0)
    {
        this.work = work;
        this.data = data;
        this.offset = offset;
        this.count = count;
    }

    public static int Measure(IMessageFields message)
    {
        var fields = new MessageFields(Work.Measure, []);
        message.Fields(ref fields);
        return fields.offset;
    }

    public static byte[] Write(IMessageFields message)
    {
        var size = Measure(message);
        if (size == 0) return [];
        var fields = new MessageFields(Work.Write, GC.AllocateUninitializedArray<byte>(size));
        message.Fields(ref fields);
        return fields.data;
    }

    /// <summary>
    /// Fields mostly come in order, so one walk through the message reads them all; what comes out of order waits for
    /// the next walk.
    /// </summary>
    public static int Read(IMessageFields message, byte[] data, int offset, int count)
    {
        if (count < 1) return offset;
        var fields = new MessageFields(Work.Read, data, offset, count);
        fields.NextTag();
        while (fields.number != NoField)
        {
            var before = fields.offset;
            message.Fields(ref fields);
            if (fields.offset == before) throw new ArgumentException(message.UnknownField(fields.number));
        }
        return fields.offset;
    }

    public void Int(int field, ref int value)
    {
        if (work == Work.Read)
        {
            if (field != number) return;
            value = ProtoUtil.IntMemberFromBytes(data, wireType, ref offset, ref consumed);
            NextTag();
        }
        else if (work == Work.Write) ProtoUtil.IntMemberToBytes(data, field, ref offset, value, true, 0);
        else offset += ProtoUtil.GetIntSize(value, true, field, true, 0);
    }

    public void Long(int field, ref long value)
    {
        if (work == Work.Read)
        {
            if (field != number) return;
            value = ProtoUtil.LongMemberFromBytes(data, wireType, ref offset, ref consumed);
            NextTag();
        }
        else if (work == Work.Write) ProtoUtil.LongMemberToBytes(data, field, ref offset, value, true, 0);
        else offset += ProtoUtil.GetLongSize(value, true, field, true, 0);
    }

    public void Double(int field, ref double value)
    {
        if (work == Work.Read)
        {
            if (field != number) return;
            value = ProtoUtil.DoubleMemberFromBytes(data, wireType, ref offset, ref consumed);
            NextTag();
        }
        else if (work == Work.Write) ProtoUtil.DoubleMemberToBytes(data, field, ref offset, value, true, 0);
        else offset += ProtoUtil.GetDoubleSize(value, true, field, true, 0);
    }

    public void String(int field, ref string value)
    {
        if (work == Work.Read)
        {
            if (field != number) return;
            value = ProtoUtil.StringMemberFromBytes(data, wireType, ref offset, ref consumed);
            NextTag();
        }
        else if (work == Work.Write) ProtoUtil.StringMemberToBytes(data, field, ref offset, value);
        else offset += ProtoUtil.GetStringSize(value, true, field);
    }

    public void Ints(int field, ref List<int>? list)
    {
        if (work == Work.Read)
        {
            if (field != number) return;
            list = ProtoUtil.ListIntFromBytes(data, wireType, ref offset, ref consumed, list);
            NextTag();
        }
        else if (work == Work.Write) ProtoUtil.ListIntToBytes(data, field, ref offset, list);
        else offset += ProtoUtil.GetListIntBytesSize(list, true, field);
    }

    public void Messages<T>(int field, ref List<T>? list) where T : IProtoBuffDataEx, new()
    {
        if (work == Work.Read)
        {
            if (field != number) return;
            ProtoUtil.ListMemberFromBytes(list ??= [], data, wireType, ref offset, ref consumed);
            NextTag();
        }
        else if (work == Work.Write) ProtoUtil.ListToBytes(list, field, ref offset, data);
        else offset += ProtoUtil.GetListBytesSize(list, true, field);
    }

    private void NextTag()
    {
        if (consumed < count) ProtoUtil.GetTag(data, ref offset, ref number, ref wireType, ref consumed);
        else number = NoField;
    }
}
