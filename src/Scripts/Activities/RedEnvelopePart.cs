namespace Dawnmere.Scripts.Activities;

/// <summary>Sends a red envelope with diamonds to other players. A click on a number opens a prompt for it, limited to what the player can
/// pay.</summary>
public sealed class RedEnvelopePart : SendRedEnvelopPart
{
    private const int NotEnoughDiamondsText = 600030;

    public GButton CountBtn = null!, AmountBtn = null!;

    private static int MinAmount => ConfigRedEnvelop.MinMoneyNumber;

    private static int MaxAmount => Math.Min(ConfigRedEnvelop.MaxMoneyNumber, Global.Data.roleData!.UserMoney);

    /// <param name="args">Type, count, amount and message when the panel reopens after a map change; else empty.</param>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        ReopenAfterMapChange(() => [HBType, Count, Amount, IptDesc.Text]);
        if (args is [HongBaoType type, int count, long amount, string wish])
        {
            (HBType, IptDesc.Text) = (type, wish);
            // If the diamonds no longer suffice, the smallest envelope stays selected.
            if ((IsLucky ? amount : amount * count) is var total && total <= MaxAmount) (Count, Amount, Total) = (count, amount, total);
        }
        BtnGet.isEnabled = CountBtn.isEnabled = AmountBtn.isEnabled = Total <= MaxAmount;
        if (!BtnGet.isEnabled) LblDesc.text = $"[{TextColour.Bad}]{LangVO.GetContent(NotEnoughDiamondsText)}[-]";
        KeepCaptionsBright();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        BtnGet.Text = Global.GetLang("发出");
        BtnPutong.OnClick += _ => KeepCaptionsBright();
        BtnPinShouQi.OnClick += _ => KeepCaptionsBright();
        CountBtn.OnClick = _ => AskForNumber(LblHongBaoCount, Count, ConfigRedEnvelop.MinCount, Math.Min(ConfigRedEnvelop.MaxCount, MaxAmount / MinAmount), count =>
        {
            OnChangeIptHongBaoCount(this, new DPSelectedItemEventArgs { MyID = count });
            // More envelopes need smaller amounts if the player cannot pay otherwise.
            if (Total > MaxAmount) Give(MaxAmount / Count);
        });
        AmountBtn.OnClick = _ => AskForNumber(LblHongBaoNumberTitle, Amount, IsLucky ? Count * MinAmount : MinAmount, IsLucky ? MaxAmount : MaxAmount / Count, Give);
        Sent = static envelopes => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_FAHONGBAO, envelopes, inWorld: true);

        void Give(int amount) => OnChangeIptHongBaoNumber(this, new DPSelectedItemEventArgs { ID = amount });
    }

    /// <summary>The button of the selected type is disabled, but its caption must not look so.</summary>
    private void KeepCaptionsBright()
    {
        foreach (var way in new[] { BtnPutong, BtnPinShouQi }) way.TextColor = way.OldTextColor;
    }

    private static void AskForNumber(UILabel question, long now, int least, int most, Action<int> then) =>
        Windows.QuantityPrompt.Ask(question.text.TrimEnd(':'), most, then, $"{now}", least);
}
