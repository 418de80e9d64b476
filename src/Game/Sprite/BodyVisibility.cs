namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>What the player sees of a being.</summary>
internal enum BodyVisibility
{
    /// <summary>Nobody has asked for its body yet.</summary>
    NotLoaded,

    Shown,

    /// <summary>Too many others are shown, or the player wants to see none. If it has a body, it keeps it.</summary>
    Hidden,

    Destroyed,
}
