namespace Dawnmere.Scripts.Net;

/// <summary>A command of the server and who hears it.</summary>
/// <param name="Handler">What becomes of it, given what it carries.</param>
internal sealed record ServerCommand(TCPGameServerCmds Number, Delegate Handler, Action<SVSocketConnectEventArgs> Dispatch)
{
    /// <summary>Its handler reads it by itself.</summary>
    public static ServerCommand Raw(TCPGameServerCmds number, Action<SVSocketConnectEventArgs> handler) => new(number, handler, handler);

    public static ServerCommand Record<T>(TCPGameServerCmds number, Action<T> handler) where T : class, new() => new(number, handler, e =>
    {
        // A record in which nothing is set has no bytes.
        if ((e.GetObject<T>() ?? (e.bytesData is { Length: 0 } ? new T() : null)) is { } record) handler(record);
        else OBDebug.LogError($"command {e.CmdID} holds no {typeof(T).Name}");
    });

    /// <summary>A few plain values.</summary>
    /// <param name="fewest">With less of them it counts for nothing.</param>
    public static ServerCommand Values(TCPGameServerCmds number, int fewest, Action<CommandValues> handler) => new(number, handler, e =>
    {
        if (e.SVFields is { } fields && fields.Length >= fewest) handler(new CommandValues(fields));
    });
}

/// <summary>Values that travel as text, joined by colons. What is missing or cannot be read is 0.</summary>
internal readonly struct CommandValues(string[] all)
{
    public int Count => all.Length;

    public int this[int place] => ConvertExt.SafeConvertToInt32(Text(place));

    public long Long(int place) => ConvertExt.SafeConvertToInt64(Text(place));

    public float Float(int place) => ConvertExt.SafeConvertToFloat(Text(place), 0);

    public string Text(int place) => all.ElementAtOrDefault(place) ?? "";
}
