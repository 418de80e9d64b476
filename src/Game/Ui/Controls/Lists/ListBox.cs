using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A list of controls in cells of equal size, with one selected item. The owner changes it through <see cref="Items"/>. Removed
/// items are destroyed.</summary>
public partial class ListBox : Canvas
{
    public enum Arrangement { Horizontal, Vertical }

    public delegate void OnRepositionFinish();

    /// <summary>Whether items fill a row or a column first.</summary>
    public Arrangement arrangement;

    /// <summary>Raised when the player clicks an item, also if it is already selected. The first one is also raised when code selects
    /// another item, when the selected item is replaced or removed, and when the list is cleared.</summary>
    [NotSerialized] public MouseLeftButtonUpEventHandler? SelectionChanged, MouseLeftButtonDown, MouseLeftButtonUp;
    [NotSerialized] public OnRepositionFinish? OnReposition;

    /// <summary>Whether the whole list, or each item, gets a collider that covers it.</summary>
    public bool AutoCollider, ItemAutoCollider;

    /// <summary>Items per row or column. 0 for a single line.</summary>
    public int maxPerLine;
    public float cellWidth = 200, cellHeight = 200;

    /// <summary>Whether items are sorted by name, instead of the order in which they were added.</summary>
    public bool sorted;

    /// <summary>Whether a single row is centred on the list's position instead of starting there.</summary>
    public bool isCentred;

    /// <summary>Whether hidden items get no cell.</summary>
    public bool hideInactive = true;

    private readonly List<SceneObject> _ItemsList = [];
    private int _SelectedIndex = -1;
    private bool _repositionNow;
    private bool _started;

    public ListBox() => Items = new ObservableCollection { CollectionChanged = CollectionChanged };

    public ObservableCollection Items { get; }

    public ObservableCollection ItemsSource => Items;

    public SceneObject? SelectedItem { get; private set; }

    public SceneObject? LastSelectedItem { get; private set; }

    public int SelectedIndex
    {
        get => _SelectedIndex;
        set
        {
            if (value == _SelectedIndex || value >= _ItemsList.Count)
                return;
            _SelectedIndex = value;
            if (value < 0)
                return;
            (LastSelectedItem, SelectedItem) = (SelectedItem, _ItemsList[value].OrNull());
            if (SelectedItem != LastSelectedItem)
                Raise(SelectionChanged);
        }
    }

    public void ClearCurrentSelect() => SelectedItem = null;

    public void ClearLastSelect() => LastSelectedItem = null;

    public void DoSelectItem(SceneObject? item)
    {
        if (GetItemIndex(item) is >= 0 and var index)
            SelectedIndex = index;
    }

    public SceneObject? GetItemByIndex(int index) => index >= 0 && index < _ItemsList.Count ? _ItemsList[index].OrNull() : null;

    public int GetItemIndex(SceneObject? item) => item == null ? -1 : _ItemsList.IndexOf(item);

    /// <summary>Replaces an item and destroys the old one. Returns false if the index or the new item does not exist.</summary>
    public bool Replace(int index, SceneObject? item)
    {
        if (!item.Exists() || GetItemByIndex(index) is not { } old)
            return false;
        AttachItem(item);
        _ItemsList[index] = item;
        if (SelectedItem == old)
        {
            SelectedItem = item;
            Raise(SelectionChanged);
        }
        UITools.Destroy(old);
        return _repositionNow = true;
    }

    /// <summary>Moves the items to their cells. Before the first frame this is postponed.</summary>
    public void Reposition()
    {
        if (!_started)
        {
            _repositionNow = true;
            return;
        }
        if (sorted)
        {
            _ItemsList.Sort(SortByName);
            UpdateSelectedIndex();
        }
        var along = 0;
        var line = 0;
        var isPlaced = false;
        var left = isCentred ? (1 - _ItemsList.Count(item => item.Exists() && (item.ActiveSelf || !hideInactive))) * cellWidth / 2 : 0;
        foreach (var item in _ItemsList)
        {
            if (!item.Exists() || hideInactive && !item.ActiveSelf)
                continue;
            var (column, row) = arrangement == Arrangement.Horizontal ? (along, line) : (line, along);
            item.Transform.LocalPosition = new Vector3(left + column * cellWidth, -row * cellHeight, item.Transform.LocalPosition.Z);
            isPlaced |= item == SelectedItem;
            if (++along != maxPerLine)
                continue;
            along = 0;
            line = line + 1;
        }
        if (SelectedItem != null && !isPlaced)
            (LastSelectedItem, SelectedItem) = (SelectedItem, null);
        if (AutoCollider)
            UITools.FitCollider(Host);
        GetComponentInParent<UIScrollView>()?.UpdateScrollbars();
        OnReposition?.Invoke();
    }

    public static int SortByName(SceneObject a, SceneObject b) => string.Compare(a.Name, b.Name, StringComparison.CurrentCulture);

    /// <summary>Selects an item that the player has clicked.</summary>
    public void ItemClick(SceneObject item)
    {
        Raise(MouseLeftButtonDown);
        LastSelectedItem = SelectedItem;
        SelectedItem = item;
        if (GetItemIndex(item) is >= 0 and var index)
            _SelectedIndex = index;
        Raise(SelectionChanged);
        Raise(MouseLeftButtonUp);
    }

    protected override void OnStarted()
    {
        _started = true;
        Reposition();
    }

    protected override void OnUpdate()
    {
        if (!_repositionNow)
            return;
        _repositionNow = false;
        Reposition();
    }

    private void Raise(MouseLeftButtonUpEventHandler? handler) =>
        SafeInvoke.Run(() => handler?.Invoke(this, new MouseEvent(MouseEvent.MOUSE_UP, null) { target = Host }));
}
