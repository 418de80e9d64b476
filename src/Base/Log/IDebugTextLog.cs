namespace ClientTools.Log;

/// <summary>Logger interface for libraries that must not reference the client.</summary>
public interface IDebugTextLog
{
    void Log(params object?[] values);
    void LogException(Exception error);
}
