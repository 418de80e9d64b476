namespace ZaVidaRideva.GameEngine.DisplayList;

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
