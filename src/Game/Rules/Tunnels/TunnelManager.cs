namespace Dawnmere.Game;

public delegate TunnelData? TunnelFunction(TunnelData? data);

/// <summary>Numbered points at which the game asks the scripts to take part. Without a script a number answers nothing.</summary>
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

    /// <summary>Whether a script takes part.</summary>
    public bool IsLinked(int number) => _funcs.TryGetValue(number, out var functions) && functions.Count > 0;

    public List<TunnelData>? Use(TunnelDefine number, TunnelData? data = null) => Use((int)number, data);

    /// <summary>Calls every linked function in order with the same data; null for a number that was never linked.</summary>
    public List<TunnelData>? Use(int number, TunnelData? data = null)
    {
        if (!_funcs.TryGetValue(number, out var functions))
            return null;
        var answers = new List<TunnelData>();
        // A function may link or unlink while it runs; that counts from the next use on.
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

    /// <summary>The first answer that came; all functions run.</summary>
    public TunnelData? UseSingle(int number, TunnelData? data = null) => Use(number, data)?.FirstOrDefault();

    public void Clear() => _funcs.Clear();
}
