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
