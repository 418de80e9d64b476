namespace Dawnmere.Game;

public delegate TunnelData? TunnelFunction(TunnelData? data);

/// <summary>Numbered events in which the scripts can take part. Without a script there is no answer.</summary>
public sealed class TunnelManager
{
    private static readonly Dictionary<int, List<TunnelFunction>> _funcs = [];

    public static TunnelManager Instance { get; } = new();

    public void Link(TunnelDefine number, TunnelFunction function) => Link((int)number, function);

    public void Link(int number, TunnelFunction function) => _funcs.ListOf(number).Add(function);

    public void Unlink(TunnelDefine number, TunnelFunction function) => Unlink((int)number, function);

    public void Unlink(int number, TunnelFunction function)
    {
        if (_funcs.TryGetValue(number, out var functions))
            functions.Remove(function);
    }

    /// <summary>Whether a script is linked to this number.</summary>
    public bool IsLinked(int number) => _funcs.TryGetValue(number, out var functions) && functions.Count > 0;

    public List<TunnelData>? Use(TunnelDefine number, TunnelData? data = null) => Use((int)number, data);

    /// <summary>Calls all linked functions in order, with the same data. Null for a number that was never linked.</summary>
    public List<TunnelData>? Use(int number, TunnelData? data = null)
    {
        if (!_funcs.TryGetValue(number, out var functions))
            return null;
        var answers = new List<TunnelData>();
        // A function can link or unlink others. That counts from the next call on.
        foreach (var function in functions.ToArray())
            try
            {
                if (function(data) is { } answer)
                    answers.Add(answer);
            }
            catch (Exception error)
            {
                OBDebug.LogError($"执行管道出现错误 {(TunnelDefine)number} {function.Method.Name} {error.Message} {error.StackTrace}");
            }
        return answers;
    }

    public TunnelData? UseSingle(TunnelDefine number, TunnelData? data = null) => UseSingle((int)number, data);

    /// <summary>Calls all linked functions and returns the first answer.</summary>
    public TunnelData? UseSingle(int number, TunnelData? data = null) => Use(number, data)?.FirstOrDefault();

    public void Clear() => _funcs.Clear();
}
