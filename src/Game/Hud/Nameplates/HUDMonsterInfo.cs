namespace Dawnmere.Game;

/// <summary>Nameplate of a monster: name, countdown, element, bars, status icons and title.</summary>
public sealed class HUDMonsterInfo : CombatNameplate
{
    public BatchesSprite? xueTiao, xueTiaoBg, sprHudun, sprHudunBG, sprWuXing;

    private UITimer? _timer;
    private string _name = "";
    private string _lifeBarStyle = NameplateBarStyle.Life;

    public MonsterInfoManager.HUDMonsterInfoData Data => field ??= new MonsterInfoManager.HUDMonsterInfoData(this);

    private protected override (BatchesSprite, BatchesSprite) LifeBar => (xueTiao!, xueTiaoBg!);

    private protected override (BatchesSprite, BatchesSprite) ShieldBar => (sprHudun!, sprHudunBG!);

    /// <summary>Updates texts, element, bars and height.</summary>
    public void RefreshUI(string? name, Color nameColor, string? chengHao, float life, string lifeName,
        float hudun, string? hudunName, float height, long debuffEnd, int wuXing, int fontSize)
    {
        UpdateName(name, nameColor, chengHao, wuXing, fontSize);
        _lifeBarStyle = lifeName;
        SetBars(life, hudun, hudunName);
        SetHPBarState(debuffEnd);
        lookAtCamera!.baseHeight = height;
    }

    /// <summary>Shows only texts and icons, without bars.</summary>
    public void SetOtherName(string? name, Color color, string? chengHao, int wuXing, int fontSize)
    {
        UpdateName(name, color, chengHao, wuXing, fontSize);
        SetBars(0, 0, null);
    }

    /// <param name="life">From 0 to 1. At 0 both bars are hidden.</param>
    /// <param name="hudun">From 0 to 1.</param>
    /// <param name="hudunName">Sprite of the shield bar. Without it there is no shield bar.</param>
    public void SetBars(float life, float hudun, string? hudunName)
    {
        SetLife(life > 0 ? life : null);
        SetShield(life > 0 && !string.IsNullOrEmpty(hudunName) ? hudun : null, hudunName);
    }

    /// <summary>Shows the life bar in the colour for weakened monsters until the debuff ends.</summary>
    /// <param name="debuffEnd">Server time in milliseconds.</param>
    public void SetHPBarState(long debuffEnd)
    {
        var remaining = debuffEnd - Global.GetCorrectLocalTime();
        SetHPBarSprName(remaining < 1 ? _lifeBarStyle : NameplateBarStyle.Weakened);
        if (remaining > 0) InvokeShenLongXueMaiBuff(remaining / 1000f);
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

    /// <summary>Shows a countdown after the name.</summary>
    /// <param name="end">In seconds since the year 1. 0 changes nothing.</param>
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
        _timer.OnTimerTextChange = (_, args) => SetNameText(name + UITimer.GetTimeStrAutoChange2BySec(args.Value));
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
        // The old countdown belongs to the old name.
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
