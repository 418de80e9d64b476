namespace KyAudio;

/// <summary>Owns the players and decides how loud each is: the music steps back for a fight, both for a window and for a voice.</summary>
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

    /// <summary>The player's switch for all sounds but the music.</summary>
    public bool BattleSoundMute
    {
        get => _battleSoundMute;
        set
        {
            _battleSoundMute = value;
            ApplyVolume();
        }
    }

    /// <summary>A window is open: the world sounds from far away.</summary>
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

    /// <summary>All but those of the music and the steps.</summary>
    public IEnumerable<MultiSoundAudioPlayer> PlayerEnumerator => _multiPlayers.Values;

    public MultiSoundAudioPlayer? GetPlayer(string name) => _multiPlayers.GetValueOrDefault(name);

    /// <summary>The interface, the music and the steps go on.</summary>
    public void StopAllSound()
    {
        foreach (var player in _multiPlayers.Values)
            if (player.PlayerType != AudioPlayerType.UI)
                player.Stop();
    }

    /// <summary>For scripts; the music goes on.</summary>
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
        var fights = false;
        foreach (var player in _multiPlayers.Values)
            fights |= player.FreeFinishedSources() && player.PlayerType != AudioPlayerType.UI;
        FootStepPlayer?.Update();
        if (BackgroundPlayer is not { } music)
            return;
        var target = _backgroundMusicMute || _isVoiceTalking ? 0 : _uiWindowOpen ? 0.1f : 0.3f;
        // It makes room only for what is heard.
        if (fights && !_battleSoundMute && KyAudioManager.Instance.AudioMixerMaster.Volume > 0)
            target /= 2;
        var step = FadePerSecond * GameTime.Delta;
        music.Volume += Math.Clamp(target - music.Volume, -step, step);
    }

    private void ApplyVolume()
    {
        var isMute = _battleSoundMute || _isVoiceTalking;
        var volume = isMute ? 0 : _uiWindowOpen ? 0.3333f : 1;
        if (volume == _currentSoundVolume)
            return;
        _currentSoundVolume = volume;
        foreach (var player in _multiPlayers.Values)
            player.Volume = player.OwnVolume * (player.Name != "UI" ? volume : isMute ? 0 : 1);
        if (FootStepPlayer != null)
            FootStepPlayer.Volume = FootStepPlayer.OwnVolume * volume;
    }

    private void MuteMusicAtOnce(bool hushed)
    {
        if (hushed && BackgroundPlayer != null)
            BackgroundPlayer.Volume = 0;
    }
}
