using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>Short hints for new players about the controls, for example how to walk. Each is shown until the player has done it or its time
/// is over. Only the attack hint may come again after that.</summary>
public sealed class ControlHints : Behaviour
{
    /// <summary>In centimetres: how far the player has to walk to complete the first hint.</summary>
    private const int WalkDistance = 300;

    /// <summary>In centimetres: an enemy within this distance triggers the attack hint.</summary>
    private const int EnemyRange = 900;

    private const double HintDuration = 12;

    /// <summary>Index of the attack hint. It returns at each of the first quest monsters until the player has attacked.</summary>
    private const int AttackHint = 1;

    /// <summary>Health in percent below which the potion hint is shown.</summary>
    private const int LowLifePercent = 50;

    /// <summary>The hints. Level is the highest level at which the hint is shown.</summary>
    private static readonly (string Text, int Level, Func<GScene, bool> IsDue, Func<GScene, Point, bool> IsDone)[] Hints =
    [
        ("点击地面行走，或使用 W A S D。", 1, static _ => true,
            static (scene, from) => Global.GetTwoPointDistance(scene.Leader!.Coordinate, from) >= WalkDistance),
        ("右键点击或按空格键攻击。", CombatTutorial.MaxLevel, static scene => CombatTutorial.IsWaitingForAttack || IsEnemyNear(scene),
            static (scene, _) => scene.SelectedSprite is { } enemy && enemy.VLife < enemy.VLifeMax),
        ("地面发亮了：走到圈外！", CombatTutorial.MaxLevel, static scene => scene.Telegraphs.Covers(scene.Leader!.Coordinate),
            static (scene, from) => scene.Telegraphs.Covers(from) && !scene.Telegraphs.Covers(scene.Leader!.Coordinate)),
        ("受伤了：按 Q 喝药！", 10, static scene => PotionSupply.NeedsPotion(scene, LowLifePercent), static (_, _) => PotionSupply.HasJustDrunk),
    ];

    /// <summary>Flag for "the player has attacked". It comes after the flags of the hints.</summary>
    private static readonly int HasAttackedFlag = 1 << Hints.Length;

    public SceneObject Panel = null!;
    public UILabel Text = null!;

    /// <summary>Index of the current or last hint, and one flag for each hint that was completed.</summary>
    private int _current, _seenFlags;
    private Point _startPosition;
    private double _shownAt, _nextUpdate;

    /// <summary>Whether a hint is open. Less important messages wait for it.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>Whether auto-fight is on, is paused, or waits for the server.</summary>
    private static bool IsAutoFightOn => Global.IsAutoFighting() || Global.Data.GameScene is { AutoFight.PendingTargetKind: not null };

    private static string Key => $"Lessons_{Global.Data.roleData?.RoleID}";

    protected override void OnStarted() => _seenFlags = LocalStorage.GetIntValue(Key);

    protected override void OnUpdate()
    {
        // The status of auto-fight or auto-travel is shown in this place.
        if (IsAutoFightOn || Global.Data.AutoTravel.Legs != null) Panel.SetActive(false);
        if (!UpdateThrottle.IsDue(ref _nextUpdate) || Global.Data.GameScene is not { Leader: { } leader } scene)
            return;
        if (BannerQueue.IsBusy || UIManager.Instance.HidesMessages) _shownAt = GameTime.RealTime;
        // Only attacks of the player count, not those of auto-fight.
        if ((_seenFlags & HasAttackedFlag) == 0 && scene.AttackController.AutoAttack != AutoAttack.None && !Global.IsAutoFighting())
            MarkSeen(HasAttackedFlag);
        if (IsOpen)
        {
            var (_, _, isDue, isDone) = Hints[_current];
            var hasRead = isDone(scene, _startPosition) || GameTime.RealTime - _shownAt >= HintDuration;
            IsOpen = !hasRead && leader.VLife > 0 && IsNeeded(isDue, scene);
            // If the hint ended early, because the hero walked on or died, it comes again later. Exception: when auto-fight has taken over,
            // the attack hint waits for the next hunt.
            if (hasRead || !IsOpen && _current == AttackHint && IsAutoFightOn) MarkSeen(1 << _current);
        }
        else if (leader.VLife > 0 && !UIManager.Instance.HidesMessages && FindHint(scene, leader.VLevel) is >= 0 and var next)
        {
            IsOpen = true;
            _current = next;
            _startPosition = leader.Coordinate;
            _shownAt = GameTime.RealTime;
        }
        // Set it again in every update, in case the language changes.
        if (IsOpen) Text.text = Global.GetLang(Hints[_current].Text);
        // Banners have priority, and during auto-travel its goal is shown in this place.
        Panel.SetActive(IsOpen && !BannerQueue.IsBusy && !WindowDock.AnyOpen && Global.Data.AutoTravel.Legs == null);
    }

    protected override void OnDestroyed() => IsOpen = false;

    private void MarkSeen(int flag) => LocalStorage.SetInt(Key, _seenFlags |= flag);

    /// <summary>Returns the index of the first hint that is needed now, or -1.</summary>
    private int FindHint(GScene scene, int level)
    {
        for (var i = 0; i < Hints.Length; i++)
            if (IsUnseen(i) && level <= Hints[i].Level && IsNeeded(Hints[i].IsDue, scene)) return i;
        return -1;
    }

    private bool IsUnseen(int hint)
    {
        var isUnseen = (_seenFlags & 1 << hint) == 0;
        if (hint != AttackHint)
            return isUnseen;
        return (_seenFlags & HasAttackedFlag) == 0 && (isUnseen || CombatTutorial.IsWaitingForAttack);
    }

    /// <summary>Whether a hint is needed now. Never during auto-fight: its status is shown in this place, and the player would not learn
    /// the control.</summary>
    private static bool IsNeeded(Func<GScene, bool> isDue, GScene scene) => !IsAutoFightOn && isDue(scene);

    /// <summary>Whether an enemy is close. False during auto-travel, when the hero only passes by.</summary>
    private static bool IsEnemyNear(GScene scene)
    {
        if (Global.Data.AutoTravel.Legs != null)
            return false;
        var hero = scene.Leader!.Coordinate;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            var isMonster = sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0 };
            if (isMonster && Global.GetTwoPointDistance(sprite.Coordinate, hero) < EnemyRange && scene.IsEnemy(sprite))
                return true;
        }
        return false;
    }
}
