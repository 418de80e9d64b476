namespace Dawnmere.Engine;

/// <summary>The 32 layers by name. Cameras, ray casts and lights select objects by a bit mask of layers.</summary>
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

    /// <summary>The player's own character, with equipment and mount.</summary>
    public const int Leader = 21;

    /// <summary>All other characters: players, NPCs and monsters, with their equipment.</summary>
    public const int Sprites = 20;

    /// <summary>An object on this layer keeps it, as do its children, when the layer of a whole tree is changed.</summary>
    public const int Fixed = 1;

    /// <summary>Everything that characters can stand on: layers 8 to 19.</summary>
    public const int GroundMask = 0xfff00;

    public const int Everything = -1;

    /// <summary>Returns the number of a layer, or -1 if there is none with this name.</summary>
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
