using System.Runtime.InteropServices;

namespace Dawnmere.Base;

/// <summary>A list whose items may be replaced during a foreach loop over it.</summary>
public class ListValueView<T> : List<T>
{
    public ListValueView() { }

    public ListValueView(int capacity) : base(capacity) { }

    public new T this[int index]
    {
        get => base[index];
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)Count, nameof(index));
            CollectionsMarshal.AsSpan(this)[index] = value;
        }
    }
}
