namespace ZaVidaRideva.GameEngine.Interface;

/// <summary>A design table that the registry can drop.</summary>
public interface IConfig
{
    ClearType XmlClearType { get; set; }

    /// <summary>Sets the clear level and registers the table.</summary>
    void InitConfig();

    /// <summary>Leaves the registry and forgets the singleton; the next use reads the rows anew.</summary>
    void ClearData();
}
