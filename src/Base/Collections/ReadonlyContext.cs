namespace Dawnmere.Base;

/// <summary>For scripts: lets others count and walk a list without changing it.</summary>
public readonly struct ReadonlyContext<T>(List<T> reference)
{
    public int Count => reference.Count;

    public List<T>.Enumerator GetEnumerator() => reference.GetEnumerator();
}
