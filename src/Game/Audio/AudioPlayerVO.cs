namespace KyAudio;

public enum AudioPlayerType
{
    Scene,
    UI,
    Background,
    FootStep,
}

/// <summary>A row of the sound table: an audio player with its number of sources and its random ranges.</summary>
public sealed class AudioPlayerVO
{
    public string Name = "";
    public AudioPlayerType PlayerType;
    public int SourceCount;
    public float PlayerVolume;
    public (float Least, float Most) VolRange, PitchRange;
    public AudioMixerGroupEnum MixerType;

    /// <summary>Seconds between two steps of a mount.</summary>
    public float ZuoQi_FootSoundTime;

    public void CopyFrom(XElement row)
    {
        Name = row.GetAttributeStr("Name");
        PlayerType = (AudioPlayerType)row.GetAttributeInt("PlayerType", -1);
        SourceCount = row.GetAttributeInt("SourceCount", -1);
        MixerType = (AudioMixerGroupEnum)row.GetAttributeInt("MixerType", -1);
        PlayerVolume = row.GetAttributeFloat("PlayerVol", -1);
        VolRange = (row.GetAttributeFloat("MinVol", -1), row.GetAttributeFloat("MaxVol", -1));
        PitchRange = (row.GetAttributeFloat("MinPitch", -1), row.GetAttributeFloat("MaxPitch", -1));
        ZuoQi_FootSoundTime = row.GetAttributeFloat("ZuoQi_FootSoundTime", -1);
    }
}
