namespace Dawnmere.Game;

public delegate object? CollectionChangedEventHandler(string command, object? value);

/// <summary>The items of a list, as seen by its owner. Every call is sent as a command to the list control.</summary>
public class ObservableCollection
{
    public const string CC_Add = "CC_Add", CC_Remove = "CC_Remove", CC_Get = "CC_Get", CC_Count = "CC_Count", CC_Insert = "CC_Insert";

    public CollectionChangedEventHandler? CollectionChanged;

    public int Count => (int)(NotifyCollectionChanged(CC_Count, null)
        ?? throw new InvalidOperationException("The collection is not connected to a list control"));

    public int Length => Count;

    public SceneObject? this[int index] => GetAt(index);

    public void Add(SceneObject? item) => NotifyCollectionChanged(CC_Add, item);

    public void Add(Component? item) => Add(item.OrNull()?.Host);

    public void AddNoUpdate(SceneObject? item) => Add(item);

    public void AddNoUpdate(Component? item) => Add(item);

    public void Insert(int index, Component? item) => NotifyCollectionChanged(CC_Insert, (index, item.OrNull()?.Host));

    public void Remove(SceneObject? item) => NotifyCollectionChanged(CC_Remove, item);

    public void RemoveNoUpdate(SceneObject? item) => Remove(item);

    public void RemoveAt(int index) => NotifyCollectionChanged(CC_Remove, index);

    public void RemoveAtNoUpdate(int index) => RemoveAt(index);

    public void Clear() => RemoveAt(-1);

    public SceneObject? GetAt(int index) => NotifyCollectionChanged(CC_Get, index) as SceneObject;

    public object? NotifyCollectionChanged(string command, object? value) => CollectionChanged?.Invoke(command, value);

    /// <summary>Does nothing. Kept for callers: the list updates its layout once per frame anyway.</summary>
    public void DelayUpdate()
    {
    }
}
