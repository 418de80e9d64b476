using System.Reflection;

namespace Framework.Hotfix;

/// <summary>Used by the scripts: the only object of a class whose constructor is private.</summary>
public class Singleton<T> where T : class
{
    private static readonly Lock CreationLock = new();
    private static T? _instance;

    /// <summary>Null, with an error in the log, if the object cannot be created. The next access tries again.</summary>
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
