using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The columns of a row class, in field order.</summary>
public sealed class RowColumns
{
    private static readonly ConcurrentDictionary<Type, RowColumns> Cache = new();

    private readonly Lazy<Action<object, TrdGoodVOPairs>> _fromSlots;

    private RowColumns(Type row)
    {
        All = [.. Fields(row, row.IsAbstract ? null : Activator.CreateInstance(row))];
        _fromSlots = new(() => Compile(row, All.Where(static column => column.Index >= 0)));
    }

    public IReadOnlyList<Column> All { get; }

    public static RowColumns Of(Type row) => Cache.GetOrAdd(row, static row => new RowColumns(row));

    public void Fill(object row, XElement element)
    {
        foreach (var column in All)
            if (!column.IsReadByRow)
                column.Field.SetValue(row, CellConverter.Read(element.ParseStr(column.Name, out var cell) ? cell : null, column));
    }

    /// <summary>Returns a function that reads the key column of a row.</summary>
    public Func<object, TKey> KeyReader<TKey>(string name)
    {
        var column = All.FirstOrDefault(column => column.Name == name && column.Field.FieldType == typeof(TKey)) ??
            throw new InvalidOperationException($"no column \"{name}\" of the type {typeof(TKey).Name}");
        return row => (TKey)column.Field.GetValue(row)!;
    }

    /// <summary>Fills a row from the values of a delta-encoded record. Compiled once per class, because the largest tables have tens of
    /// thousands of rows.</summary>
    public void Fill(object row, TrdGoodVOPairs slots) => _fromSlots.Value(row, slots);

    /// <param name="fresh">A new row; its field values are the defaults for missing cells.</param>
    private static IEnumerable<Column> Fields(Type row, object? fresh)
    {
        foreach (var column in row.BaseType == typeof(object) || row.BaseType == null ? [] : Fields(row.BaseType, fresh))
            yield return column;
        const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var field in row.GetFields(OwnFields))
        {
            var column = field.GetCustomAttribute<ColumnAttribute>();
            if (column == null && !field.IsDefined(typeof(ProtoMemberAttribute)) && !field.IsDefined(typeof(BitAttribute)))
                continue;
            column ??= new ColumnAttribute();
            var initial = fresh == null ? null : field.GetValue(fresh);
            yield return new Column(field, column.Name ?? field.Name, column.Index, column.IsReadByRow,
                CellConverter.DefaultOf(initial, column.DefaultNumber));
        }
    }

    /// <summary>Generates a method that copies each column's value into its field.</summary>
    private static Action<object, TrdGoodVOPairs> Compile(Type row, IEnumerable<Column> columns)
    {
        var method = new DynamicMethod("Fill" + row.Name, null, [typeof(object), typeof(TrdGoodVOPairs)], row.Module, skipVisibility: true);
        var il = method.GetILGenerator();
        foreach (var column in columns)
        {
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Ldc_I4, column.Index);
            il.Emit(OpCodes.Call, CellConverter.SlotReader(column));
            il.Emit(OpCodes.Stfld, column.Field);
        }
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, TrdGoodVOPairs>>();
    }

    /// <param name="IsReadByRow">The row class parses this column itself.</param>
    /// <param name="DefaultValue">Used if the cell is missing or, for numbers, cannot be parsed.</param>
    public sealed record Column(FieldInfo Field, string Name, int Index, bool IsReadByRow, object? DefaultValue);
}
