namespace XHotFixModule;

/// <summary>Entry point of the patches. They can replace methods of the program between two releases. This release needs
/// none.</summary>
public sealed class XHotMoudleApplication
{
    public static void Start(bool inEditor)
    {
    }
}
