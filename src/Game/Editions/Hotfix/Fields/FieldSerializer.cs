using System.Reflection;

namespace XIL;

/// <summary>Converts the fields of script objects to bytes and back.</summary>
public static class FieldSerializer
{
    private static readonly Dictionary<Type, ITypeSerialize> Types = new()
    {
        [typeof(int)] = new IntType(),
        [typeof(uint)] = new UIntType(),
        [typeof(sbyte)] = new sByteType(),
        [typeof(byte)] = new ByteType(),
        [typeof(char)] = new CharType(),
        [typeof(short)] = new ShortType(),
        [typeof(ushort)] = new UShortType(),
        [typeof(long)] = new LongType(),
        [typeof(ulong)] = new ULongType(),
        [typeof(float)] = new FloatType(),
        [typeof(double)] = new DoubleType(),
        [typeof(string)] = new StrType(),
        [typeof(EngineObject)] = new ObjectType(),
        [typeof(int[])] = new ArrayIntType(),
        [typeof(uint[])] = new ArrayUIntType(),
        [typeof(sbyte[])] = new ArraySByteType(),
        [typeof(byte[])] = new ArrayByteType(),
        [typeof(char[])] = new ArrayCharType(),
        [typeof(short[])] = new ArrayShortType(),
        [typeof(ushort[])] = new ArrayUShortType(),
        [typeof(long[])] = new ArrayLongType(),
        [typeof(ulong[])] = new ArrayULongType(),
        [typeof(float[])] = new ArrayFloatType(),
        [typeof(double[])] = new ArrayDoubleType(),
        [typeof(string[])] = new ArrayStrType(),
        [typeof(EngineObject[])] = new ArrayObjectType(),
    };

    public static ITypeSerialize GetByType(FieldInfo field) => GetByType(field.FieldType);

    public static ITypeSerialize GetByType(Type type)
    {
        if (Types.TryGetValue(type, out var known))
            return known;
        if (type.IsSubclassOf(typeof(EngineObject)))
            return Types[typeof(EngineObject)];
        if (type.IsArray)
            return Types[type] = new ArrayAnyType(type.GetElementType()!);
        return Types[type] = IL.Help.isListType(type) ? new ListAnyType(type) : new AnyType(type);
    }

    public static ITypeSerialize GetByInstance(object value) => GetByType(value.GetType());

    public static FieldStream WriteTo(object value)
    {
        var stream = new FieldStream(new WRStream(), []);
        GetByInstance(value).WriteTo(value, stream);
        return stream;
    }

    public static void MergeFrom(object value, byte[] bytes, List<EngineObject?> objs)
    {
        try
        {
            var target = (object?)value;
            GetByInstance(value).MergeFrom(ref target, new FieldStream(new WRStream(bytes), objs));
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
        }
    }
}
