using System.Xml;

namespace Dawnmere.Play;

/// <summary>Explains to the player why the game cannot start.</summary>
internal static class StartupError
{
    /// <returns>One line. Null for exceptions that are bugs of the game, which need their stack trace.</returns>
    public static string? Describe(Exception problem) => problem switch
    {
        TypeInitializationException { InnerException: { } cause } => Describe(cause),
        // The first sentence names the library. A list of searched folders follows.
        DllNotFoundException => problem.Message.Split(". ")[0] + ".",
        IOException or UnauthorizedAccessException or InvalidDataException => problem.Message.ReplaceLineEndings(" "),
        NoWindowException or XmlException or BadImageFormatException => problem.Message.ReplaceLineEndings(" "),
        _ => null,
    };
}
