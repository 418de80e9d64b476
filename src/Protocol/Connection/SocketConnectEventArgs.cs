using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

public delegate void SocketConnectEventHandler(object? sender, SVSocketConnectEventArgs e);

/// <summary>Something that happened on a connection; most often a command that has arrived.</summary>
public class SocketConnectEventArgs : EventArgs
{
    public NetSocketTypes NetSocketType { get; init; }

    /// <summary>Whose connection it happened on; null when it came over none.</summary>
    public TCPClient? Client { get; set; }

    /// <summary>"Success", "Failed" or "Connect Fail".</summary>
    public string Error { get; init; } = "";

    /// <summary>What to tell the player.</summary>
    public string ErrorMsg { get; set; } = "";

    public bool ShowMsgBox { get; set; }

    /// <summary>The player has to start again from the first page.</summary>
    public bool ReturnStartPage { get; set; }

    public int CmdID { get; init; } = -1;

    /// <summary>The parts of a text body.</summary>
    public string[]? fields { get; set; }

    /// <summary>The body, unless it was decoded already.</summary>
    public byte[]? bytesData { get; init; }

    /// <summary>The message that the body held.</summary>
    public object? objectData { get; init; }
}

/// <summary>The same, with the readers for the body.</summary>
public class SVSocketConnectEventArgs : SocketConnectEventArgs
{
    public int bytecount => bytesData?.Length ?? 0;

    /// <summary>The body as text, parted at the colons.</summary>
    public string[]? SVFields
    {
        get => fields ??= bytesData is null ? null : Encoding.UTF8.GetString(bytesData).Split(':');
        set => fields = value;
    }

    /// <summary>What a record from the server may grow to when it is unpacked; a role with full bags has a tenth of it.</summary>
    public const int MaxRecordSize = 256 << 10;

    /// <summary>The body as a record; none when it holds no such record.</summary>
    public T? GetObject<T>() =>
        objectData is T known ? known :
        bytesData is null ? default : DataHelper.BytesToObject<T>(bytesData, 0, bytecount, MaxRecordSize);
}
