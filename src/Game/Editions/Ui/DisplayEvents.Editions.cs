namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>A change; <see cref="ChangeType"/> says what has changed.</summary>
public class ChangeEventArgs : EventArgs
{
    public static readonly new ChangeEventArgs Empty = new();

    public int ChangeType;
}

/// <summary>A request for the script of an NPC.</summary>
public class ScriptEventArgs : EventArgs
{
    public int NpcID;
    public int ScriptID;
    public int Hint;
}

/// <summary>A click on a link in a text.</summary>
public class TextEvent : EventArgs
{
    public const string LINK = "link";

    public string? text;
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

/// <summary>A click that a listener can mark as handled or cancel.</summary>
public class MouseClickEventArgs : EventArgs
{
    public bool Cancel;
    public object? sender;
    public int ClickGetThingDbID;
    public int ClickGetThingType;
    public object? e;
    public bool Handled;
    public bool NextClick;
    public bool Cancelue;
}

/// <summary>A click on an NPC.</summary>
public class NPCClickEventArgs : EventArgs
{
    public int RoleID;
    public int ExtensionID;
}

/// <summary>A drag-and-drop operation.</summary>
public class DragDropEventArgs : EventArgs
{
    public object? DragSource;
    public object? Data;
    public int stageX;
    public int stageY;
    public bool Cancel;
}
