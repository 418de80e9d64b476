namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>How long an effect lasts. Scripts pass it, but the game ignores it.</summary>
public enum GDecorationTypes { None, Loop, AutoRemove }
