namespace Dawnmere.Game;

/// <summary>Arguments for the scripts, or their answer: values of any type.</summary>
public sealed class TunnelData
{
    public object?[]? Datas;

    public static TunnelData Make(params object?[] datas) => new() { Datas = datas };

    /// <summary>Returns the value at an index, or the default if there is none.</summary>
    public T? GetData<T>(int index = 0) => Datas != null && (uint)index < Datas.Length && Datas[index] is { } value ? (T)value : default;
}

public static class TunnelDataExtensions
{
    /// <summary>Returns a value of an answer, or the default if there is no answer.</summary>
    public static T? Read<T>(this TunnelData? data, int index = 0) => data == null ? default : data.GetData<T>(index);
}
