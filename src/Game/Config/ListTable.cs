using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>A table that is asked through its one instance and registered, so that it can be dropped and read anew.</summary>
/// <typeparam name="T">The table itself.</typeparam>
/// <typeparam name="TRow">Its rows.</typeparam>
/// <typeparam name="TKey">What a row is found by.</typeparam>
public abstract class ListTable<T, TRow, TKey> : Configbase<T>, IConfig
    where T : ListTable<T, TRow, TKey>, new()
    where TRow : class, new()
    where TKey : notnull
{
    public ClearType XmlClearType { get; set; }

    protected Table<TRow, TKey> Table { get; } = new();

    /// <summary>The rows in the order of the file, or null when the table is missing.</summary>
    protected List<TRow>? Rows => Table.IsThere ? Table.Rows : null;

    protected Dictionary<TKey, TRow> RowsById => Table.ByKey;

    public virtual void InitConfig()
    {
        XmlClearType = ClearType.ClearOnChangeScene;
        ConfigManager.AddConfig(this);
    }

    public virtual void ClearData()
    {
        ConfigManager.RemoveConfig(this);
        ClearInstance();
    }

    /// <summary>The row of an id; a miss is logged under the name of the look-up that asked.</summary>
    protected TRow? Find(TKey id, string key = "id", [CallerMemberName] string lookup = "")
    {
        if (Table.Find(id) is { } row)
            return row;
        OBDebug.LogError(lookup + "() 有误! " + key + " " + id);
        return null;
    }
}

/// <summary>A registered table whose rows have numbers, or no key at all.</summary>
public abstract class ListTable<T, TRow> : ListTable<T, TRow, int>
    where T : ListTable<T, TRow>, new()
    where TRow : class, new();
