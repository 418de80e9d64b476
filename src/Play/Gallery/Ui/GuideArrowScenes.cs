namespace Dawnmere.Play.Gallery;

/// <summary>The guide arrow to a place on the map, and a skill effect in a panel. "guide arrow 31 25 3206" sets x and y in metres, and the
/// effect.</summary>
public sealed class GuideArrowScene : GameWindowScene
{
    private const int BlessingEffect = 3304;

    public override string Name => "guide arrow";

    public override void TryOut() => ShowArrow(-500, 0);

    protected override void OpenWindows()
    {
        Global.MainCamera = Camera;
        CommonFacade.UIEventCenterLogic_InitListener?.Invoke();
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        var numbers = Array.ConvertAll(Arguments, static word => int.Parse(word, System.Globalization.CultureInfo.InvariantCulture));
        ShowArrow(numbers.ElementAtOrDefault(0), numbers.ElementAtOrDefault(1));
        var effect = numbers.Length > 2 ? numbers[2] : BlessingEffect;
        UIManager.Instance.OpenUI(UIDefine.SkillDecorationPart, effect, 0, -60);
    }

    private static void ShowArrow(int x, int y) =>
        RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_BESTBOX_POINT_Respond(new SocketConnectEventArgs
        {
            objectData = new Protocol_DuoBao_BestBox { Point_X = x * 100, Point_Y = y * 100 }
        });
}

/// <summary>The question before items are recycled, with five lines of text.</summary>
public sealed class RecyclePromptScene : GameWindowScene
{
    public override string Name => "recycle prompt";

    protected override void OpenWindows() =>
        UIMessageBoxMgr.ShowMessageBoxToVipRecycleTips(Global.GetLang("自动出售图鉴"), $"{Global.GetLang("钢剑")} × 1",
        $"{Global.GetLang("小生命药水")} × 12", $"{Global.GetLang("史莱姆凝胶")} × 40", string.Format(Global.GetLang("卖 {0} 金币"), 480), null, null);
}
