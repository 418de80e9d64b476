using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Diamonds for everybody.</summary>
public sealed class RedEnvelopeScene : GameWindowScene
{
    public override string Name => "red envelope";

    public override void TryOut()
    {
        var panel = (SendRedEnvelopPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eSendRedEnvelopPart)!;
        panel.OnChangeIptHongBaoCount(this, new DPSelectedItemEventArgs { MyID = 500 });
        panel.BtnGetOnClickHandler(this, null);
        if (!UIManager.Instance.UIIsOpen(UIDefine.eSendRedEnvelopPart)) throw new InvalidOperationException("nobody can give more than he has");
    }

    protected override void OpenWindows() => UIManager.Instance.OpenUI(UIDefine.eSendRedEnvelopPart);
}

/// <summary>The medal that a hero raises. A number shows another one: "medals 7" stands for all of them.</summary>
public sealed class MedalScene : GameWindowScene
{
    public override string Name => "medals";

    public override void TryOut()
    {
        var panel = UIManager.Instance.GetIPanelByUIDefine(UIDefine.SvXunZhang)!.GetObj()!;
        panel.GetComponentInChildren<AdendaPropertyViewController>()!.PlayBurstEffectByType(0);
        panel.Transform.Find("Together")!.Host.SetActive(true);
    }

    protected override void OpenWindows()
    {
        var medal = Arguments is [var number, ..] ? int.Parse(number, System.Globalization.CultureInfo.InvariantCulture) : 3;
        Global.Data.adendaData = new PrestigeMedalData { MedalID = medal, LifeAdd = 300, AttackAdd = 30, DefenseAdd = 30, HitAdd = 15, Prestige = 200, PrestigeLeft = 1450 };
        UIManager.Instance.OpenUI(UIDefine.SvXunZhang);
    }
}

/// <summary>What one gets for days, levels and strength. The realm tells what waits.</summary>
public sealed class GiftScene : GameWindowScene
{
    public override string Name => "gifts";

    protected override void OpenWindows()
    {
        HotfixManager.Instance.InitNetwork();
        UIManager.Instance.OpenUI(UIDefine.eSevenDayActivity);
        Tell(TCPGameServerCmds.CMD_SPR_SIGN_INFO, "1:1,2:3");
        Tell(TCPGameServerCmds.CMD_SPR_QUERYUPLEVELGIFTINFO, "1:1:2,3");
        Tell(TCPGameServerCmds.CMD_SPR_QUERYCOMBATGIFTINFO, "1::1");

        static void Tell(TCPGameServerCmds command, string words) =>
            NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)command, System.Text.Encoding.UTF8.GetBytes(words)));
    }
}

/// <summary>A draw among eight prizes, decided before the light runs.</summary>
public sealed class WheelScene : GameWindowScene
{
    private const int Prize = 5;

    public override string Name => "wheel";

    public override void TryOut() =>
        UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChouJiangPart)!.GetObj()!.GetComponentInChildren<GoLuckDraw>()!.StartLuckDraw(0, Prize + 1, 5, 5);

    protected override void OpenWindows() => UIManager.Instance.OpenUI(UIDefine.eChouJiangPart);
}

/// <summary>Panels that the program opens to tell how long something lasts and what it brings: "awards 207" shows the one for players who are away.</summary>
public sealed class ActivityPanelScene : GameWindowScene
{
    private static readonly Dictionary<UIDefine, object[]> Calls = new()
    {
        [UIDefine.eMingXiangAward] = [5400L, 1800L],
        [UIDefine.eLowPowerPart] = [],
        [UIDefine.eMoBaiKaoHuo] = [754.5],
        [UIDefine.NeiGongTaskJiaSuPart] = [false],
        [UIDefine.eRaidersLostVaultPassPart] = [new Protocol_DuoBao_EndNotify { BestName = "Berta", BoxList = [1, 2, 1] }],
        [UIDefine.eRaidersLostVaultPart] = [],
    };

    public override string Name => "awards";

    public override void TryOut()
    {
        foreach (var (panel, args) in Calls)
        {
            UIManager.Instance.OpenUI(panel, args);
            if (!UIManager.Instance.UIIsOpen(panel)) throw new InvalidOperationException($"{panel} does not open");
        }
    }

    protected override void OpenWindows()
    {
        Global.Data.MeditateInfoList[1] = new MeditateData { MinLevel = -1, MaxLevel = -1, MaxZhuanSheng = 9, Experience = 40, BindJinBi = 3 };
        Global.IsLoadMingXiangExprInfo = true;
        MoBaiKaoHuoLogic.Instance.MyExp = 1280;
        // Today there is a hunt, and it has just begun.
        var hunt = ConfigDuoBaoQiBin.Instance.GetListDuoBaoQiBinVOCfg()![0];
        (hunt.ApplyWeek, hunt.TimePoints) = ("1,2,3,4,5,6,7", Global.GetCorrectDateTime().ToString("HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture));
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        var panel = Arguments is [var number, ..] ? (UIDefine)int.Parse(number, System.Globalization.CultureInfo.InvariantCulture) : UIDefine.eMingXiangAward;
        UIManager.Instance.OpenUI(panel, Calls[panel]);
    }
}

/// <summary>Wipes over a button, up to the right or down to the left.</summary>
public sealed class SwipeScene : WidgetScene
{
    private static readonly string[] Ways = ["no wipe  没有划动", "up  向上", "down  向下"];

    private UILabel _said = null!;

    public override string Name => "swipe";

    protected override void BuildContent()
    {
        Title("Wipe over the button  划过按钮");
        _said = Text("", Root, 740, 340, 22, Amber);
        var button = Sprite("button_round_normal", Root, 520, 240, 200, 200, 1, UISpriteType.Simple);
        Sprite("cursor_attack", button.Host, 60, 60, 80, 80, 2, UISpriteType.Simple);
        UITools.FitCollider(button.Host);
        button.Host.AddComponent(new NormalSkillSelectSprites
        {
            TweenUp = Arrow(Root, 700, 180, -45),
            TweenDown = Arrow(Root, 500, 460, 135),
            selectSpritesPressHandler = way => _said.text = Ways[way - 1],
        });
    }

    private UISprite Arrow(SceneObject parent, float x, float y, float turn)
    {
        var arrow = Sprite("arrow_up", parent, x, y, 90, 90, 3, UISpriteType.Simple);
        (arrow.pivot, arrow.color) = (UIPivot.Center, Amber with { A = 0.25f });
        arrow.Transform.LocalEulerAngles = new Vector3(0, 0, turn);
        return arrow;
    }
}

/// <summary>What a newcomer is shown, step by step: the number behind the name says which.</summary>
public sealed class TutorialScene : GameWindowScene
{
    public override string Name => "guide";

    public override void TryOut()
    {
        if (ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.MainBag) is not { IsActive: true })
            throw new InvalidOperationException("better gear lies in the bag, and nothing says so");
        UIManager.Instance.OpenUI(ConfigNewerGuide.Instance.GetNewerGuideVoByID(1)!.MeiJuZhi, 202, 0);
    }

    protected override void OpenWindows()
    {
        CommonFacade.UIEventCenterLogic_InitListener?.Invoke();
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        var step = Arguments is [var number, ..] ? int.Parse(number, System.Globalization.CultureInfo.InvariantCulture) : 1;
        UIManager.Instance.OpenUI(UIDefine.ePlayGameGuide, ConfigNewerGuide.Instance.GetNewerGuideVoByID(step));
    }
}
