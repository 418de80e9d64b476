namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static string StringReplaceAll(string? source, string? find, string? replacement) =>
        string.IsNullOrEmpty(source) || string.IsNullOrEmpty(find) || replacement == null ? "" : source.Replace(find, replacement);
}
