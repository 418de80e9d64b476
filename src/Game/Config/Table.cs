using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>The rows of one table, loaded on first use, whatever their encoding. Rows that cannot be read are logged and skipped. Of a
/// repeated key the first row counts. A missing table is searched again only after another bundle has been added.</summary>
/// <param name="file">Which of the files declared by <typeparamref name="TRow"/>; "" for the first.</param>
/// <param name="forget">Called when the rows are dropped, so that callers can drop what they derived from them.</param>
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
    private int _bundleCountAtMiss = -1;
    private int _generation = Tables.Generation;

    /// <summary>Loads the table if necessary, and returns whether it was found.</summary>
    public bool IsLoaded
    {
        get
        {
            if (_generation != Tables.Generation)
                Clear();
            if (!_isFilled && _bundleCountAtMiss != AssetBundleManager.AddedCount)
                Reload();
            return _isFilled;
        }
    }

    /// <summary>All rows in file order.</summary>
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

    /// <summary>Returns the row with this key, or null. Nothing is logged.</summary>
    public TRow? Find(TKey key) => ByKey.GetValueOrDefault(key);

    /// <summary>Returns a value computed from the rows, such as a lookup by another column. It is cached until the table is loaded
    /// again.</summary>
    /// <param name="name">Cache key; by default the name of the calling member.</param>
    public T GetDerived<T>(Func<List<TRow>, T> make, [CallerMemberName] string name = "") where T : class =>
        FindDerived<T>(name) ?? StoreDerived(name, make(_rows));

    /// <summary>Returns the rows by another column. Of equal values the first row counts.</summary>
    public Dictionary<TOther, TRow> IndexBy<TOther>(Func<TRow, TOther> key, [CallerMemberName] string name = "") where TOther : notnull =>
        FindDerived<Dictionary<TOther, TRow>>(name) ?? StoreDerived(name, _rows.DistinctBy(key).ToDictionary(key));

    /// <summary>Returns the rows by another column. Of equal values the last row counts.</summary>
    public Dictionary<TOther, TRow> IndexByLast<TOther>(Func<TRow, TOther> key, [CallerMemberName] string name = "")
        where TOther : notnull =>
        FindDerived<Dictionary<TOther, TRow>>(name) ?? StoreDerived(name, _rows.AsEnumerable().Reverse().DistinctBy(key).ToDictionary(key));

    /// <summary>Groups the rows by the value of a column.</summary>
    public Dictionary<TOther, List<TRow>> GroupBy<TOther>(Func<TRow, TOther> key, [CallerMemberName] string name = "")
        where TOther : notnull =>
        FindDerived<Dictionary<TOther, List<TRow>>>(name)
            ?? StoreDerived(name, _rows.GroupBy(key).ToDictionary(static same => same.Key, static same => same.ToList()));

    /// <summary>Loads the table now, so that its first use does not have to wait.</summary>
    public void Load() => _ = IsLoaded;

    /// <summary>Loads the table, even if it is loaded already.</summary>
    public void Reload()
    {
        _bundleCountAtMiss = AssetBundleManager.AddedCount;
        switch (TableAttribute.EncodingOf(typeof(TRow)))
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
                throw new NotSupportedException($"{typeof(TRow).Name}: a table in the encoding {form} cannot be loaded here");
        }
    }

    /// <summary>Replaces all rows by those of an XML document. An invalid document leaves the current rows in place. So does one without
    /// rows, unless the table may be empty.</summary>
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

    /// <summary>Drops the rows. The next use loads them again.</summary>
    public void Clear()
    {
        _rows.Clear();
        _byKey.Clear();
        _derived.Clear();
        forget?.Invoke();
        _isFilled = false;
        _bundleCountAtMiss = -1;
        _generation = Tables.Generation;
    }

    private T? FindDerived<T>(string name) where T : class
    {
        Load();
        return (T?)_derived.GetValueOrDefault(name);
    }

    private T StoreDerived<T>(string name, T derived) where T : class
    {
        _derived[name] = derived;
        return derived;
    }

    private void Fill<TSource>(List<TSource> sources, Func<TSource, TRow> make)
    {
        if (sources.Count == 0 && !_table.MayBeEmpty)
        {
            XmlTable.ReportBroken(_table.BundleOf(TableAttribute.EncodingOf(typeof(TRow))), _table.File);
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
                OBDebug.LogError($"{_table.File}, row {i + 1} is skipped: {error.Message}");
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
            var key = (_key ??= RowColumns.Of(typeof(TRow)).KeyReader<TKey>(_table.Key))(row);
            if (!_byKey.TryAdd(key, row))
                OBDebug.LogError($"{_table.File} has the {_table.Key} {key} twice");
        }
    }
}

/// <summary>A table with a numeric key.</summary>
public sealed class Table<TRow>(string file = "", Action? forget = null) : Table<TRow, int>(file, forget)
    where TRow : class, new();

/// <summary>State shared by all tables.</summary>
internal static class Tables
{
    public static int Generation { get; private set; }

    /// <summary>Makes every table load again on its next use.</summary>
    public static void InvalidateAll() => Generation++;
}
