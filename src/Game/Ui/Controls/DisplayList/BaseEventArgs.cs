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

/// <summary>An event of a sprite on the map.</summary>
public class SpriteEventArgs : BaseEventArgs
{
    public static readonly new SpriteEventArgs Empty = new();

    public int ScriptID;
    public int SpriteType;
}

/// <summary>A click on an item in a page of items.</summary>
public class HitGoodEventArgs : BaseEventArgs
{
    public static readonly new HitGoodEventArgs Empty = new();

    public int pageIndex;
    public int posX;
    public int posY;
}

/// <summary>A finished download of an image or file.</summary>
public class DownloadEventArgs : BaseEventArgs
{
    public const int COMPLETE = 1;

    public static readonly new DownloadEventArgs Empty = new();
}

public delegate void DownloaderEventHander(object? sender, DownloadEventArgs e);
