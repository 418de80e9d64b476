using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.News;

namespace Dawnmere.Scripts.Guides;

/// <summary>A line that tells a newcomer what his hand can do here, until he has done it or goes on. None comes twice that he had time for.</summary>
public sealed class FirstSteps : Behaviour
{
    /// <summary>In centimetres: how far one has to walk to know how, and how near a foe is told of.</summary>
    private const int Walked = 300, Near = 900;

    private const double Stay = 12;

    private static readonly (string Words, Func<GScene, bool> IsDue, Func<GScene, Point, bool> IsDone)[] Lessons =
    [
        ("点击地面行走，或使用 W A S D。", static _ => true, static (scene, from) => Global.GetTwoPointDistance(scene.Leader!.Coordinate, from) >= Walked),
        ("右键点击或按空格键攻击。", IsFoeNear, static (scene, _) => scene.SelectedSprite is { } foe && foe.VLife < foe.VLifeMax),
        ("地面发亮了：走到圈外！", static scene => scene.Dangers.AreThere, static (scene, _) => scene.SelectedSprite is { IsOutOfBreath: true }),
    ];

    public SceneObject Plate = null!;
    public UILabel Words = null!;

    private int _next;
    private Point _from;
    private double _since, _nextLook;

    /// <summary>What else has to be said waits for it.</summary>
    public static bool IsOpen { get; private set; }

    private static string Key => $"FirstSteps_{Global.Data.roleData?.RoleID}";

    protected override void OnStarted() => _next = LocalStorage.GetIntValue(Key);

    protected override void OnUpdate()
    {
        if (!Pace.IsDue(ref _nextLook) || Global.Data.GameScene is not { Leader: { VLife: > 0 } leader } scene)
            return;
        if (Headline.IsShown) _since = GameTime.RealTime;
        if (IsOpen)
        {
            var (_, isDue, isDone) = Lessons[_next - 1];
            IsOpen = !isDone(scene, _from) && GameTime.RealTime - _since < Stay;
            if (IsOpen && !isDue(scene))
            {
                // He has gone on, and is told another time.
                IsOpen = false;
                LocalStorage.SetInt(Key, --_next);
            }
        }
        else if (_next < Lessons.Length && leader.VLevel == 1 && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap) && Lessons[_next].IsDue(scene))
        {
            (IsOpen, _from, _since) = (true, leader.Coordinate, GameTime.RealTime);
            Words.text = Global.GetLang(Lessons[_next].Words);
            LocalStorage.SetInt(Key, ++_next);
        }
        // Below all other words, in the place of those that tell where he is on his way to.
        Plate.SetActive(IsOpen && !Headline.IsShown && !WorkWindows.AnyOpen && Global.Data.Journey.Legs == null);
    }

    protected override void OnDestroyed() => IsOpen = false;

    /// <summary>Whoever is on his way only runs past.</summary>
    private static bool IsFoeNear(GScene scene)
    {
        if (Global.Data.Journey.Legs != null)
            return false;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0 } && Global.GetTwoPointDistance(sprite.Coordinate, scene.Leader!.Coordinate) < Near && scene.IsFoe(sprite)) return true;
        return false;
    }
}
