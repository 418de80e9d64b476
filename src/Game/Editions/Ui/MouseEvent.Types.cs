namespace ZaVidaRideva.GameEngine.DisplayList;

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
