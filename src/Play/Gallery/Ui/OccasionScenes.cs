/*
 * Puts five scenes for special occasions into the gallery: a gift of diamonds, a medal, a prize
 * wheel, a wipe button and the newcomer's guide. OpenWindows or Fill sets up the controls and
 * connects their handlers, and the first word of the arguments may pick a medal or a guide step.
 * Try, where a scene has one, repeats the player's action from code; in the red envelope and the
 * guide it throws when the expected state is missing. The medal and the wheel keep their state in
 * fields, which each turn changes before the view follows.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Diamonds for everybody.</summary>
public sealed class RedEnvelopeScene : WorkWindowScene
{
    public override string Name => "red envelope";

    public override void Try()
    {
        var panel = (SendRedEnvelopPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eSendRedEnvelopPart)!;
        // Enters 500 and presses the button. The check below expects the panel to stay open, which
        // it takes as the sign that the sum was refused.
        panel.OnChangeIptHongBaoCount(this, new DPSelectedItemEventArgs { MyID = 500 });
        panel.BtnGetOnClickHandler(this, null);
        if (!UIManager.Instance.UIIsOpen(UIDefine.eSendRedEnvelopPart)) throw new InvalidOperationException("nobody can give more than he has");
    }

    protected override void OpenWindows() => UIManager.Instance.OpenUI(UIDefine.eSendRedEnvelopPart);
}

/// <summary>A medal that rises with each click, and at its side what full ones add together. A number shows another medal: "medals 1" a full one.</summary>
public sealed class MedalScene : WidgetScene
{
    private const int Rising = 3;

    private AdendaPropertyViewController _medal = null!;
    private PrestigeMedalData _state = null!;

    public override string Name => "medals";

    public override void Try() => Raise();

    protected override void Fill()
    {
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleID = 1, Level = 20, UserMoney = 340 };
        // The field and Global.Data hold the same object, so what Raise changes is also changed
        // for whoever reads the global data.
        Global.Data.adendaData = _state = new PrestigeMedalData { MedalID = Rising, LifeAdd = 300, AttackAdd = 30, DefenseAdd = 30, HitAdd = 15, Prestige = 200, PrestigeLeft = 1450 };
        _medal = Control<AdendaPropertyViewController>("Occasions/Medal", Top, -240, 7);
        var together = Control<AdendaLevelupExtraPropertyController>("Occasions/MedalsTogether", Top, 240, 7);
        together.SetLevelupExtraProperty();
        _medal.Init();
        Button("Raise").OnClick = _ => Raise();
        Button("More").OnClick = _ => together.Host.SetActive(true);
        Show(Words is [var medal, ..] ? int.Parse(medal, System.Globalization.CultureInfo.InvariantCulture) : Rising);
    }

    private GButton Button(string name) => _medal.Transform.Find(name)!.GetComponent<GButton>()!;

    private void Show(int medal)
    {
        _medal.SetThumbnail(medal);
        _medal.RefreshNewPropertiesByMedalID(medal);
        _medal.RefreshAvailablePrestigeField();
        _medal.RefreshAvailableDiamondField();
    }

    /// <summary>
    /// Does nothing once the life bonus has reached 600 or the prestige left does not cover the
    /// price. From 300 life and 1450 prestige, five raises lead to 600 and 450, so here the first
    /// limit ends it. Afterwards the rising medal is shown, even when the arguments had picked
    /// another.
    /// </summary>
    private void Raise()
    {
        if (_state.LifeAdd >= 600 || _state.PrestigeLeft < _state.Prestige)
            return;
        (_state.LifeAdd, _state.AttackAdd, _state.DefenseAdd, _state.HitAdd) = (_state.LifeAdd + 60, _state.AttackAdd + 6, _state.DefenseAdd + 6, _state.HitAdd + 3);
        _state.PrestigeLeft -= _state.Prestige;
        _medal.PlayBurstEffectByType(0);
        Show(Rising);
    }
}

/// <summary>A draw among eight prizes, decided before the light runs.</summary>
public sealed class WheelScene : WidgetScene
{
    private const int Prizes = 8;

    private GoLuckDraw _wheel = null!;
    private GButton _turn = null!;
    private UILabel _won = null!;
    private int _prize = 2;

    public override string Name => "wheel";

    public override void Try() => Turn();

    protected override void Fill()
    {
        _wheel = Control<GoLuckDraw>("Occasions/LuckWheel", Top, 0, 7);
        _won = Text("", Top, 900, 340, 22, Amber);
        // Only when the wheel reports its result is the button freed and the prize named. The
        // field counts from 0, the text from 1.
        _wheel.DPSelectedItem = (_, _) =>
        {
            _turn.isEnabled = true;
            _won.text = $"Prize {_prize + 1}  第{_prize + 1}个奖品";
        };
        _turn = _wheel.Transform.Find("Turn")!.GetComponent<GButton>()!;
        _turn.OnClick = _ => Turn();
        Turn();
    }

    /// <summary>
    /// Fixes the prize before the wheel starts and locks the button until the wheel reports back.
    /// Steps of 3 among 8 reach each prize once in eight turns: from 2 to 5, 0, 3, 6, 1, 4, 7 and 2
    /// again. The wheel gets the number counted from 1.
    /// </summary>
    private void Turn()
    {
        (_turn.isEnabled, _won.text, _prize) = (false, "", (_prize + 3) % Prizes);
        _wheel.StartLuckDraw(0, _prize + 1, 5, 5);
    }
}

/// <summary>Wipes over a button, up to the right or down to the left.</summary>
public sealed class SwipeScene : WidgetScene
{
    /// <summary>
    /// The order matters: the press handler gets a way from 1 to 3 and takes the text at that
    /// number less one.
    /// </summary>
    private static readonly string[] Ways = ["no wipe  没有划动", "up  向上", "down  向下"];

    private UILabel _said = null!;

    public override string Name => "swipe";

    protected override void Fill()
    {
        Title("Wipe over the button  划过按钮");
        _said = Text("", Top, 740, 340, 22, Amber);
        var button = Sprite("button_round_normal", Top, 520, 240, 200, 200, 1, UISpriteType.Simple);
        Sprite("cursor_attack", button.Host, 60, 60, 80, 80, 2, UISpriteType.Simple);
        UITools.FitCollider(button.Host);
        button.Host.AddComponent(new NormalSkillSelectSprites
        {
            TweenUp = Arrow(Top, 700, 180, -45),
            TweenDown = Arrow(Top, 500, 460, 135),
            selectSpritesPressHandler = way => _said.text = Ways[way - 1],
        });
    }

    /// <summary>
    /// Makes a faint arrow that turns about its middle, for which the pivot is set to the centre.
    /// The turns -45 and 135 are half a circle apart, so the two arrows point opposite ways.
    /// </summary>
    private UISprite Arrow(SceneObject parent, float x, float y, float turn)
    {
        var arrow = Sprite("arrow_up", parent, x, y, 90, 90, 3, UISpriteType.Simple);
        (arrow.pivot, arrow.color) = (UIPivot.Center, Amber with { A = 0.25f });
        arrow.Transform.LocalEulerAngles = new Vector3(0, 0, turn);
        return arrow;
    }
}

/// <summary>What a newcomer is shown, step by step: the number behind the name says which.</summary>
public sealed class GuideScene : WorkWindowScene
{
    public override string Name => "guide";

    public override void Try()
    {
        if (ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.MainBag) is not { IsActive: true }) throw new InvalidOperationException("better gear lies in the bag, and nothing says so");
        // The window to open comes from the guide's first entry, whatever step the arguments
        // chose.
        UIManager.Instance.OpenUI(ConfigNewerGuide.Instance.GetNewerGuideVoByID(1)!.MeiJuZhi, 202, 0);
    }

    protected override void OpenWindows()
    {
        CommonFacade.UIEventCenterLogic_InitListener?.Invoke();
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        var step = Words is [var number, ..] ? int.Parse(number, System.Globalization.CultureInfo.InvariantCulture) : 1;
        UIManager.Instance.OpenUI(UIDefine.ePlayGameGuide, ConfigNewerGuide.Instance.GetNewerGuideVoByID(step));
    }
}
