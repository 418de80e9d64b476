namespace KyAudio;

/// <summary>The sound table: all sounds and audio players by name, and the voices of each class and sex.</summary>
public static partial class ConfigSounds
{
    private const int InjuredSoundCount = 3;

    // Indexed by class * 2, plus 1 for women.
    private static readonly string[] Voices = ["nan_ZS", "nv_ZS", "nan_FS", "nv_FS", "nan_YX", "nv_YX", "nan_LM", "nv_LM"];
    public static readonly string[] DeathClips = [.. Voices.Select(static voice => "death_" + voice)];
    public static readonly string[][] RoleInjureClips =
        [.. Voices.Select(static voice => Enumerable.Range(1, InjuredSoundCount).Select(number => $"injured_{voice}0{number}").ToArray())];

    private static int _lastClipIndex = -1;

    /// <summary>Null until the table is loaded.</summary>
    public static Dictionary<string, AudioClipVO>? AudioClips { get; private set; }

    public static Dictionary<string, AudioPlayerVO>? AudioPlayers { get; private set; }

    /// <summary>Loads the table once.</summary>
    public static void PreloadConfig(Bundle? bundle)
    {
        if (AudioClips != null || !bundle.Exists())
            return;
        AudioClips = [];
        AudioPlayers = [];
        if (bundle.Load<TextAsset>("Sound") is not { } table)
        {
            OBDebug.LogError("The configuration bundle has no sound table (Sound.xml)");
            return;
        }
        try
        {
            Read(XElement.Parse(table.Text), AudioClips, AudioPlayers);
        }
        catch (Exception error)
        {
            OBDebug.LogError("Cannot read the sound table (Sound.xml)");
            OBDebug.LogException(error);
        }
    }

    public static string? GetDeathSound(int occupation, int sex) => DeathClips.ElementAtOrDefault(occupation * 2 + sex);

    /// <summary>Returns a random cry of pain, but never the same one twice in a row.</summary>
    public static string? GetInjuredSound(int occupation, int sex)
    {
        if (RoleInjureClips.ElementAtOrDefault(occupation * 2 + sex) is not { } cries)
            return null;
        var index = Random.Shared.Next(cries.Length);
        _lastClipIndex = index == _lastClipIndex ? (index + 1) % cries.Length : index;
        return cries[_lastClipIndex];
    }

    /// <summary>Reads the table. Skips invalid rows, so that a single one cannot silence the whole game.</summary>
    internal static void Read(XElement root, Dictionary<string, AudioClipVO> clips, Dictionary<string, AudioPlayerVO> players)
    {
        foreach (var row in root.Elements("Clip").Concat(root.Elements("Player")))
            try
            {
                if (!(row.Name == "Clip" ? AddRow(row, clips) : AddRow(row, players)))
                    OBDebug.LogError($"Duplicate name in the sound table: {row.GetAttributeStr("Name")}");
            }
            catch (Exception error) when (error is FormatException or OverflowException)
            {
                OBDebug.LogException(error);
            }
    }

    private static bool AddRow(XElement row, Dictionary<string, AudioClipVO> clips)
    {
        var clip = new AudioClipVO();
        clip.CopyFrom(row);
        return clips.TryAdd(clip.Name, clip);
    }

    private static bool AddRow(XElement row, Dictionary<string, AudioPlayerVO> players)
    {
        var player = new AudioPlayerVO();
        player.CopyFrom(row);
        return players.TryAdd(player.Name, player);
    }
}
