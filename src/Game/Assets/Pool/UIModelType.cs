namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Quality of a model that the interface requests.</summary>
public enum UIModelType
{
    None = 0,
    UIHigh = 1,
    UILow = 2,
}
