using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>The rows of one table, read at the first question in whatever form they travel. A bad row is logged and passed over,
/// of a repeated key the first counts, and a table that is missing is looked for again only when another bundle has come.</summary>
/// <param name="file">Which of the files that <typeparamref name="TRow"/> declares; "" for the first.</param>
/// <param name="forget">For what others keep of the table: it comes anew.</param>
public class Table<TRow, TKey>(string file = "", Action? forget = null)
    where TRow : class, new()
    where TKey : notnull
{
    private readonly TableAttribute _table = TableAttribute.Of(typeof(TRow), file);
    private readonly List<TRow> _rows = [];
    private readonly Dictionary<TKey, TRow> _byKey = [];
    private readonly Dictionary<string, object> _derived = [];
    private Func<object, TKey>? _key;
    private bool _isFilled;
    private int _missedAt = -1;
    private int _age = Tables.Age;

    /// <summary>Whether the table was found, with rows or rightly without.</summary>
    public bool IsThere
    {
        get
        {
            if (_age != Tables.Age)
                Clear();
            if (!_isFilled && _missedAt != AssetBundleManager.Added)
                Read();
            return _isFilled;
        }
    }

    /// <summary>All rows in the order of the file.</summary>
    public List<TRow> Rows
    {
        get
        {
            Load();
            return _rows;
        }
    }

    public Dictionary<TKey, TRow> ByKey
    {
        get
        {
            Load();
            return _byKey;
        }
    }

    /// <summary>The row of a key, or null without a word.</summary>
    public TRow? Find(TKey key) => ByKey.GetValueOrDefault(key);

    /// <summary>What follows from the rows, such as a look-up by another column: worked out at the first question, and again when the table comes
    /// anew.</summary>
    /// <param name="name">Of the member that asks; each has its own.</param>
    public T Derived<T>(Func<List<TRow>, T> make, [CallerMemberName] string name = "") where T : class =>
        Known<T>(name) ?? Keep(name, make(_rows));

    /// <summary>The rows by another column. Of equal ones the first counts.</summary>
    public Dictionary<TOther, TRow> By<TOther>(Func<TRow, TOther> key, [CallerMemberName] string name = "") where TOther : notnull =>
        Known<Dictionary<TOther, TRow>>(name) ?? Keep(name, _rows.DistinctBy(key).ToDictionary(key));

    /// <summary>The same; of equal ones the last counts.</summary>
    public Dictionary<TOther, TRow> LastBy<TOther>(Func<TRow, TOther> key, [CallerMemberName] string name = "") where TOther : notnull =>
        Known<Dictionary<TOther, TRow>>(name) ?? Keep(name, _rows.AsEnumerable().Reverse().DistinctBy(key).ToDictionary(key));

    /// <summary>All rows that have the same in a column.</summary>
    public Dictionary<TOther, List<TRow>> ListsBy<TOther>(Func<TRow, TOther> key, [CallerMemberName] string name = "") where TOther : notnull =>
        Known<Dictionary<TOther, List<TRow>>>(name) ?? Keep(name, _rows.GroupBy(key).ToDictionary(static same => same.Key, static same => same.ToList()));

    /// <summary>Reads the table now, for those who do not want to wait for it later.</summary>
    public void Load() => _ = IsThere;

    /// <summary>Reads the table now, whether it was read before or not.</summary>
    public void Read()
    {
        _missedAt = AssetBundleManager.Added;
        switch (TableAttribute.FormOf(typeof(TRow)))
        {
            case TableEncoding.Document:
                XmlTable.Load(_table.File, _table.BundleOf(TableEncoding.Document), Fill);
                break;
            case TableEncoding.Delta:
                if (VOBinOperator.Load(_table.File, static () => (DeltaRow)(object)new TRow()) is { } coded)
                    Fill(coded, static row => (TRow)(object)row);
                else
                    XmlTable.Load(_table.File, Consts.GAME_RES_NAME_VO, Fill);
                break;
            case TableEncoding.List:
                if (XmlVOManager.ReadList<TRow>(_table.File) is { } rows)
                    Fill(rows, static row =>
                    {
                        (row as XmlRow)?.Complete();
                        return row;
                    });
                break;
            case var form:
                throw new NotSupportedException($"{typeof(TRow).Name} is {form}, which its own table reads");
        }
    }

    /// <summary>Fills the table from a document. One that is broken or without rows takes nothing away.</summary>
    public void Fill(string text)
    {
        List<XElement> rows;
        try
        {
            rows = XElement.Parse(text).ElementsList(_table.Row);
        }
        catch (FormatException error)
        {
            XmlTable.ReportBroken(_table.BundleOf(TableEncoding.Document), _table.File);
            OBDebug.LogException(error);
            return;
        }
        Fill(rows, ReadRow);
    }

    /// <summary>Forgets the rows; the next question reads them anew.</summary>
    public void Clear()
    {
        _rows.Clear();
        _byKey.Clear();
        _derived.Clear();
        forget?.Invoke();
        _isFilled = false;
        _missedAt = -1;
        _age = Tables.Age;
    }

    private T? Known<T>(string name) where T : class
    {
        Load();
        return (T?)_derived.GetValueOrDefault(name);
    }

    private T Keep<T>(string name, T derived) where T : class
    {
        _derived[name] = derived;
        return derived;
    }

    private void Fill<TSource>(List<TSource> sources, Func<TSource, TRow> make)
    {
        if (sources.Count == 0 && !_table.MayBeEmpty)
        {
            XmlTable.ReportBroken(_table.BundleOf(TableAttribute.FormOf(typeof(TRow))), _table.File);
            return;
        }
        Clear();
        _isFilled = true;
        for (var i = 0; i < sources.Count; i++)
            try
            {
                Add(make(sources[i]));
            }
            catch (Exception error)
            {
                OBDebug.LogError($"{_table.File}, row {i + 1} is passed over: {error.Message}");
            }
    }

    private static TRow ReadRow(XElement element)
    {
        var row = new TRow();
        ((IXmlVO)row).Load(element);
        return row;
    }

    private void Add(TRow row)
    {
        _rows.Add(row);
        if (_table.Key.Length > 0 && !_table.Key.Contains(' '))
        {
            var key = (_key ??= RowColumns.Of(typeof(TRow)).Key<TKey>(_table.Key))(row);
            if (!_byKey.TryAdd(key, row))
                OBDebug.LogError($"{_table.File} has the {_table.Key} {key} twice");
        }
    }
}

/// <summary>A table whose rows have numbers.</summary>
public sealed class Table<TRow>(string file = "", Action? forget = null) : Table<TRow, int>(file, forget)
    where TRow : class, new();

/// <summary>What all tables share.</summary>
internal static class Tables
{
    public static int Age { get; private set; }

    /// <summary>Every table is read anew at its next question.</summary>
    public static void Forget() => Age++;
}
