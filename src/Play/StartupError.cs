using System.Xml;

namespace Dawnmere.Play;

/// <summary>Why the game cannot start, for whoever has started it.</summary>
internal static class StartupError
{
    /// <returns>One line; null for a fault of our own, which only its place in the program explains.</returns>
    public static string? Describe(Exception problem) => problem switch
    {
        TypeInitializationException { InnerException: { } cause } => Describe(cause),
        // Behind the first sentence stands where it was looked for.
        DllNotFoundException => problem.Message.Split(". ")[0] + ".",
        IOException or UnauthorizedAccessException or InvalidDataException or NoWindowException or XmlException or BadImageFormatException =>
            problem.Message.ReplaceLineEndings(" "),
        _ => null,
    };
}
