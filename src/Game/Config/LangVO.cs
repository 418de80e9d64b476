namespace Dawnmere.Game;

/// <summary>Texts for the player that code and tables call by number.</summary>
[Pending]
public static class LangVO
{
    /// <summary>The text, or "" for an id that is not there.</summary>
    public static string GetContent(int id) => "";
}
