namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Something has changed; its type tells what.</summary>
public class ChangeEventArgs : EventArgs
{
    public static readonly new ChangeEventArgs Empty = new();

    public int ChangeType;
}

/// <summary>A skill cools down.</summary>
public class CoolDownEventArgs : EventArgs
{
    public int SkillID;
    public float ToDrawTicks;
}

/// <summary>The script of an NPC is asked for.</summary>
public class ScriptEventArgs : EventArgs
{
    public int NpcID;
    public int ScriptID;
    public int Hint;
}

/// <summary>A link in a text was clicked.</summary>
public class TextEvent : EventArgs
{
    public const string LINK = "link";

    public string? text;
}
