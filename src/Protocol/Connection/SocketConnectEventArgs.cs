using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

public delegate void SocketConnectEventHandler(object? sender, SVSocketConnectEventArgs e);

/// <summary>A connection event, usually a received command.</summary>
public class SocketConnectEventArgs : EventArgs
{
    public NetSocketTypes NetSocketType { get; init; }

    /// <summary>The client that raised the event. Only set for the connection to the game server.</summary>
    public TCPClient? Client { get; set; }

    /// <summary>"Success", "Failed" or "Connect Fail".</summary>
    public string Error { get; init; } = "";

    /// <summary>The error message for the player.</summary>
    public string ErrorMsg { get; set; } = "";

    public bool ShowMsgBox { get; set; }

    /// <summary>Whether the player has to return to the start page.</summary>
    public bool ReturnStartPage { get; set; }

    public int CmdID { get; init; } = -1;

    /// <summary>The fields of a text body.</summary>
    public string[]? fields { get; set; }

    /// <summary>The body; null if there is none, or if it was deserialized on arrival.</summary>
    public byte[]? bytesData { get; init; }

    /// <summary>The message, if it was deserialized on arrival; else null.</summary>
    public object? objectData { get; init; }
}

/// <summary>A connection event whose body can be read as text or as a record.</summary>
public class SVSocketConnectEventArgs : SocketConnectEventArgs
{
    public int bytecount => bytesData?.Length ?? 0;

    /// <summary>The body as text, split at colons.</summary>
    public string[]? SVFields
    {
        get => fields ??= bytesData is null ? null : Encoding.UTF8.GetString(bytesData).Split(':');
        set => fields = value;
    }

    /// <summary>Maximum size of a received record after decompression, in bytes.</summary>
    public const int MaxRecordSize = 256 << 10;

    /// <summary>Deserializes the body; null if it does not contain such a record.</summary>
    public T? GetObject<T>() =>
        objectData is T known ? known :
        bytesData is null ? default : DataHelper.BytesToObject<T>(bytesData, 0, bytecount, MaxRecordSize);
}
