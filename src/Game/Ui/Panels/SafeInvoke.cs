namespace UI;

/// <summary>Runs a callback and logs its exceptions, so that a faulty handler does not break the calling code.</summary>
internal static class SafeInvoke
{
    public static void Run(Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
