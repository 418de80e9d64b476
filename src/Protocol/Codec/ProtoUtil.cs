using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Dawnmere.Protocol;

/// <summary>Binary format of message fields. Numbers and texts are encoded as in Protocol Buffers. A list is one field that begins with the
/// number of items, not of bytes.</summary>
public static partial class ProtoUtil
{
    private const int Varint = 0;
    private const int Fixed64 = 1;
    private const int LengthDelimited = 2;

    /// <summary>In bytes.</summary>
    private const int MaxVarintSize = 10;

    private const int MaxFieldOfOneByteTag = 15;

    public static int CalcIntSize(int val) => VarintSize(val);

    public static int GetIntSize(int val, bool calcMember, int protoMember, bool useDef, int defval) =>
        useDef && val == defval ? 0 : TagSize(calcMember, protoMember) + VarintSize(val);

    public static int GetLongSize(long val, bool calcMember, int protoMember, bool useDef, long defval) =>
        useDef && val == defval ? 0 : TagSize(calcMember, protoMember) + VarintSize(val);

    public static int GetDoubleSize(double val, bool calcMember, int protoMember, bool useDef, double defval) =>
        useDef && val == defval ? 0 : TagSize(calcMember, protoMember) + sizeof(double);

    public static int GetStringSize(string? val, bool calcMember, int protoMember)
    {
        if (val is null) return 0;
        var size = Encoding.UTF8.GetByteCount(val);
        return TagSize(calcMember, protoMember) + VarintSize(size) + size;
    }

    public static int GetListIntBytesSize(List<int>? lst, bool calcMember, int protoMember)
    {
        if (lst is null or []) return 0;
        var size = TagSize(calcMember, protoMember) + VarintSize(lst.Count);
        foreach (var item in CollectionsMarshal.AsSpan(lst)) size += VarintSize(item);
        return size;
    }

    public static int GetListBytesSize<T>(List<T>? lst, bool calcMember, int protoMember) where T : IProtoBuffDataEx
    {
        if (lst is null or []) return 0;
        var size = TagSize(calcMember, protoMember) + VarintSize(lst.Count);
        foreach (var item in lst)
        {
            var itemSize = item.getBytesSize();
            size += VarintSize(itemSize) + itemSize;
        }
        return size;
    }

    public static int GetDictionaryMemberHeader(int fieldnumber) => Tag(fieldnumber, LengthDelimited);

    private static int Tag(int fieldnumber, int wireType) => fieldnumber << 3 | wireType;

    private static int TagSize(bool isIncluded, int fieldnumber)
    {
        if (!isIncluded) return 0;
        return fieldnumber <= MaxFieldOfOneByteTag ? 1 : 2;
    }

    /// <summary>Returns the size of a number in bytes. Each byte holds 7 bits, so a negative number takes 10 bytes.</summary>
    private static int VarintSize(long val) => (BitOperations.Log2((ulong)val | 1) * 9 + 73) >> 6;
}
