using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The columns of a row class in the order of its fields. Filling a row is compiled once for each class,
/// since the large tables fill tens of thousands.</summary>
public sealed class RowColumns
{
    private static readonly ConcurrentDictionary<Type, RowColumns> Known = new();

    private readonly Lazy<Action<object, XElement>> _fromXml;
    private readonly Lazy<Action<object, TrdGoodVOPairs>> _fromSlots;

    private RowColumns(Type row)
    {
        All = [.. Fields(row)];
        _fromXml = new(() => Compile<XElement>(row, All, (il, column) =>
        {
            il.Emit(OpCodes.Ldstr, column.Name);
            if (column.Field.FieldType.IsPrimitive)
                il.Emit(OpCodes.Ldc_I4, column.Missing);
            return Reader("FromAttribute", column);
        }));
        _fromSlots = new(() => Compile<TrdGoodVOPairs>(row, All.Where(static column => column.Index >= 0), (il, column) =>
        {
            il.Emit(OpCodes.Ldc_I4, column.Index);
            return Reader("FromSlot", column);
        }));
    }

    public IReadOnlyList<Column> All { get; }

    public static RowColumns Of(Type row) => Known.GetOrAdd(row, static row => new RowColumns(row));

    public void Fill(object row, XElement element) => _fromXml.Value(row, element);

    public void Fill(object row, TrdGoodVOPairs slots) => _fromSlots.Value(row, slots);

    /// <summary>Column names with their numbers in the delta-coded form, in ascending order.</summary>
    public Dictionary<string, int> Indexes(params ReadOnlySpan<(string Name, int Index)> unused)
    {
        var indexes = new List<(string Name, int Index)>(unused.ToArray());
        foreach (var column in All)
            if (column.Index >= 0)
                indexes.Add((column.Name, column.Index));
        return indexes.OrderBy(static entry => entry.Index).ToDictionary(static entry => entry.Name, static entry => entry.Index);
    }

    private static IEnumerable<Column> Fields(Type row)
    {
        var own = row.BaseType == typeof(object) || row.BaseType == null ? [] : Fields(row.BaseType);
        return own.Concat(row
            .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(static field => field.IsDefined(typeof(ColumnAttribute)) || field.IsDefined(typeof(ProtoMemberAttribute)))
            .Select(static field =>
            {
                var column = field.GetCustomAttribute<ColumnAttribute>();
                return new Column(field, column?.Name ?? field.Name, column?.Index ?? -1, column?.Missing ?? -1);
            }));
    }

    /// <summary>One method that reads every column from the source and stores it in its field.</summary>
    private static Action<object, TSource> Compile<TSource>(
        Type row, IEnumerable<Column> columns, Func<ILGenerator, Column, MethodInfo> load)
    {
        var method = new DynamicMethod("Fill" + row.Name, null, [typeof(object), typeof(TSource)], row.Module, skipVisibility: true);
        var il = method.GetILGenerator();
        foreach (var column in columns)
        {
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Call, load(il, column));
            il.Emit(OpCodes.Stfld, column.Field);
        }
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, TSource>>();
    }

    /// <summary>The one reader of that name that yields the column's type.</summary>
    private static MethodInfo Reader(string prefix, Column column) =>
        typeof(RowValues).GetMethods(BindingFlags.Static | BindingFlags.Public)
            .FirstOrDefault(method => method.Name.StartsWith(prefix, StringComparison.Ordinal) && method.ReturnType == column.Field.FieldType) ??
        throw new NotSupportedException($"a column cannot be {column.Field.FieldType}: {column.Field.DeclaringType}.{column.Field.Name}");

    public sealed record Column(FieldInfo Field, string Name, int Index, int Missing);
}
