using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;

namespace Dawnmere.Scripts.Dungeons;

/// <summary>Tells in a dungeon, in the place of the quests, what is to do there and how long the hero may stay.</summary>
public sealed class DungeonStatePart : DefaultPanel
{
    public SceneObject Piece = null!;
    public TimeLimitBar Time = null!;
    public UILabel Goal = null!;
    public GButton LeaveBtn = null!;

    private static double _nextLook;

    private static (int Map, long Since) _entered;

    /// <summary>The dungeon around the hero, null in the lands that all share.</summary>
    public static FuBenVO? Current => Global.Data.roleData is { } role ? ConfigFuBen.GetFuBenVOByMapCode(role.MapCode) : null;

    /// <summary>Seconds. A lost connection does not turn the clock back.</summary>
    public static double TimeLeft
    {
        get
        {
            var map = Current?.MapCode ?? 0;
            if (map != _entered.Map) _entered = (map, Global.GetCorrectLocalTime());
            return Math.Max(0, (ConfigFuBenMap.GetFuBenMapVOByMapCode(map)?.MaxTime ?? 0) * 60 - (Global.GetCorrectLocalTime() - _entered.Since) / 1000.0);
        }
    }

    /// <summary>Opens and closes itself with the dungeon, and makes room for windows.</summary>
    public static void Watch()
    {
        if (!Pace.IsDue(ref _nextLook))
            return;
        var isInside = Current != null;
        if (UIManager.Instance.TryGetUI<DungeonStatePart>(out var state)) state.Piece.SetActive(!WorkWindows.AnyOpen);
        if (UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart) == isInside)
            return;
        if (!isInside) _entered = default;
        if (isInside) UIManager.Instance.OpenUI(UIDefine.DungeonStatePart);
        else UIManager.Close(UIDefine.DungeonStatePart);
    }

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        if (Current is not { } dungeon)
            return;
        Time.LeftSecs = TimeLeft;
        Time.StartTimer(dungeon.MapCode);
        ShowGoal(isDone: false);
    }

    public override void OnExit() => Time.StopTimer();

    /// <summary>The way out leads through the gate.</summary>
    internal void ShowGoal(bool isDone) => Goal.text = isDone ? $"[{Tone.Good}]{Global.GetLang("完成了！从大门离开。")}[-]"
        : string.Format(Global.GetLang("击败{0}"), Global.GetLang(ConfigMonsters.GetMonsterXmlNodeByID(Current?.BossID ?? 0)?.SName ?? ""));

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        LeaveBtn.OnClick = static _ => MapPlace.On(Global.Data.roleData!.MapCode).Find(static place => place.Kind == MapPlaceKind.Gate)?.GoThere();
    }
}
