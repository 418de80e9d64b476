using Dawnmere.Base;

namespace Server.Tools;

/// <summary>Writes an exception to a file named after the current second. Another one in the same second replaces it.</summary>
public static class LogManager
{
    private static readonly Lock _mutex = new();
    private static string _ExceptionPath = "";

    public static string ExceptionPath
    {
        get
        {
            lock (_mutex)
            {
                if (_ExceptionPath.Length == 0)
                    _ExceptionPath = Path.Combine(AppContext.BaseDirectory, "Exception/");
                Directory.CreateDirectory(_ExceptionPath);
                return _ExceptionPath;
            }
        }
    }

    public static void WriteException(string text)
    {
        try
        {
            lock (_mutex)
                File.WriteAllText($"{ExceptionPath}Exception_{DateTime.Now:yyyyMMddHHmmss}.log", text + Environment.NewLine);
        }
        catch (Exception error)
        {
            DebugTextLog.LogException(error);
        }
    }
}
