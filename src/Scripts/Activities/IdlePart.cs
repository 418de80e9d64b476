using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Activities;

/// <summary>Covers the game after a long time without input. Lowers the frame rate and shows what the hero has gained since. Any key, click
/// or turn of the mouse wheel closes it.</summary>
public sealed class IdlePart : ActivityPart
{
    private const int IdleFrameRate = 20;

    /// <summary>Level, experience and coins when the panel first opened. Static, because the panel closes when the connection is lost. If
    /// it opens again and there was no input since, it continues the count.</summary>
    private static readonly PerRole<(long LastInput, double Start, int Level, long Experience, long Coins)> StartState = new();

    private RoleData _role = null!;
    private int _normalFrameRate;
    private bool _isWoken;
    private double _nextUpdate;

    /// <summary>Whether the panel may open. Not while the hero is dead, a map loads or the connection is lost, because the player has to
    /// see that.</summary>
    public static bool CanOpen =>
        Global.Data is { WaitingForMapChange: false, GameScene: not { IsDead: true } } && !GameInstance.Game.ConnectionMonitor.IsLost;

    /// <summary>Takes the keys from the chat, so that the key that wakes the player does not send his unfinished message.</summary>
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
        if (StartState.Value.LastInput != MainGame._current!.frontTicks)
            StartState.Value = (MainGame._current.frontTicks, GameTime.RealTime, _role.Level, _role.Experience, _role.Money1);
        Info.Title.text = Global.GetLang("休息一下");
        Info.CountUp(StartState.Value.Start);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Close only when the key or button is released, so that this key press has no other effect in the game.
        if (_isWoken && !MainGame.IsPlayerActive || !CanOpen)
        {
            Close();
            return;
        }
        if (!_isWoken && MainGame.IsPlayerActive) WakeUp();
        if (_isWoken || !UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        Info.Description.text = Global.GetLang(Global.IsAutoFighting() ? "英雄自己继续战斗。" : "英雄在等你。");
        var start = StartState.Value;
        var experience = _role.Experience - start.Experience + ConfigLevelUp.GetExperienceBetween(start.Level, _role.Level);
        Info.ShowRewards((AwardsTypes.Exp, experience), (AwardsTypes.BindJinBi, _role.Money1 - start.Coins));
    }

    /// <summary>Shows the game again at once. The panel stays until the key or button is released.</summary>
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
