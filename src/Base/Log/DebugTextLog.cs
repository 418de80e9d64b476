using ClientTools.Log;

namespace ClientTools.Log
{
    /// <summary>What a library that must not know the client's logger writes to.</summary>
    public interface IDebugTextLog
    {
        void Log(params object?[] values);
        void LogException(Exception error);
    }
}

namespace Dawnmere.Base
{
    /// <summary>Passes on to the logger that the host installed; without one nothing is logged.</summary>
    public static class DebugTextLog
    {
        public static IDebugTextLog? DebugLog { get; set; }

        public static void Log(params object?[] values) => DebugLog?.Log(values);

        public static void LogException(Exception error) => DebugLog?.LogException(error);
    }

    /// <summary>The client's own logger in the form that libraries and scripts take.</summary>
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
}
