namespace XHotFixModule;

/// <summary>The program asks here first when it has loaded its patches: methods that stand in for its own until the next
/// release. This release needs none.</summary>
public sealed class XHotMoudleApplication
{
    public static void Start(bool inEditor)
    {
    }
}
