using System.Collections;

namespace Dawnmere.Game;

/// <summary>Enumerates the items of one row in a recycling list.</summary>
public class ItemEnum(List<object?>? items) : IEnumerator
{
    public List<object?>? mList = items;

    private int _index = -1;

    public object? Current => mList != null && _index >= 0 && _index < mList.Count ? mList[_index] : null;

    public bool MoveNext() => ++_index < (mList?.Count ?? 0);

    public void Reset() => _index = -1;

    public bool HasValue(object? obj) => mList?.Contains(obj) == true;
}
