namespace Dawnmere.Game;

/// <summary>Base class for tables with a single instance, which is created on first use.</summary>
public abstract class Configbase<T> where T : class, new()
{
    private static T? _instance;

    public static T Instance
    {
        get
        {
            if (_instance == null)
            {
                _instance = new T();
                (_instance as IConfig)?.InitConfig();
            }
            return _instance;
        }
    }

    public static void ClearInstance() => _instance = null;
}
