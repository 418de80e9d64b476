namespace KyAudio;

// Sounds of items.
public static partial class ConfigSounds
{
    /// <summary>By item type. Type 1 is at index 0.</summary>
    public static readonly string[] PickUpClips =
        ["PickItem_Cloth", "PickItem_Diamond", "PickItem_Gold", "PickItem_Potion", "PickItem_CaiLiao", "PickItem_Other"];

    /// <summary>Returns the sound for picking up an item.</summary>
    /// <param name="kind">Item type. The first one is 1.</param>
    public static string GetPickSound(int kind) => PickUpClips[Math.Clamp(kind - 1, 0, PickUpClips.Length - 1)];

    /// <summary>Always null: equipping an item makes no sound.</summary>
    public static string? GetWearSound(int itemType, bool isOn) => null;
}
