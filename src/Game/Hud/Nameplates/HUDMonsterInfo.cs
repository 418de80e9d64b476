namespace Dawnmere.Game;

/// <summary>What hangs over monsters: a name that may count down, an element, bars, states and a title.</summary>
public sealed class HUDMonsterInfo : CombatNameplate
{
    public BatchesSprite? xueTiao, xueTiaoBg, sprHudun, sprHudunBG, sprWuXing;

    private UITimer? _timer;
    private string _name = "";
    private string _lifeBarStyle = NameplateBarStyle.Life;

    public MonsterInfoManager.HUDMonsterInfoData Data => field ??= new MonsterInfoManager.HUDMonsterInfoData(this);

    private protected override (BatchesSprite, BatchesSprite) LifeBar => (xueTiao!, xueTiaoBg!);

    private protected override (BatchesSprite, BatchesSprite) ShieldBar => (sprHudun!, sprHudunBG!);

    /// <summary>Everything at once.</summary>
    public void RefreshUI(string? name, Color nameColor, string? chengHao, float life, string lifeName,
        float hudun, string? hudunName, float height, long debuffEnd, int wuXing, int fontSize)
    {
        UpdateName(name, nameColor, chengHao, wuXing, fontSize);
        _lifeBarStyle = lifeName;
        SetBars(life, hudun, hudunName);
        SetHPBarState(debuffEnd);
        lookAtCamera!.baseHeight = height;
    }

    /// <summary>Only words and pictures.</summary>
    public void SetOtherName(string? name, Color color, string? chengHao, int wuXing, int fontSize)
    {
        UpdateName(name, color, chengHao, wuXing, fontSize);
        SetBars(0, 0, null);
    }

    /// <summary>The parts that are left, from 0 to 1. Without life there is no bar, and without a picture no shield.</summary>
    public void SetBars(float life, float hudun, string? hudunName)
    {
        SetLife(life > 0 ? life : null);
        SetShield(life > 0 && !string.IsNullOrEmpty(hudunName) ? hudun : null, hudunName);
    }

    /// <summary>The life of the weakened has another colour, until then in milliseconds.</summary>
    public void SetHPBarState(long debuffEnd)
    {
        var left = debuffEnd - Global.GetCorrectLocalTime();
        SetHPBarSprName(left < 1 ? _lifeBarStyle : NameplateBarStyle.Weakened);
        if (left > 0) InvokeShenLongXueMaiBuff(left / 1000f);
    }

    public void SetHPBarSprName(string sprite)
    {
        if (xueTiao!.sprite?.Data.name != sprite)
            xueTiao.sprite = CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, sprite);
    }

    public void InvokeShenLongXueMaiBuff(float seconds)
    {
        CancelCall(InvokRecHpBar);
        CallLater(InvokRecHpBar, seconds);
    }

    public void InvokRecHpBar() => SetHPBarSprName(_lifeBarStyle);

    /// <summary>The name is followed by the time until then, in seconds of the calendar; 0 changes nothing.</summary>
    public void SetLeftTime(long end)
    {
        if (end > 0)
            RefreshLeftTime(new DateTime(Math.Min(end, DateTime.MaxValue.Ticks / TimeSpan.TicksPerSecond) * TimeSpan.TicksPerSecond));
    }

    public void RefreshLeftTime(DateTime end)
    {
        _timer?.Dispose();
        var name = _name;
        _timer = new UITimer { TimerType = UITimerType.Countdown };
        _timer.OnTimerTextChange = (_, left) => SetNameText(name + UITimer.GetTimeStrAutoChange2BySec(left.Value));
        _timer.TimerOver = (_, _) => SetNameText(_name);
        _timer.TargetTime = end;
        _timer.Play();
    }

    internal override void Reset()
    {
        base.Reset();
        _timer?.Dispose();
        CancelCall(InvokRecHpBar);
        SetIcon(sprWuXing, null);
    }

    private protected override void AddParts()
    {
        AddLine(textName!, [sprWuXing], []);
        AddRow(skillBuffer);
        AddImage(spriteChengHao);
    }

    private void UpdateName(string? name, Color color, string? chengHao, int wuXing, int fontSize)
    {
        // The time was that of the other name.
        if (_name != (name ?? "")) _timer?.Dispose();
        _name = name ?? "";
        SetName(name, color, chengHao, fontSize);
        SetIcon(sprWuXing, wuXing > 0
            ? ConfigSystemParam.GetSystemParamStringArrayByName("WuXingIcon")?.ElementAtOrDefault(wuXing - 1) : null);
    }

    private void SetNameText(string name)
    {
        NeedsLayout = true;
        textName!.text = name;
    }

    protected override void OnDestroyed() => _timer?.Dispose();
}
