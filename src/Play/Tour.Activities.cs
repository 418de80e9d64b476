namespace Dawnmere.Play;

/// <summary>What opens beside the map while a hero grows up.</summary>
internal sealed partial class Tour
{
    private void ShowActivities()
    {
        CloseIfOpen(UIDefine.eNPCDoingTaskPart);
        OpenActivity(UIDefine.eChouJiangPart);
        var coins = Role.Money1;
        Press(Key.Enter);
        Wait("that the wheel turns", static () => IsWheelSpinning, 0.5);
        SaveStation("the wheel turns");
        Wait("a prize", static () => !IsWheelSpinning, 0.3);
        Check("the wheel has its price", Role.Money1 < coins);
        SaveStation("a prize");
        Press(Key.Escape);

        OpenActivity(UIDefine.SvXunZhang);
        Wait("the first medal", static () => Global.Data.adendaData is { Prestige: > 0 }, 0.3);
        Press(Key.Enter);
        Wait("that the medal rises", static () => Global.Data.adendaData is { LifeAdd: > 0 }, 0.3);
        SaveStation("a medal rises");
        Press(Key.Escape);

        OpenActivity(UIDefine.eSendRedEnvelopPart);
        SaveStation("red envelopes");
        var diamonds = Role.UserMoney;
        Press(Key.Enter);
        Wait("that the diamonds are given", () => Role.UserMoney < diamonds, 0.5);
        diamonds = Role.UserMoney;
        ClickLink(UIDefine.eHomeUI, "HongBao_");
        Wait("what is in an envelope", () => Role.UserMoney > diamonds, 0.3);
        SaveStation("an envelope is opened");
    }

    /// <summary>Whether the light runs around the wheel.</summary>
    private static bool IsWheelSpinning => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChouJiangPart)?.GetObj()
        .GetComponentInChildren<GoLuckDraw>() is { SelectEffect.Host.ActiveSelf: true };

    private void OpenActivity(UIDefine window)
    {
        var picture = ConfigSystemOpen.GetSystemOpenVOList().Find(row => row.UIID == (int)window)!.ImageOne;
        ClickOn(UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UISprite>().First(icon => icon.spriteName == picture));
        Wait($"the window {window}", () => IsOpen(window), 0.5);
    }
}
