namespace Dawnmere.Play;

/// <summary>Stations for the activities: prize wheel, medals and red envelopes.</summary>
internal sealed partial class Tour
{
    private void ShowActivities()
    {
        CloseIfOpen(UIDefine.eNPCDoingTaskPart);
        OpenActivity(UIDefine.eChouJiangPart);
        var coins = Role.Money1;
        Press(Key.Enter);
        WaitFor("the prize wheel to spin", static () => IsWheelSpinning, 0.5);
        SaveStation("prize wheel spins");
        WaitFor("the prize of the wheel", static () => !IsWheelSpinning, 0.3);
        Check("the prize wheel costs coins", Role.Money1 < coins);
        SaveStation("prize of the wheel");
        Press(Key.Escape);

        OpenActivity(UIDefine.SvXunZhang);
        WaitFor("the prestige for the first medal", static () => Global.Data.adendaData is { Prestige: > 0 }, 0.3);
        Press(Key.Enter);
        WaitFor("the upgrade of the medal", static () => Global.Data.adendaData is { LifeAdd: > 0 }, 0.3);
        SaveStation("medal upgraded");
        Press(Key.Escape);

        var offer = ConfigChongZhi.ChongZhiDic!.Values.First();
        PlatSDKMgr.Pay(offer.RMB, offer.productId, 0, null);
        WaitFor("the free diamonds", static () => Role.UserMoney > 0, 0.3);
        // The home screen has a button for red envelopes only while other players are there. Opened within a frame, because the blurred
        // background would otherwise be taken from a frame that is not drawn.
        FeedInput(static () => UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eSendRedEnvelopPart)));
        WaitFor("the red envelope panel", static () => IsOpen(UIDefine.eSendRedEnvelopPart), 0.5);
        SaveStation("red envelopes");
        var diamonds = Role.UserMoney;
        Press(Key.Enter);
        WaitFor("the red envelope to be sent", () => Role.UserMoney < diamonds, 0.5);
        diamonds = Role.UserMoney;
        ClickLink(UIDefine.eHomeUI, "HongBao_");
        WaitFor("the diamonds from the red envelope", () => Role.UserMoney > diamonds, 0.3);
        SaveStation("red envelope opened");
    }

    private static bool IsWheelSpinning => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChouJiangPart)?.GetObj()
        .GetComponentInChildren<GoLuckDraw>() is { SelectEffect.Host.ActiveSelf: true };

    /// <summary>Clicks the button of this panel on the home screen.</summary>
    private void OpenActivity(UIDefine panel)
    {
        var icon = ConfigSystemOpen.GetSystemOpenVOList().Find(row => row.UIID == (int)panel)!.ImageOne;
        var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        ClickOn(home.GetComponentsInChildren<UISprite>().First(sprite => sprite.spriteName == icon));
        WaitFor($"the panel {panel}", () => IsOpen(panel), 0.5);
    }
}
