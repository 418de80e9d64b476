namespace Dawnmere.Engine;

/// <summary>The 32 layers by name. Cameras, ray casts and lights choose objects by a mask of them.</summary>
public static class Layers
{
    private static readonly string[] Names =
    [
        "Default", "TransparentFX", "Ignore", "Lights", "Water", "UI", "OBUI", "GUI",
        "Terrain", "Non-Barrier", "building", "HighLOD", "MiddleLOD", "Ground5", "Ground6", "Ground7",
        "Ground8", "Ground9", "Ground10", "Ground11", "Sprites", "Leader", "Decoration", "DecorationUI",
        "SelfCamera", "TargetCamera", "Non-Visible", "LeaderTrigger", "UIScene", "UIRole", "Reserved", "Workers",
    ];

    public const int Default = 0;

    /// <summary>The player's own hero, with all that he wears and rides.</summary>
    public const int Leader = 21;

    /// <summary>Everybody else: players, villagers and monsters, with all that they wear.</summary>
    public const int Sprites = 20;

    /// <summary>Objects on this layer keep it, with all below them, when a tree gets another.</summary>
    public const int Fixed = 1;

    /// <summary>Everything a character can stand on: layers 8 to 19.</summary>
    public const int GroundMask = 0xfff00;

    public const int Everything = -1;

    /// <summary>The number of a layer, or -1 for an unknown name.</summary>
    public static int ByName(string name) => Array.IndexOf(Names, name);

    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            if (ByName(name) is >= 0 and var layer)
                mask |= 1 << layer;
        return mask;
    }
}
