namespace Dawnmere.Play;

/// <summary>What opens beside the map while a hero grows up.</summary>
internal sealed partial class Tour
{
    private const int Wheel = 0, Medals = 1, Envelopes = 2;

    private void LookAtOccasions()
    {
        PutAway(UIDefine.eNPCDoingTaskPart);
        OpenOccasion(Wheel, UIDefine.eChouJiangPart);
        var coins = Role.Money1;
        Press(Key.Enter);
        Wait("that the wheel turns", static () => Turns, 0.5);
        Station("the wheel turns");
        Wait("a prize", static () => !Turns, 0.3);
        Check("the wheel has its price", Role.Money1 < coins);
        Station("a prize");
        Press(Key.Escape);

        OpenOccasion(Medals, UIDefine.SvXunZhang);
        Wait("the first medal", static () => Global.Data.adendaData is { Prestige: > 0 }, 0.3);
        Press(Key.Enter);
        Wait("that the medal rises", static () => Global.Data.adendaData is { LifeAdd: > 0 }, 0.3);
        Station("a medal rises");
        Press(Key.Escape);

        OpenOccasion(Envelopes, UIDefine.eSendRedEnvelopPart);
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
    private static bool Turns => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChouJiangPart)?.GetObj().GetComponentInChildren<GoLuckDraw>() is { SelectEffect.Host.ActiveSelf: true };

    /// <param name="place">Counted from the map.</param>
    private void OpenOccasion(int place, UIDefine window)
    {
        var unit = Screen.WindowHeight / 720f;
        ClickAt(Screen.WindowWidth / 2f / unit - 222 - place * 50, 324);
        Wait($"the window of occasion {place + 1}", () => Open(window), 0.5);
    }
}
