using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>A table whose rows come from one list file: the list is read at the first look and every row found by its id.</summary>
/// <typeparam name="T">The table itself.</typeparam>
/// <typeparam name="TRow">Its rows.</typeparam>
public abstract class ListTable<T, TRow> : Configbase<T>, IConfig
    where T : ListTable<T, TRow>, new()
    where TRow : class
{
    private List<TRow>? _rows = [];
    private readonly Dictionary<int, TRow> _byId = [];

    public ClearType XmlClearType { get; set; }

    /// <summary>The rows, or null after a failed load; an empty list is tried again.</summary>
    protected List<TRow>? Rows
    {
        get
        {
            if (_rows is { Count: 0 })
                _rows = XmlVOManager.GetDataList<TRow>("");
            return _rows;
        }
    }

    protected Dictionary<int, TRow> RowsById
    {
        get
        {
            if (_byId.Count == 0)
                foreach (var row in Rows ?? [])
                    _byId[IdOf(row)] = row;
            return _byId;
        }
    }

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

    protected abstract int IdOf(TRow row);

    /// <summary>The row of an id; a miss is logged under the name of the look-up that asked.</summary>
    protected TRow? Find(int id, string key = "id", [CallerMemberName] string lookup = "")
    {
        if (RowsById.TryGetValue(id, out var row))
            return row;
        OBDebug.LogError(lookup + "() 有误! " + key + " " + id);
        return null;
    }
}
