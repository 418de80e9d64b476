namespace Dawnmere.Base;

/// <summary>Read-only view of a list, for scripts.</summary>
public readonly struct ReadonlyContext<T>(List<T> reference)
{
    public int Count => reference.Count;

    public List<T>.Enumerator GetEnumerator() => reference.GetEnumerator();
}
