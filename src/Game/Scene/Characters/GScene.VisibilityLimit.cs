namespace ZaVidaRideva.GameEngine.Scene;

// Limits how many other players, companions and pets are visible: by the quality setting, and further if the frame rate is low.
public partial class GScene
{
    private const int NoLimit = 1000, UnlimitedFrom = 80, MinVisibleCount = 5;

    private int _maxVisibleCount = NoLimit;
    private bool _forceRefreshUpdateOtherRole;
    private (int Map, KyRenderQuality Quality)? _limitedFor;
    private (SceneUIClasses Kind, bool HidesRoles, bool HidesHeroes, bool HidesPets) _appliedSettings;
    private FrameRateMonitor? _frameRateMonitor;
    private int _limitReduction;

    /// <summary>Maximum number of visible players, companions and pets for the current quality and frame rate, without the leader's own.
    /// The next update applies it.</summary>
    public int maxVisibleCount { get; private set; } = NoLimit;

    /// <summary>Number of other players, companions and pets that are visible now. Each sprite counts itself.</summary>
    public static int mVisibleOtherRoleCount { get; internal set; }

    /// <summary>Set when another player, companion or pet has appeared or gone, so that all of them are checked again.</summary>
    public static bool mUpdateRoleVisible { get; internal set; } = true;

    public bool IsNewOtherRoleVisible() => mVisibleOtherRoleCount < _maxVisibleCount;

    /// <summary>Whether one more sprite can be shown. To make room, hides the pet of another player.</summary>
    private bool TryMakeRoomFor(GSprite sprite)
    {
        if (IsNewOtherRoleVisible() || sprite.SpriteType == GSpriteTypes.Pet)
            return IsNewOtherRoleVisible();
        foreach (var other in ObjectsManager.SpriteList.Values)
        {
            if (other is not { SpriteType: GSpriteTypes.Pet, Visiblity: true, BelongsToLeader: false })
                continue;
            other.HideObject();
            return true;
        }
        return false;
    }

    /// <summary>Whether sprites have to be shown or hidden now. Also updates their maximum number.</summary>
    public bool ShouldUpdateOtherRoleVisibility()
    {
        UpdateVisibleLimit();
        var now = (Global.CurrentSceneUIClass, IsHiddenBySettings(GSpriteTypes.Other), IsHiddenBySettings(GSpriteTypes.Hero),
            IsHiddenBySettings(GSpriteTypes.Pet));
        if (!mUpdateRoleVisible && now == _appliedSettings && maxVisibleCount == _maxVisibleCount
            && mVisibleOtherRoleCount <= _maxVisibleCount)
            return false;
        mUpdateRoleVisible = false;
        _appliedSettings = now;
        _maxVisibleCount = maxVisibleCount;
        return true;
    }

    private void UpdateVisibleLimit()
    {
        var now = (Global.Data.roleData?.MapCode ?? 0, QdQualityManager.CurrentQuality);
        if (now != _limitedFor || _forceRefreshUpdateOtherRole)
        {
            _forceRefreshUpdateOtherRole = false;
            _limitedFor = now;
            maxVisibleCount = QdQualityManager.MaxVisiblePlayer < UnlimitedFrom ? QdQualityManager.MaxVisiblePlayer : NoLimit;
            return;
        }
        if (_frameRateMonitor == null)
        {
            var (step, rate, seconds) = ConfigSystemParam.GetSystemParamIntArrayByName("SmoothQuality") is [var a, var b, var c]
                ? (a, b, c) : (5, 25, 10);
            _limitReduction = step;
            _frameRateMonitor = new FrameRateMonitor(rate, seconds);
        }
        // In power-saving mode and in a minimised window the frame rate is low on purpose.
        if (!GlobalConst.isLowPower && Window.Current is not { IsMinimised: true } && _frameRateMonitor.Add(GameTime.SmoothDelta))
            maxVisibleCount = Math.Max(MinVisibleCount, _maxVisibleCount - _limitReduction);
    }

    /// <summary>Shows and hides sprites until their number is right. Pets, and companions that the settings hide, make room
    /// first.</summary>
    public void UpdateOtherRoleVisible()
    {
        if (mVisibleOtherRoleCount > _maxVisibleCount) UpdateOtherPet();
        if (_appliedSettings.HidesHeroes) UpdateOtherHero();
        UpdateOtherRole();
        if (!_appliedSettings.HidesHeroes) UpdateOtherHero();
        UpdateOtherPet();
    }

    public void UpdateOtherRole() => UpdateVisibilityOf(GSpriteTypes.Other);

    public void UpdateOtherHero() => UpdateVisibilityOf(GSpriteTypes.Hero);

    public void UpdateOtherPet() => UpdateVisibilityOf(GSpriteTypes.Pet);

    private void UpdateVisibilityOf(GSpriteTypes kind)
    {
        var isUnwanted = IsHiddenBySettings(kind);
        var limit = _maxVisibleCount;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (kind == GSpriteTypes.Pet) sprite.UpdateGuardianVisibility();
            if (sprite.SpriteType != kind)
                continue;
            var isWanted = sprite.BelongsToLeader
                || !IsOwnerHidden(sprite) && !isUnwanted && (sprite.Visiblity ? mVisibleOtherRoleCount <= limit : TryMakeRoomFor(sprite));
            if (isWanted == sprite.Visiblity)
                continue;
            if (!isWanted) sprite.HideObject();
            // A pet waits until all players were checked. Otherwise it could appear for a single frame.
            else if (sprite.BodyObject.Exists() && kind != GSpriteTypes.Pet) sprite.ShowObject();
            else EnqueueBody(sprite);
        }
    }

    /// <summary>Whether this is a pet whose owner is hidden.</summary>
    private static bool IsOwnerHidden(GSprite sprite) =>
        sprite.SpriteType == GSpriteTypes.Pet && ObjectsManager.FindSprite(sprite.MasterRoleID) is { Visiblity: false };

    /// <summary>Whether the settings hide all sprites of this kind that belong to other players.</summary>
    internal static bool IsHiddenBySettings(GSpriteTypes kind) => Global.Data.SysSetting is { } settings && kind switch
    {
        GSpriteTypes.Other => settings.HideOtherRoles,
        GSpriteTypes.Hero => settings.HideOtherHero,
        GSpriteTypes.Pet => !CanShowOthersPet(),
        _ => false,
    };
}
