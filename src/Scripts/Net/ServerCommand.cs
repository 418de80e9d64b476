namespace Dawnmere.Scripts.Net;

/// <summary>A server command with its handler.</summary>
/// <param name="Handler">The original handler. Tests look at the methods that it calls.</param>
/// <param name="Dispatch">Reads the content of the command and calls the handler.</param>
internal sealed record ServerCommand(TCPGameServerCmds Number, Delegate Handler, Action<SVSocketConnectEventArgs> Dispatch)
{
    /// <summary>Creates a command with a handler that reads the content itself.</summary>
    public static ServerCommand Raw(TCPGameServerCmds number, Action<SVSocketConnectEventArgs> handler) => new(number, handler, handler);

    public static ServerCommand Record<T>(TCPGameServerCmds number, Action<T> handler) where T : class, new() => new(number, handler, e =>
    {
        // A record with default values only is sent as 0 bytes.
        if ((e.GetObject<T>() ?? (e.bytesData is { Length: 0 } ? new T() : null)) is { } record) handler(record);
        else OBDebug.LogError($"command {e.CmdID} holds no {typeof(T).Name}");
    });

    /// <summary>Creates a command that consists of a few plain values.</summary>
    /// <param name="minCount">Commands with fewer values are ignored.</param>
    public static ServerCommand Values(TCPGameServerCmds number, int minCount, Action<CommandValues> handler) => new(number, handler, e =>
    {
        if (e.SVFields is { } fields && fields.Length >= minCount) handler(new CommandValues(fields));
    });
}

/// <summary>Values that are sent as text, separated by colons. Missing and invalid numbers are read as 0.</summary>
internal readonly struct CommandValues(string[] all)
{
    public int Count => all.Length;

    public int this[int index] => ConvertExt.SafeConvertToInt32(Text(index));

    public long Long(int index) => ConvertExt.SafeConvertToInt64(Text(index));

    public float Float(int index) => ConvertExt.SafeConvertToFloat(Text(index), 0);

    public string Text(int index) => all.ElementAtOrDefault(index) ?? "";
}
