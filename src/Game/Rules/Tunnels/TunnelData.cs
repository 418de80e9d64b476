namespace Dawnmere.Game;

/// <summary>What goes into a tunnel to the scripts and what comes back: values of any kind.</summary>
public sealed class TunnelData
{
    public object?[]? Datas;

    public static TunnelData Make(params object?[] datas) => new() { Datas = datas };

    /// <summary>The value at a place, or its type's default when there is none.</summary>
    public T? GetData<T>(int index = 0) => Datas != null && (uint)index < Datas.Length && Datas[index] is { } value ? (T)value : default;
}

public static class TunnelDataExtensions
{
    /// <summary>Reads an answer that may not have come.</summary>
    public static T? Read<T>(this TunnelData? data, int index = 0) => data == null ? default : data.GetData<T>(index);
}
