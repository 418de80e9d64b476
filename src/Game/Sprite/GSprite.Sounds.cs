namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Sounds of the sprite. They are quieter if the leader is farther away.</remarks>
public partial class GSprite
{
    // In m: distance up to which a sound has its full volume, and from which it is silent; first for attacks, then for cries.
    private const float FullVolumeRange = 0.5f, MaxHearingRange = 10, CryFullVolumeRange = 13, CryMaxRange = 25;

    /// <summary>URLs of what an NPC says.</summary>
    public List<string>? PlayNpcTalkSoundURLs;

    private int _lastAttackSoundIndex = -1, _lastAttackHitedSoundIndex = -1, _lastMonsterAttackSoundIndex = -1;

    /// <summary>Returns the volume for the distance to the leader, which is measured along the axes. Hidden sprites are silent.</summary>
    public float CalcSoundVolume() => IsHidden ? 0 : IsLeader ? 1 : VolumeAt(Coordinate, FullVolumeRange, MaxHearingRange);

    private float CryVolume => IsHidden ? 0 : IsLeader ? 1 : VolumeAt(Coordinate);

    /// <summary>Returns the volume of a sound at a place. By default it is a cry.</summary>
    internal static float VolumeAt(Point place, float fullVolumeRange = CryFullVolumeRange, float maxRange = CryMaxRange) =>
        Global.Data.GameScene?.Leader is not { } leader ? 1
        : 1 - Clamped.InverseLerp(fullVolumeRange, maxRange, (Math.Abs(leader.cx - place.X) + Math.Abs(leader.cy - place.Y)) * 0.01f);

    public void PlayAttackSoundEffect(DecorationVO? row)
    {
        if (row == null)
            return;
        Play(row.SoundEffects, ref _lastAttackSoundIndex, row.SoundDelay);
        if (row.SoundSex is [var his, var hers])
            KyAudioManager.Instance.PlaySound(RoleSex == 0 ? his : hers, CalcSoundVolume(), row.SoundDelay);
    }

    public void PlayAttackHitedSound(DecorationVO? row, float after = 0) =>
        Play(row?.SoundEffects, ref _lastAttackHitedSoundIndex, after + (row?.SoundDelay ?? 0));

    public void PlayMonsterAttackSound()
    {
        if (ChooseSound(ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID)?.AttackSounds, ref _lastMonsterAttackSoundIndex) is { } sound)
            KyAudioManager.Instance.PlaySound(sound, CryVolume);
    }

    /// <summary>Plays the warning sound of a special attack. It is as loud as a cry, because the attack may hit from far away.</summary>
    internal void PlayWarningSound(DecorationVO? row)
    {
        if (ChooseSound(row?.SoundEffects, ref _lastAttackSoundIndex) is { } sound)
            KyAudioManager.Instance.PlaySound(sound, CryVolume, row!.SoundDelay);
    }

    public void PlayMonsterInjuredSound() => PlayMonsterSound(ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID)?.HitSounds, CryVolume);

    public void PlayMonsterDieSound() => PlayMonsterSound(ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID)?.DieSounds, CryVolume);

    /// <summary>Plays the battle cry of the leader at one attack in five, if he is a warrior.</summary>
    public void PlayAttackSound()
    {
        if (IsLeader && Occupation == 0 && Random.Shared.NextSingle() > 0.8f)
            KyAudioManager.Instance.PlaySound(RoleSex == 0 ? "qianggong_nan" : "qianggong_nv");
    }

    private void Play(string[]? sounds, ref int last, float delay)
    {
        if (ChooseSound(sounds, ref last) is { } sound) KyAudioManager.Instance.PlaySound(sound, CalcSoundVolume(), delay);
    }

    /// <summary>Plays one of these sounds that is not playing yet, so that it is not repeated when many monsters die together. A sound far
    /// away does not prevent a loud one.</summary>
    public static void PlayMonsterSound(string[]? sounds, float volume = 1)
    {
        if (sounds is not { Length: > 0 } || volume <= 0)
            return;
        var first = Random.Shared.Next(sounds.Length);
        for (var i = 0; i < sounds.Length; i++)
            if (sounds[(first + i) % sounds.Length] is var sound && !KyAudioManager.Instance.IsPlaying(sound, volume / 2))
            {
                KyAudioManager.Instance.PlaySound(sound, volume);
                return;
            }
    }

    /// <summary>Chooses a sound at random. If there are several, none comes twice in a row.</summary>
    private static string? ChooseSound(string[]? sounds, ref int last)
    {
        if (sounds is not { Length: > 0 })
            return null;
        var next = Random.Shared.Next(sounds.Length);
        return sounds[last = next == last ? (next + 1) % sounds.Length : next];
    }
}
