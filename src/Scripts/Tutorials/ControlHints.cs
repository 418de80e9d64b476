using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>A line that tells a newcomer what his hand can do here, until he has done it or goes on. None comes twice that he had time for.</summary>
public sealed class ControlHints : Behaviour
{
    /// <summary>In centimetres: how far one has to walk to know how, and how near a foe is told of.</summary>
    private const int WalkDistance = 300, EnemyRange = 900;

    private const double HintDuration = 12;

    /// <summary>The lesson that comes again with each of the first hunts, until he has struck.</summary>
    private const int AttackLesson = 1;

    /// <summary>Percent of his life below which he is told how to drink.</summary>
    private const int LowLifePercent = 50;

    /// <summary>Each is for heroes up to a level: others know.</summary>
    private static readonly (string Words, int Level, Func<GScene, bool> IsDue, Func<GScene, Point, bool> IsDone)[] Lessons =
    [
        ("点击地面行走，或使用 W A S D。", 1, static _ => true, static (scene, from) => Global.GetTwoPointDistance(scene.Leader!.Coordinate, from) >= WalkDistance),
        ("右键点击或按空格键攻击。", FirstFights.MaxLevel, static scene => FirstFights.IsWaitingForAttack || IsEnemyNear(scene),
            static (scene, _) => scene.SelectedSprite is { } foe && foe.VLife < foe.VLifeMax),
        ("地面发亮了：走到圈外！", FirstFights.MaxLevel, static scene => scene.Telegraphs.Covers(scene.Leader!.Coordinate),
            static (scene, from) => scene.Telegraphs.Covers(from) && !scene.Telegraphs.Covers(scene.Leader!.Coordinate)),
        ("受伤了：按 Q 喝药！", 10, static scene => PotionSupply.NeedsPotion(scene, LowLifePercent), static (_, _) => PotionSupply.HasJustDrunk),
    ];

    /// <summary>The bit that says so, above those of the lessons.</summary>
    private static readonly int HasAttackedFlag = 1 << Lessons.Length;

    public SceneObject Panel = null!;
    public UILabel Text = null!;

    /// <summary>Which one he reads or has read last, and a bit for each that he has had.</summary>
    private int _current, _seenFlags;
    private Point _startPosition;
    private double _shownAt, _nextUpdate;

    /// <summary>What else has to be said waits for it.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>Also while a web or frost holds him and his fight only rests, and until the realm has heard that it goes on.</summary>
    private static bool IsAutoFightOn => Global.IsAutoFighting() || Global.Data.GameScene is { AutoFight.PendingTargetKind: not null };

    private static string Key => $"Lessons_{Global.Data.roleData?.RoleID}";

    protected override void OnStarted() => _seenFlags = LocalStorage.GetIntValue(Key);

    protected override void OnUpdate()
    {
        // In its place stands at once what he does by himself.
        if (IsAutoFightOn || Global.Data.AutoTravel.Legs != null) Panel.SetActive(false);
        if (!UpdateThrottle.IsDue(ref _nextUpdate) || Global.Data.GameScene is not { Leader: { } leader } scene)
            return;
        if (BannerQueue.IsBusy || UIManager.Instance.HidesMessages) _shownAt = GameTime.RealTime;
        // The player has, not his hero by himself.
        if ((_seenFlags & HasAttackedFlag) == 0 && scene.AttackController.AutoAttack != AutoAttack.None && !Global.IsAutoFighting()) Remember(HasAttackedFlag);
        if (IsOpen)
        {
            var (_, _, isDue, isDone) = Lessons[_current];
            var hasRead = isDone(scene, _startPosition) || GameTime.RealTime - _shownAt >= HintDuration;
            IsOpen = !hasRead && leader.VLife > 0 && IsNeeded(isDue, scene);
            // Who has gone on, fallen or logged out is told another time. How to strike he hears with the next hunt:
            // after one that has gone on by itself he has to go back, not to strike.
            if (hasRead || !IsOpen && _current == AttackLesson && IsAutoFightOn) Remember(1 << _current);
        }
        else if (leader.VLife > 0 && !UIManager.Instance.HidesMessages && FindLesson(scene, leader.VLevel) is >= 0 and var next)
        {
            (IsOpen, _current, _startPosition, _shownAt) = (true, next, leader.Coordinate, GameTime.RealTime);
        }
        // The player may choose another language meanwhile.
        if (IsOpen) Text.text = Global.GetLang(Lessons[_current].Words);
        // Below all other words, in the place of those that tell where he is on his way to.
        Panel.SetActive(IsOpen && !BannerQueue.IsBusy && !WindowDock.AnyOpen && Global.Data.AutoTravel.Legs == null);
    }

    protected override void OnDestroyed() => IsOpen = false;

    private void Remember(int had) => LocalStorage.SetInt(Key, _seenFlags |= had);

    /// <summary>The first that he needs now; -1 for none.</summary>
    private int FindLesson(GScene scene, int level)
    {
        for (var i = 0; i < Lessons.Length; i++)
            if (IsUnseen(i) && level <= Lessons[i].Level && IsNeeded(Lessons[i].IsDue, scene)) return i;
        return -1;
    }

    private bool IsUnseen(int lesson) => lesson == AttackLesson ? (_seenFlags & HasAttackedFlag) == 0 && (FirstFights.IsWaitingForAttack || (_seenFlags & 1 << AttackLesson) == 0) : (_seenFlags & 1 << lesson) == 0;

    /// <summary>Not while the hero fights by himself: that is told in this very place, and the player learns nothing from it.</summary>
    private static bool IsNeeded(Func<GScene, bool> isDue, GScene scene) => !IsAutoFightOn && isDue(scene);

    /// <summary>Whoever is on his way only runs past.</summary>
    private static bool IsEnemyNear(GScene scene)
    {
        if (Global.Data.AutoTravel.Legs != null)
            return false;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0 } && Global.GetTwoPointDistance(sprite.Coordinate, scene.Leader!.Coordinate) < EnemyRange && scene.IsEnemy(sprite))
                return true;
        return false;
    }
}
