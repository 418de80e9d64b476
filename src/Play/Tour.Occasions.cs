namespace Dawnmere.Play;

/// <summary>What opens beside the map while a hero grows up.</summary>
internal sealed partial class Tour
{
    private void LookAtOccasions()
    {
        PutAway(UIDefine.eNPCDoingTaskPart);
        OpenOccasion(UIDefine.eChouJiangPart);
        var coins = Role.Money1;
        Press(Key.Enter);
        Wait("that the wheel turns", static () => Turns, 0.5);
        Station("the wheel turns");
        Wait("a prize", static () => !Turns, 0.3);
        Check("the wheel has its price", Role.Money1 < coins);
        Station("a prize");
        Press(Key.Escape);

        OpenOccasion(UIDefine.SvXunZhang);
        Wait("the first medal", static () => Global.Data.adendaData is { Prestige: > 0 }, 0.3);
        Press(Key.Enter);
        Wait("that the medal rises", static () => Global.Data.adendaData is { LifeAdd: > 0 }, 0.3);
        Station("a medal rises");
        Press(Key.Escape);

        OpenOccasion(UIDefine.eSendRedEnvelopPart);
        Station("red envelopes");
        var diamonds = Role.UserMoney;
        Press(Key.Enter);
        Wait("that the diamonds are given", () => Role.UserMoney < diamonds, 0.5);
        diamonds = Role.UserMoney;
        ClickWord(UIDefine.eHomeUI, "HongBao_");
        Wait("what is in an envelope", () => Role.UserMoney > diamonds, 0.3);
        Station("an envelope is opened");
    }

    /// <summary>Whether the light runs around the wheel.</summary>
    private static bool Turns => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChouJiangPart)?.GetObj()
        .GetComponentInChildren<GoLuckDraw>() is { SelectEffect.Host.ActiveSelf: true };

    private void OpenOccasion(UIDefine window)
    {
        var picture = ConfigSystemOpen.GetSystemOpenVOList().Find(row => row.UIID == (int)window)!.ImageOne;
        ClickOn(UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UISprite>().First(icon => icon.spriteName == picture));
        Wait($"the window {window}", () => Open(window), 0.5);
    }
}
