using System.Reflection;

namespace Framework.Hotfix;

/// <summary>For the scripts: the one object of a class that keeps its constructor to itself.</summary>
public class Singleton<T> where T : class
{
    private static readonly Lock CreationLock = new();
    private static T? _instance;

    /// <summary>Null, with a line in the log, when it cannot be made; the next use tries again.</summary>
    public static T? Instance
    {
        get
        {
            lock (CreationLock)
                return _instance ??= Create();
        }
    }

    private static T? Create()
    {
        try
        {
            var constructor = typeof(T).GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, [])
                ?? throw new InvalidOperationException("class must contain a private constructor");
            return (T)constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, [], null);
        }
        catch (Exception error)
        {
            EngineLog.Error(error.Message);
            return null;
        }
    }
}
