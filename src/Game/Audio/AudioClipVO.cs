using System.Globalization;

namespace KyAudio;

/// <summary>How long a sound is cached. Only dynamic sounds are unloaded after they have not been used for a while.</summary>
public enum NetClipLoadType
{
    Dynamic,
    Scene,
    Player,
    Common,
}

public enum AudioMixerGroupEnum
{
    None,
    Ambient,
    BGM,
    Master,
    SkillEffect,
    Voice,
}

/// <summary>A row of the sound table: the file of a sound, and the player that plays it.</summary>
public sealed class AudioClipVO
{
    public string Name = "", Folder = "", Player = "", ZuoQiGood = "";
    public NetClipLoadType LoadType;
    public AudioMixerGroupEnum MixerType;
    public int occ = -1;

    /// <summary>The mounts whose steps use this sound.</summary>
    public List<int>? ZuoQiGoodsList;

    public void CopyFrom(XElement row)
    {
        (Name, Folder, Player) = (row.GetAttributeStr("Name"), row.GetAttributeStr("Folder"), row.GetAttributeStr("Player"));
        LoadType = (NetClipLoadType)row.GetAttributeInt("LoadType", -1);
        MixerType = (AudioMixerGroupEnum)row.GetAttributeInt("MixerType", -1);
        occ = row.GetAttributeInt("occ", -1);
        ZuoQiGood = row.GetAttributeStr("ZuoQiGood");
        if (ZuoQiGood.Length > 0)
            ZuoQiGoodsList = [.. ZuoQiGood.Split(',').Select(static id => int.Parse(id, CultureInfo.InvariantCulture))];
    }
}
