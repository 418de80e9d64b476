namespace Dawnmere.Game;

/// <summary>Where scripts leave hints. Only what a role gains is kept, in the box of messages; other hints have lines of their own.</summary>
public static class SystemHintWindow
{
    public static void AddRoleInfoHintText(Color color, string text) => GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Normal, ShowGameInfoTypes.OnlyBox, text);
}
