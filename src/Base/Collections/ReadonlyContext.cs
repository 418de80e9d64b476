namespace Dawnmere.Base;

/// <summary>Lets others count and walk a list without changing it.</summary>
public readonly struct ReadonlyContext<T>(List<T> reference)
{
    public int Count => reference.Count;

    public List<T>.Enumerator GetEnumerator() => reference.GetEnumerator();
}
