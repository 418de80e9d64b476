namespace Dawnmere.Game;

/// <summary>The one instance of a table, made and registered at its first use.</summary>
public abstract class Configbase<T> where T : class, new()
{
    private static T? mInstance;

    public static T Instance
    {
        get
        {
            if (mInstance == null)
            {
                mInstance = new T();
                (mInstance as IConfig)?.InitConfig();
            }
            return mInstance;
        }
    }

    public static void ClearInstance() => mInstance = null;
}
