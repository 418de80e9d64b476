/*
 * Stores floats and vectors in one dictionary by name, so setting either kind replaces the other.
 */
using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Values that override those of the material for a single renderer.</summary>
public sealed class PropertyBlock
{
    internal Dictionary<string, Vector4> Values { get; } = [];

    /// <summary>
    /// An unset name gives 0, and a vector (2, 3, 4, 5) gives 2.
    /// </summary>
    public float GetFloat(string name) => Values.GetValueOrDefault(name).X;

    public void SetFloat(string name, float value) => Values[name] = new Vector4(value, 0, 0, 0);

    public Vector4 GetVector(string name) => Values.GetValueOrDefault(name);

    public void SetVector(string name, Vector4 value) => Values[name] = value;

    public void Clear() => Values.Clear();
}
