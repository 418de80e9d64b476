namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Whether the player can see a sprite.</summary>
internal enum BodyVisibility
{
    /// <summary>Its body was not requested yet.</summary>
    NotLoaded,

    Shown,

    /// <summary>Hidden by the settings or a cutscene, or because too many other sprites are visible. If the sprite has a body, it keeps
    /// it.</summary>
    Hidden,

    Destroyed,
}
