using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>Base class for tables with a single instance that is registered in <see cref="ConfigManager"/>, so that it can be dropped and
/// loaded again. <typeparamref name="T"/> is the table class itself.</summary>
public abstract class ListTable<T, TRow, TKey> : Configbase<T>, IConfig
    where T : ListTable<T, TRow, TKey>, new()
    where TRow : class, new()
    where TKey : notnull
{
    public ClearType XmlClearType { get; set; }

    protected Table<TRow, TKey> Table { get; } = new();

    /// <summary>All rows in file order, or null if the table is missing.</summary>
    protected List<TRow>? Rows => Table.IsLoaded ? Table.Rows : null;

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

    /// <summary>Returns the row with this ID, or logs an error with the caller's name and returns null.</summary>
    protected TRow? Find(TKey id, string key = "id", [CallerMemberName] string lookup = "")
    {
        if (Table.Find(id) is { } row)
            return row;
        OBDebug.LogError(lookup + "() 有误! " + key + " " + id);
        return null;
    }
}

/// <summary>A registered table with a numeric key, or without a key.</summary>
public abstract class ListTable<T, TRow> : ListTable<T, TRow, int>
    where T : ListTable<T, TRow>, new()
    where TRow : class, new();
