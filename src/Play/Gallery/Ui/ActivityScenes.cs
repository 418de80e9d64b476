using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The panel that sends a red envelope: diamonds for other players.</summary>
public sealed class RedEnvelopeScene : GameWindowScene
{
    public override string Name => "red envelope";

    public override void TryOut()
    {
        var panel = (SendRedEnvelopPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eSendRedEnvelopPart)!;
        panel.OnChangeIptHongBaoCount(this, new DPSelectedItemEventArgs { MyID = 500 });
        panel.BtnGetOnClickHandler(this, null);
        if (!UIManager.Instance.UIIsOpen(UIDefine.eSendRedEnvelopPart))
            throw new InvalidOperationException("the panel accepted more diamonds than the player has");
    }

    protected override void OpenWindows() => UIManager.Instance.OpenUI(UIDefine.eSendRedEnvelopPart);
}

/// <summary>The panel that upgrades a medal. "medals 7" shows it after all six medals are complete.</summary>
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
        Global.Data.adendaData = new PrestigeMedalData
        {
            MedalID = medal,
            LifeAdd = 300,
            AttackAdd = 30,
            DefenseAdd = 30,
            HitAdd = 15,
            Prestige = 200,
            PrestigeLeft = 1450
        };
        UIManager.Instance.OpenUI(UIDefine.SvXunZhang);
    }
}

/// <summary>The rewards for sign-ins, levels and combat power, some of them ready to collect.</summary>
public sealed class ActivityRewardScene : GameWindowScene
{
    public override string Name => "rewards";

    protected override void OpenWindows()
    {
        HotfixManager.Instance.InitNetwork();
        UIManager.Instance.OpenUI(UIDefine.eSevenDayActivity);
        Send(TCPGameServerCmds.CMD_SPR_SIGN_INFO, "1:1,2:3");
        Send(TCPGameServerCmds.CMD_SPR_QUERYUPLEVELGIFTINFO, "1:1:2,3");
        Send(TCPGameServerCmds.CMD_SPR_QUERYCOMBATGIFTINFO, "1::1");

        static void Send(TCPGameServerCmds command, string text) =>
            NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)command, System.Text.Encoding.UTF8.GetBytes(text)));
    }
}

/// <summary>The prize wheel.</summary>
public sealed class WheelScene : GameWindowScene
{
    private const int PrizeIndex = 5;

    public override string Name => "prize wheel";

    public override void TryOut() =>
        UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChouJiangPart)!.GetObj()!.GetComponentInChildren<GoLuckDraw>()!
            .StartLuckDraw(0, PrizeIndex + 1, 5, 5);

    protected override void OpenWindows() => UIManager.Instance.OpenUI(UIDefine.eChouJiangPart);
}

/// <summary>Panels for activities that run for some time. "activity panels 207" opens the panel with this number.</summary>
public sealed class ActivityPanelScene : GameWindowScene
{
    private static readonly Dictionary<UIDefine, object[]> PanelArguments = new()
    {
        [UIDefine.eMingXiangAward] = [5400L, 1800L],
        [UIDefine.eLowPowerPart] = [],
        [UIDefine.eMoBaiKaoHuo] = [754.5],
        [UIDefine.NeiGongTaskJiaSuPart] = [false],
        [UIDefine.eRaidersLostVaultPassPart] = [new Protocol_DuoBao_EndNotify { BestName = "Berta", BoxList = [1, 2, 1] }],
        [UIDefine.eRaidersLostVaultPart] = [],
    };

    public override string Name => "activity panels";

    public override void TryOut()
    {
        foreach (var (panel, args) in PanelArguments)
        {
            UIManager.Instance.OpenUI(panel, args);
            if (!UIManager.Instance.UIIsOpen(panel)) throw new InvalidOperationException($"{panel} does not open");
        }
    }

    protected override void OpenWindows()
    {
        Global.Data.MeditateInfoList[1] = new MeditateData
        {
            MinLevel = -1,
            MaxLevel = -1,
            MaxZhuanSheng = 9,
            Experience = 40,
            BindJinBi = 3
        };
        Global.IsLoadMingXiangExprInfo = true;
        MoBaiKaoHuoLogic.Instance.MyExp = 1280;
        // Make the treasure hunt start now.
        var hunt = ConfigDuoBaoQiBin.Instance.GetListDuoBaoQiBinVOCfg()![0];
        hunt.ApplyWeek = "1,2,3,4,5,6,7";
        hunt.TimePoints = Global.GetCorrectDateTime().ToString("HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        var panel = Arguments is [var number, ..]
            ? (UIDefine)int.Parse(number, System.Globalization.CultureInfo.InvariantCulture)
            : UIDefine.eMingXiangAward;
        UIManager.Instance.OpenUI(panel, PanelArguments[panel]);
    }
}

/// <summary>A skill button that recognizes swipes up and down.</summary>
public sealed class SwipeScene : WidgetScene
{
    private static readonly string[] Directions = ["no swipe  没有划动", "up  向上", "down  向下"];

    private UILabel _result = null!;

    public override string Name => "swipe";

    protected override void BuildContent()
    {
        AddTitle("Swipe over the button  划过按钮");
        _result = AddText("", Root, 740, 340, 22, Amber);
        var button = AddSprite("button_round_normal", Root, 520, 240, 200, 200, 1, UISpriteType.Simple);
        AddSprite("cursor_attack", button.Host, 60, 60, 80, 80, 2, UISpriteType.Simple);
        UITools.FitCollider(button.Host);
        button.Host.AddComponent(new NormalSkillSelectSprites
        {
            TweenUp = AddArrow(Root, 700, 180, -45),
            TweenDown = AddArrow(Root, 500, 460, 135),
            selectSpritesPressHandler = direction => _result.text = Directions[direction - 1],
        });
    }

    private UISprite AddArrow(SceneObject parent, float x, float y, float angle)
    {
        var arrow = AddSprite("arrow_up", parent, x, y, 90, 90, 3, UISpriteType.Simple);
        arrow.pivot = UIPivot.Center;
        arrow.color = Amber with { A = 0.25f };
        arrow.Transform.LocalEulerAngles = new Vector3(0, 0, angle);
        return arrow;
    }
}

/// <summary>The tutorial's step 1, or another one: "tutorial 3".</summary>
public sealed class TutorialScene : GameWindowScene
{
    public override string Name => "tutorial";

    public override void TryOut()
    {
        if (ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.MainBag) is not { IsActive: true })
            throw new InvalidOperationException("the bag holds better gear, but its red dot is off");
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
