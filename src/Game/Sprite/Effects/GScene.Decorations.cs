using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Effects on the ground that the server creates and removes.
public partial class GScene
{
    private const float DefaultHeight = 50;

    private readonly Dictionary<int, PooledEffect> _sceneActiveDecorations = [];

    /// <summary>The frame in which ended effects were last removed.</summary>
    private int _lastDecorationCleanup = -1;

    /// <summary>Positions of the active fire walls.</summary>
    private readonly Dictionary<int, Point> _huoQiangPoint = [];

    /// <summary>Shows an effect for as long as it exists on the server.</summary>
    public void AddNewMapDeco(DecorationData decoData)
    {
        var now = Global.GetCorrectLocalTime();
        var left = decoData.MaxLiveTicks < 1 ? 0 : decoData.StartTicks + decoData.MaxLiveTicks - now;
        if (decoData.MapCode != MapCode || decoData.MaxLiveTicks >= 1 && left <= 0
            || _sceneActiveDecorations.GetValueOrDefault(decoData.AutoID) is { IsOver: false }
            || FindEffect(decoData.DecoID) is not { } row || !HasRoomForMapDeco())
            return;
        var place = new Point(decoData.PosX, decoData.PosY);
        if (decoData.DecoID == ConfigSystemParam.GetSystemParamIntByName("AutoFightFireWDeco"))
            _huoQiangPoint.TryAdd(decoData.AutoID, place);
        PlaySound(row, place);
        _sceneActiveDecorations[decoData.AutoID] = new PooledEffect(new FxResLoaderData { assetName = row.ResName, isLimited = row.Limit },
            player =>
        {
            TryPutOnGround(player.Host, place);
            // Without a time the effect plays until the server removes it.
            player.SetFxAnimatorDuration(left / 1000f);
        });
    }

    /// <summary>Whether the map can show one more effect. If the list is full, first removes the effects that have ended by themselves,
    /// because the server does not remove them.</summary>
    private bool HasRoomForMapDeco()
    {
        if (_sceneActiveDecorations.Count < GData.MaxObjectsOfOneKind)
            return true;
        // Once per frame is enough. With a search for each new effect, a flood of them would stop the game.
        if (_lastDecorationCleanup == GameTime.Frame)
            return false;
        _lastDecorationCleanup = GameTime.Frame;
        foreach (var (id, effect) in _sceneActiveDecorations)
            if (effect.IsOver) DelMapDeco(id);
        return _sceneActiveDecorations.Count < GData.MaxObjectsOfOneKind;
    }

    /// <summary>Removes an effect. Returns false if there is none with this id.</summary>
    public bool DelMapDeco(int decoAutoID)
    {
        _huoQiangPoint.Remove(decoAutoID);
        if (!_sceneActiveDecorations.Remove(decoAutoID, out var effect))
            return false;
        effect.Dispose();
        return true;
    }

    /// <summary>Shows an effect after a delay, at a place that the server has sent or where a sprite stands now. Only one such effect can
    /// be pending, so only the first of several places gets it.</summary>
    public void AddNewDecorationToMap(DecorationExData decoData)
    {
        if (decoData.MapCode != MapCode || FindEffect(decoData.DecoID) is not { } row)
            return;
        foreach (var text in decoData.DecoPointList ?? [])
            if (text.Split(',') is [var x, var y]) PlayLater(new Point(Global.SafeConvertToInt32(x), Global.SafeConvertToInt32(y)));
        foreach (var id in decoData.DecoRoleList ?? [])
            if (ObjectsManager.FindSprite(id) is { VLife: > 0 } sprite) PlayLater(sprite.Coordinate);

        void PlayLater(Point place) => UIHelper.DelayInvokeOnlyOnce(decoData.maxTime / 1000f, (_, _) =>
        {
            if (decoData.MapCode != MapCode)
                return;
            PlaySound(row, place);
            PlayDecration(place, row.ResName, decoData.AutoID);
        });
    }

    /// <summary>Plays an effect on the ground once.</summary>
    public static void PlayDecration(Point pos, string mResName, int mAutoId) =>
        _ = new FxResLoader(new FxResLoaderData { assetName = mResName, objID = mAutoId }, (_, effect) => TryPutOnGround(effect, pos));

    /// <summary>Shows what a skill leaves on the ground, as long as the level of the skill allows. Returns the id of the effect, or
    /// -1.</summary>
    public int AddPoolingDelayDeco(int enemyX, int enemyY, int magicCode)
    {
        if (Leader is not { } leader || CurrentMapData is not { } map || magicCode < 0)
            return -1;
        if (Math.Abs(enemyX - leader.cx) >= map.MapWidth / 2 || Math.Abs(enemyY - leader.cy) >= map.MapHeight / 2)
            return -1;
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { DelayDecoToMap: <= 0, DelayDecoration: >= 0 } skill
            || EffectSecondsOf(skill) is not (> 0 and var seconds))
            return -1;
        if (ConfigDecoration.GetDecorationVOByCode(skill.DelayDecoration) is not { ResName.Length: > 0 } row)
            OBDebug.LogError($"没有特效号为{skill.DelayDecoration}的特效");
        else
            _ = new FxResLoader(new FxResLoaderData
            {
                assetName = row.ResName,
                localPosition = EngineUtils.GetGroundPosition2(enemyX / 100f, enemyY / 100f, 0)
            },
                (_, effect) => effect?.GetComponent<FxPlayController>()?.SetDuration(seconds));
        return skill.DelayDecoration;
    }

    /// <summary>Returns how many seconds the effect of a skill lasts at its current level; 0 if it has none.</summary>
    private static int EffectSecondsOf(MagicInfoVO skill)
    {
        var times = skill.MagicTime.Split(',', StringSplitOptions.RemoveEmptyEntries);
        return times.Length == 0
            ? 0 : Global.SafeConvertToInt32(times[Math.Clamp((ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skill.ID)?.Level ?? 1) - 1, 0,
            times.Length - 1)]);
    }

    private static DecorationVO? FindEffect(int code)
    {
        if (ConfigDecoration.GetDecorationVOByCode(code) is { ResName.Length: > 0 } row)
            return row;
        OBDebug.LogError($"特效号{code}没有配置有效的资源");
        return null;
    }

    private static void PlaySound(DecorationVO row, Point place)
    {
        if (row.SoundEffects is [var sound, ..]) KyAudioManager.Instance.PlaySound(sound, GSprite.VolumeAt(place));
    }

    private static bool TryPutOnGround(SceneObject? effect, Point place)
    {
        if (effect.Exists()) effect.Transform.LocalPosition = EngineUtils.GetGroundPosition2(place.X / 100f, place.Y / 100f, DefaultHeight);
        else OBDebug.Log("地面特效没有加载出来 可能是到了最大数量");
        return effect.Exists();
    }

    private void ClearDecorations()
    {
        foreach (var effect in _sceneActiveDecorations.Values) effect.Dispose();
        _sceneActiveDecorations.Clear();
        _huoQiangPoint.Clear();
    }
}
