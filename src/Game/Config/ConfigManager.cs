namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Registered tables, so that those of one clear level can be dropped together.</summary>
public static class ConfigManager
{
    public static readonly List<IConfig> mConfigList = [];

    public static void AddConfig(IConfig? config)
    {
        if (config != null && !mConfigList.Contains(config))
            mConfigList.Add(config);
    }

    public static void RemoveConfig(IConfig? config)
    {
        if (config != null)
            mConfigList.Remove(config);
    }

    /// <summary>Drops the tables up to a clear level. Walks the list from its end, because tables remove themselves from it.</summary>
    public static void ClearData(ClearType level)
    {
        for (var i = mConfigList.Count - 1; i >= 0; i--)
            if (i < mConfigList.Count && mConfigList[i].XmlClearType <= level)
                mConfigList[i].ClearData();
    }
}
