namespace ZaVidaRideva.GameEngine.Interface;

/// <summary>A table that <see cref="ConfigManager"/> can drop.</summary>
public interface IConfig
{
    ClearType XmlClearType { get; set; }

    /// <summary>Sets the clear level and registers the table.</summary>
    void InitConfig();

    /// <summary>Unregisters the table and drops its instance. The next use loads it again.</summary>
    void ClearData();
}
