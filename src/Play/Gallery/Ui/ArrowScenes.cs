/*
 * Opens two kinds of game windows without a server. ArrowScene first sets the camera and the event
 * listeners, then opens the home screen, and only then hands a made-up server answer to the vault
 * logic through Point. RecyclePromptScene just opens one message box.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>An arrow to a place of the land, and the picture of a skill. Numbers say which place, and which effect: "signs 31 25 3206".</summary>
public sealed class ArrowScene : GameWindowScene
{
    private const int Blessing = 3304;

    public override string Name => "signs";

    public override void TryOut() => Point(-500, 0);

    protected override void OpenWindows()
    {
        Global.MainCamera = Camera;
        CommonFacade.UIEventCenterLogic_InitListener?.Invoke();
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        var numbers = Array.ConvertAll(Arguments, static word => int.Parse(word, System.Globalization.CultureInfo.InvariantCulture));
        Point(numbers.ElementAtOrDefault(0), numbers.ElementAtOrDefault(1));
        // A missing, zero or negative third number falls back to Blessing: "signs 31 25" shows
        // 3304.
        UIManager.Instance.OpenUI(UIDefine.SkillDecorationPart, numbers.ElementAtOrDefault(2) is > 0 and var effect ? effect : Blessing, 0, -60);
    }

    private static void Point(int x, int y) =>
        RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_BESTBOX_POINT_Respond(new SocketConnectEventArgs
        {
            objectData = new Protocol_DuoBao_BestBox { Point_X = x * 100, Point_Y = y * 100 }
        });
}

/// <summary>A question in five lines.</summary>
public sealed class RecyclePromptScene : GameWindowScene
{
    public override string Name => "five lines";

    protected override void OpenWindows() => UIMessageBoxMgr.ShowMessageBoxToVipRecycleTips(Global.GetLang("自动出售图鉴"), $"{Global.GetLang("钢剑")} × 1",
        $"{Global.GetLang("小生命药水")} × 12", $"{Global.GetLang("史莱姆凝胶")} × 40", string.Format(Global.GetLang("卖 {0} 金币"), 480), null, null);
}
