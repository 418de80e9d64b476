using ClientTools.Log;

namespace Dawnmere.Base;

/// <summary><see cref="OBDebug"/> as an object, for libraries and scripts that expect an <see cref="IDebugTextLog"/>.</summary>
public class VantorDebugTextLog : IDebugTextLog
{
    public static readonly VantorDebugTextLog DebugLog = new();

    public virtual void Log(params object?[] values) => OBDebug.Log(values);
    public virtual void LogException(Exception error) => OBDebug.LogException(error);
    public virtual void LogWarning(params object?[] values) => OBDebug.Log(values);
    public virtual void LogError(params object?[] values) => OBDebug.LogError(values);
    public virtual void LogStackMsg(string message) => OBDebug.LogStackMsg(message);
    public void LogError<T>(string separator, T[] values) => OBDebug.LogError(separator, values);
}
