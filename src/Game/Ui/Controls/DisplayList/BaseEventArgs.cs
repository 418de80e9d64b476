namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Base class for event data of controls and sprites.</summary>
public class BaseEventArgs : EventArgs
{
    public static readonly new BaseEventArgs Empty = new();

    public int type;
    public object? Tag;
    public string? Text;
    public object? target;
    public int IDType;
    public int ID;
    public int X;
    public int Y;

    /// <summary>The event that caused this one.</summary>
    public EventArgs? e;
}

/// <summary>A finished download of an image or file.</summary>
public class DownloadEventArgs : BaseEventArgs
{
    public const int COMPLETE = 1;

    public static readonly new DownloadEventArgs Empty = new();
}

public delegate void DownloaderEventHander(object? sender, DownloadEventArgs e);
