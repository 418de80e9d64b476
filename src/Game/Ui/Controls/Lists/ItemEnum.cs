using System.Collections;

namespace Dawnmere.Game;

/// <summary>The items of one row of a recycling list, one after another.</summary>
public class ItemEnum(List<object?>? items) : IEnumerator
{
    public List<object?>? mList = items;

    private int index = -1;

    public object? Current => mList != null && index >= 0 && index < mList.Count ? mList[index] : null;

    public bool MoveNext() => ++index < (mList?.Count ?? 0);

    public void Reset() => index = -1;

    public bool HasValue(object? obj) => mList?.Contains(obj) == true;
}
