namespace UI;

/// <summary>Calls what a panel or its opener brings along. Its faults go to the log, not to whoever closes or clicks.</summary>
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
