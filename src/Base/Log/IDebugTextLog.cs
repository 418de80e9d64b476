namespace ClientTools.Log;

/// <summary>What a library that must not know the client's logger writes to.</summary>
public interface IDebugTextLog
{
    void Log(params object?[] values);
    void LogException(Exception error);
}
