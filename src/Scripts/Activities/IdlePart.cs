using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Activities;

/// <summary>Nobody has touched the game for long: it saves power, and tells what the hero gains by himself. Any key or click ends it.</summary>
public sealed class IdlePart : ActivityPart
{
    private const int IdleFrameRate = 20;

    /// <summary>What he had when the view opened, when that was, and when the player was last there: a lost line closes the view, and it goes on with the same.</summary>
    private static readonly PerRole<(long Touched, double Start, int Level, long Experience, long Coins)> StartState = new();

    private RoleData _role = null!;
    private int _normalFrameRate;
    private bool _isWoken;
    private double _nextUpdate;

    /// <summary>Only for who stands, with his line: whoever comes back to a fallen hero, or to a world that is away, is to read just that.</summary>
    public static bool CanOpen => Global.Data is { WaitingForMapChange: false, GameScene: not { IsDead: true } } && !GameInstance.Game.ConnectionMonitor.IsLost;

    /// <summary>The key that wakes the player does not send what he had begun to write.</summary>
    public override bool InterruptsTyping => true;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        GlobalConst.isLowPower = true;
        _normalFrameRate = GameTime.TargetFrameRate;
        GameTime.TargetFrameRate = IdleFrameRate;
        _role = Global.Data.roleData!;
        if (StartState.Value.Touched != MainGame._current!.frontTicks) StartState.Value = (MainGame._current.frontTicks, GameTime.RealTime, _role.Level, _role.Experience, _role.Money1);
        Info.Title.text = Global.GetLang("休息一下");
        Info.CountUp(StartState.Value.Start);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Not before he lets go: the key that woke the player does nothing else, and the click ends on this panel.
        if (_isWoken && !MainGame.IsPlayerActive || !CanOpen)
        {
            Close();
            return;
        }
        if (!_isWoken && MainGame.IsPlayerActive) WakeUp();
        if (_isWoken || !UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        Info.Description.text = Global.GetLang(Global.IsAutoFighting() ? "英雄自己继续战斗。" : "英雄在等你。");
        var before = StartState.Value;
        var experience = _role.Experience - before.Experience + ConfigLevelUp.GetExperienceBetween(before.Level, _role.Level);
        Info.ShowRewards((AwardsTypes.Exp, experience), (AwardsTypes.BindJinBi, _role.Money1 - before.Coins));
    }

    /// <summary>He is back, and sees his hero at once.</summary>
    private void WakeUp()
    {
        _isWoken = true;
        GameTime.TargetFrameRate = _normalFrameRate;
        Host.GetComponent<UIPanel>()!.alpha = 0;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (GlobalConst.isLowPower) GameTime.TargetFrameRate = _normalFrameRate;
        GlobalConst.isLowPower = false;
    }
}
