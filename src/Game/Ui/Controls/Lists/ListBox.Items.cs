/*
 * Carries out the commands that the collection sends to its list. Each change keeps the item list,
 * the child objects and the selection in step, but only marks the layout as outdated. OnUpdate
 * then calls Reposition, so several changes between two updates cost one arrangement.
 */
namespace Dawnmere.Game;

// Commands from the list's ObservableCollection.
public partial class ListBox
{
    /// <summary>Part of the name of item icons. They handle their clicks themselves.</summary>
    private const string ItemIconName = "GGoodIcon";

    private bool _isClearingSelection;

    /// <summary>
    /// Returns the inserted or requested item, or the count. Removal and unknown commands give
    /// null.
    /// </summary>
    public object? CollectionChanged(string command, object? value)
    {
        switch (command)
        {
            case ObservableCollection.CC_Add:
                return Insert(_ItemsList.Count, value as SceneObject, areIconsSelectable: false);
            case ObservableCollection.CC_Insert:
                // Without an index the item is inserted first.
                var (index, added) = value is (int number, SceneObject item1) ? (number, item1) : (0, value as SceneObject);
                // Clamping accepts any index: in a list of three, 9 appends and -1 inserts first.
                return Insert(Math.Clamp(index, 0, _ItemsList.Count), added, areIconsSelectable: true);
            case ObservableCollection.CC_Get:
                return GetItemByIndex(Index(value));
            case ObservableCollection.CC_Count:
                return _ItemsList.Count;
            case ObservableCollection.CC_Remove when value is SceneObject item:
                Remove(item);
                break;
            case ObservableCollection.CC_Remove:
                // A negative index empties the whole list, while one past the end removes nothing.
                // The array is a copy because Clear empties _ItemsList before it destroys the
                // items.
                if (Index(value) < 0)
                    Clear(_ItemsList.ToArray());
                else if (GetItemByIndex(Index(value)) is { } found)
                    Remove(found);
                break;
        }
        return null;
    }

    /// <summary>
    /// Null or any other type throws, so a removal with a null item fails here instead of clearing
    /// the list.
    /// </summary>
    private static int Index(object? value) =>
        value as int? ?? throw new ArgumentException($"Expected an item or its index, got {value ?? "null"}", nameof(value));

    private SceneObject? Insert(int index, SceneObject? item, bool areIconsSelectable)
    {
        if (!item.Exists())
            return item;
        AttachItem(item, areIconsSelectable);
        _ItemsList.Insert(index, item);
        // With item 1 selected, an insertion at 0 moves the selected index to 2. No event is
        // raised, since the item is the same.
        UpdateSelectedIndex();
        _repositionNow = true;
        return item;
    }

    private void AttachItem(SceneObject item, bool areIconsSelectable = true)
    {
        if (ItemAutoCollider)
            KyUITool.AddListIetmCollider(item);
        // Assignment replaces an earlier click handler. Icons added by CC_Add keep theirs, whereas
        // inserted or replacing ones select themselves in the list.
        if (areIconsSelectable || !item.Name.Contains(ItemIconName, StringComparison.Ordinal))
            UIEventListener.Get(item).onClick = ItemClick;
        KyUITool.AddChild2(Host, item);
    }

    private void Remove(SceneObject item)
    {
        if (!item.Exists())
            return;
        _repositionNow = true;
        _ItemsList.Remove(item);
        UITools.Destroy(item);
        // Losing the selected item raises SelectionChanged; losing another one only shifts the
        // index.
        if (item == SelectedItem)
            ClearSelection();
        else
            UpdateSelectedIndex();
    }

    private void Clear(SceneObject[] items)
    {
        _repositionNow = true;
        _ItemsList.Clear();
        foreach (var item in items)
            UITools.Destroy(item);
        ClearSelection();
    }

    /// <summary>Updates the index of the selected item after items were added, removed or sorted. A negative index set by a caller
    /// stays.</summary>
    private void UpdateSelectedIndex()
    {
        if (SelectedItem != null && _SelectedIndex >= 0)
            _SelectedIndex = _ItemsList.IndexOf(SelectedItem);
    }

    /// <summary>
    /// Resets all selection state before raising the event, so handlers already see an empty
    /// selection. Clear raises it even if nothing was selected.
    /// </summary>
    private void ClearSelection()
    {
        SelectedItem = null;
        LastSelectedItem = null;
        _SelectedIndex = -1;
        // A handler may clear the list again. That must not raise the event recursively.
        if (_isClearingSelection)
            return;
        _isClearingSelection = true;
        Raise(SelectionChanged);
        _isClearingSelection = false;
    }
}
