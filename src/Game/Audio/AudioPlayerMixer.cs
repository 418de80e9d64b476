namespace KyAudio;

/// <summary>Owns the audio players and sets their volume. Music is reduced while other sounds of the game world play; music and effects are
/// reduced while a window is open and muted during voice chat.</summary>
public sealed class AudioPlayerMixer
{
    private const float FadePerSecond = 0.4f;

    private readonly Dictionary<string, MultiSoundAudioPlayer> _multiPlayers = [];
    private float _currentSoundVolume = 1;
    private bool _battleSoundMute;
    private bool _uiWindowOpen;
    private bool _isVoiceTalking;
    private bool _backgroundMusicMute;

    public BackgroundAudioPlayer? BackgroundPlayer { get; private set; }

    public FootStepAudioPlayer? FootStepPlayer { get; private set; }

    /// <summary>Whether the sound setting mutes everything except music.</summary>
    public bool BattleSoundMute
    {
        get => _battleSoundMute;
        set
        {
            _battleSoundMute = value;
            ApplyVolume();
        }
    }

    /// <summary>Whether an open window muffles the game world.</summary>
    public bool UIWindowOpen
    {
        get => _uiWindowOpen;
        set
        {
            _uiWindowOpen = value;
            ApplyVolume();
        }
    }

    public bool IsVoiceTalking
    {
        get => _isVoiceTalking;
        set
        {
            _isVoiceTalking = value;
            ApplyVolume();
            MuteMusicAtOnce(value);
        }
    }

    public bool BackgroundMusicMute
    {
        set
        {
            _backgroundMusicMute = value;
            MuteMusicAtOnce(value);
        }
    }

    /// <summary>All players except those for music and footsteps.</summary>
    public IEnumerable<MultiSoundAudioPlayer> PlayerEnumerator => _multiPlayers.Values;

    public MultiSoundAudioPlayer? GetPlayer(string name) => _multiPlayers.GetValueOrDefault(name);

    /// <summary>Stops all sounds except the interface, music and footsteps.</summary>
    public void StopAllSound()
    {
        foreach (var player in _multiPlayers.Values)
            if (player.PlayerType != AudioPlayerType.UI)
                player.Stop();
    }

    /// <summary>Does nothing. Kept for scripts.</summary>
    public void StopBackground()
    {
    }

    internal void InitializeConfigSettings(IEnumerable<AudioPlayerVO> rows, SceneObject host)
    {
        _multiPlayers.Clear();
        BackgroundPlayer = null;
        FootStepPlayer = null;
        foreach (var row in rows)
            if (row.PlayerType == AudioPlayerType.FootStep)
                FootStepPlayer = new FootStepAudioPlayer(row, host);
            else if (row.PlayerType == AudioPlayerType.Background)
                BackgroundPlayer = new BackgroundAudioPlayer(row, host);
            else
                _multiPlayers.Add(row.Name, new MultiSoundAudioPlayer(row, host));
        _currentSoundVolume = 1;
        ApplyVolume();
    }

    internal void Update()
    {
        var hasWorldSound = false;
        foreach (var player in _multiPlayers.Values)
            hasWorldSound |= player.FreeFinishedSources() && player.PlayerType != AudioPlayerType.UI;
        FootStepPlayer?.Update();
        if (BackgroundPlayer is not { } music)
            return;
        var target = _uiWindowOpen ? 0.1f : 0.3f;
        if (_backgroundMusicMute || _isVoiceTalking)
            target = 0;
        // Muted effects must not reduce the music.
        if (hasWorldSound && !_battleSoundMute && KyAudioManager.Instance.AudioMixerMaster.Volume > 0)
            target /= 2;
        var step = FadePerSecond * GameTime.Delta;
        music.Volume += Math.Clamp(target - music.Volume, -step, step);
    }

    private void ApplyVolume()
    {
        var isMute = _battleSoundMute || _isVoiceTalking;
        var audibleVolume = _uiWindowOpen ? 0.3333f : 1;
        var volume = isMute ? 0 : audibleVolume;
        if (volume == _currentSoundVolume)
            return;
        _currentSoundVolume = volume;
        var interfaceVolume = isMute ? 0 : 1;
        foreach (var player in _multiPlayers.Values)
            player.Volume = player.OwnVolume * (player.Name == "UI" ? interfaceVolume : volume);
        if (FootStepPlayer != null)
            FootStepPlayer.Volume = FootStepPlayer.OwnVolume * volume;
    }

    private void MuteMusicAtOnce(bool isMuted)
    {
        if (isMuted && BackgroundPlayer != null)
            BackgroundPlayer.Volume = 0;
    }
}
