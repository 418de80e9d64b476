namespace ZaVidaRideva.GameEngine.Scene;

// How many other players, heroes and pets are shown: what the quality of the picture allows, and less while it comes slowly.
public partial class GScene
{
    private const int Everybody = 1000, SmallCrowd = 80, FewestOthers = 5;

    private int _maxVisibleCount = Everybody;
    private bool _forceRefreshUpdateOtherRole;
    private (int Map, KyRenderQuality Quality)? _cappedFor;
    private (SceneUIClasses Kind, bool HidesRoles, bool HidesHeroes, bool HidesPets) _shownUnder;
    private FrameRateMonitor? _slowness;
    private int _stepDown;

    /// <summary>The most that quality and speed allow; the next look at the crowd keeps to it.</summary>
    public int maxVisibleCount { get; private set; } = Everybody;

    /// <summary>Those who are shown now. Each counts itself.</summary>
    public static int mVisibleOtherRoleCount { get; internal set; }

    /// <summary>One of them has gone: there is room for another. Or he has come, and his pet follows.</summary>
    public static bool mUpdateRoleVisible { get; internal set; } = true;

    public bool IsNewOtherRoleVisible() => mVisibleOtherRoleCount < _maxVisibleCount;

    /// <summary>Whether one more can be shown. The pets of others make way for everybody else.</summary>
    private bool HasRoomFor(GSprite sprite)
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

    /// <summary>Whether others are to be shown or hidden now. Works out how many there may be.</summary>
    public bool ShouldUpdateOtherRoleVisibility()
    {
        UpdateCap();
        var now = (Global.CurrentSceneUIClass, IsHiddenBySettings(GSpriteTypes.Other), IsHiddenBySettings(GSpriteTypes.Hero), IsHiddenBySettings(GSpriteTypes.Pet));
        if (!mUpdateRoleVisible && now == _shownUnder && maxVisibleCount == _maxVisibleCount && mVisibleOtherRoleCount <= _maxVisibleCount)
            return false;
        mUpdateRoleVisible = false;
        _shownUnder = now;
        _maxVisibleCount = maxVisibleCount;
        return true;
    }

    private void UpdateCap()
    {
        var now = (Global.Data.roleData?.MapCode ?? 0, QdQualityManager.CurrentQuality);
        if (now != _cappedFor || _forceRefreshUpdateOtherRole)
        {
            _forceRefreshUpdateOtherRole = false;
            _cappedFor = now;
            maxVisibleCount = QdQualityManager.MaxVisiblePlayer < SmallCrowd ? QdQualityManager.MaxVisiblePlayer : Everybody;
            return;
        }
        if (_slowness == null)
        {
            var (step, rate, seconds) = ConfigSystemParam.GetSystemParamIntArrayByName("SmoothQuality") is [var a, var b, var c] ? (a, b, c) : (5, 25, 10);
            _stepDown = step;
            _slowness = new FrameRateMonitor(rate, seconds);
        }
        // While nobody plays or looks, frames come slowly on purpose.
        if (!GlobalConst.isLowPower && Window.Current is not { IsMinimised: true } && _slowness.Add(GameTime.SmoothDelta))
            maxVisibleCount = Math.Max(FewestOthers, _maxVisibleCount - _stepDown);
    }

    /// <summary>Shows and hides others until their number is right. Pets, and who is hidden by the settings, make room first.</summary>
    public void UpdateOtherRoleVisible()
    {
        if (mVisibleOtherRoleCount > _maxVisibleCount) UpdateOtherPet();
        if (_shownUnder.HidesHeroes) UpdateOtherHero();
        UpdateOtherRole();
        if (!_shownUnder.HidesHeroes) UpdateOtherHero();
        UpdateOtherPet();
    }

    public void UpdateOtherRole() => UpdateOthers(GSpriteTypes.Other);

    public void UpdateOtherHero() => UpdateOthers(GSpriteTypes.Hero);

    public void UpdateOtherPet() => UpdateOthers(GSpriteTypes.Pet);

    private void UpdateOthers(GSpriteTypes kind)
    {
        var isUnwanted = IsHiddenBySettings(kind);
        var most = _maxVisibleCount;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (kind == GSpriteTypes.Pet) sprite.ShowGuardian();
            if (sprite.SpriteType != kind)
                continue;
            var isWanted = sprite.BelongsToLeader || !IsAlone(sprite) && !isUnwanted && (sprite.Visiblity ? mVisibleOtherRoleCount <= most : HasRoomFor(sprite));
            if (isWanted == sprite.Visiblity)
                continue;
            if (!isWanted) sprite.HideObject();
            // A pet waits until all players have come: it would be seen for a single frame.
            else if (sprite.BodyObject.Exists() && kind != GSpriteTypes.Pet) sprite.ShowObject();
            else Await(sprite);
        }
    }

    /// <summary>No pet runs about without its master.</summary>
    private static bool IsAlone(GSprite sprite) => sprite.SpriteType == GSpriteTypes.Pet && ObjectsManager.FindSprite(sprite.MasterRoleID) is { Visiblity: false };

    /// <summary>Whether the player wants to see nobody else's.</summary>
    internal static bool IsHiddenBySettings(GSpriteTypes kind) => Global.Data.SysSetting is { } settings && kind switch
    {
        GSpriteTypes.Other => settings.HideOtherRoles,
        GSpriteTypes.Hero => settings.HideOtherHero,
        GSpriteTypes.Pet => !CanShowOthersPet(),
        _ => false,
    };
}
