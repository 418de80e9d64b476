namespace KyAudio;

/// <summary>Every sound by its name, every player of sounds, and the cries of roles by calling and sex.</summary>
public static class ConfigSounds
{
    private const int InjuredSoundCount = 3;

    /// <summary>By the kind of goods, which begins at 1.</summary>
    public static readonly string[] PickUpClips =
        ["PickItem_Cloth", "PickItem_Diamond", "PickItem_Gold", "PickItem_Potion", "PickItem_CaiLiao", "PickItem_Other"];

    // A role's row is its calling twice, and one more for a woman.
    private static readonly string[] Voices = ["nan_ZS", "nv_ZS", "nan_FS", "nv_FS", "nan_YX", "nv_YX", "nan_LM", "nv_LM"];
    public static readonly string[] DeathClips = [.. Voices.Select(static voice => "death_" + voice)];
    public static readonly string[][] RoleInjureClips =
        [.. Voices.Select(static voice => Enumerable.Range(1, InjuredSoundCount).Select(number => $"injured_{voice}0{number}").ToArray())];

    private static int _lastClipIndex = -1;

    /// <summary>Null until the table is read.</summary>
    public static Dictionary<string, AudioClipVO>? AudioClips { get; private set; }

    public static Dictionary<string, AudioPlayerVO>? AudioPlayers { get; private set; }

    /// <summary>Reads the table once.</summary>
    public static void PreloadConfig(Bundle? bundle)
    {
        if (AudioClips != null || !bundle.Exists())
            return;
        AudioClips = [];
        AudioPlayers = [];
        if (bundle.Load<TextAsset>("Sound") is not { } table)
        {
            OBDebug.LogError("GameResVO中不存在Sound.xml");
            return;
        }
        try
        {
            Read(XElement.Parse(table.Text), AudioClips, AudioPlayers);
        }
        catch (Exception error)
        {
            OBDebug.LogError("PreloadConfig | AudioClips | 报错");
            OBDebug.LogException(error);
        }
    }

    /// <summary>The sound of a kind of goods, from 1 on.</summary>
    public static string GetPickSound(int kind) => PickUpClips[Math.Clamp(kind - 1, 0, PickUpClips.Length - 1)];

    /// <summary>Gear is put on and taken off in silence.</summary>
    public static string? GetWearSound(int itemType, bool isOn) => null;

    public static string? GetDeathSound(int occupation, int sex) => DeathClips.ElementAtOrDefault(occupation * 2 + sex);

    /// <summary>Never the same number twice in a row, whoever cries.</summary>
    public static string? GetInjuredSound(int occupation, int sex)
    {
        if (RoleInjureClips.ElementAtOrDefault(occupation * 2 + sex) is not { } cries)
            return null;
        var index = Random.Shared.Next(cries.Length);
        _lastClipIndex = index == _lastClipIndex ? (index + 1) % cries.Length : index;
        return cries[_lastClipIndex];
    }

    /// <summary>A broken row is left out: without the players nothing at all would be heard.</summary>
    internal static void Read(XElement root, Dictionary<string, AudioClipVO> clips, Dictionary<string, AudioPlayerVO> players)
    {
        foreach (var row in root.Elements("Clip").Concat(root.Elements("Player")))
            try
            {
                if (!(row.Name == "Clip" ? AddRow(row, clips) : AddRow(row, players)))
                    OBDebug.LogError("sound.xml重复的KEY(Name)：" + row.GetAttributeStr("Name"));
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
