namespace Dawnmere.Game;

/// <summary>Moves a being along a path, cell by cell.</summary>
[Pending]
public partial class StoryBoard
{
    /// <summary>Ends the movement of a being where it is, without a word to those who wait for its end.</summary>
    public static void RemoveStoryBoard(int roleID)
    {
    }
}
