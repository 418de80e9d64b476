namespace Dawnmere.Scripts.Activities;

/// <summary>Gives diamonds away: a click on a number asks for another one. Nobody is offered more than he has.</summary>
public sealed class RedEnvelopePart : SendRedEnvelopPart
{
    private const int NotEnoughDiamondsText = 600030;

    public GButton CountBtn = null!, AmountBtn = null!;

    private static int MinAmount => ConfigRedEnvelop.MinMoneyNumber;

    private static int MaxAmount => Math.Min(ConfigRedEnvelop.MaxMoneyNumber, Global.Data.roleData!.UserMoney);

    /// <param name="args">What he has chosen and written before he came through a gate.</param>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        ReopenAfterMapChange(() => [HBType, Count, Amount, IptDesc.Text]);
        if (args is [HongBaoType type, int count, long amount, string wish])
        {
            (HBType, IptDesc.Text) = (type, wish);
            // With less money by now he begins with the fewest.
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
            // For so many there is less in each.
            if (Total > MaxAmount) Give(MaxAmount / Count);
        });
        AmountBtn.OnClick = _ => AskForNumber(LblHongBaoNumberTitle, Amount, IsLucky ? Count * MinAmount : MinAmount, IsLucky ? MaxAmount : MaxAmount / Count, Give);
        Sent = static envelopes => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_FAHONGBAO, envelopes, inWorld: true);

        void Give(int amount) => OnChangeIptHongBaoNumber(this, new DPSelectedItemEventArgs { ID = amount });
    }

    /// <summary>The way that is chosen takes no click, but it is no less there than the other one.</summary>
    private void KeepCaptionsBright()
    {
        foreach (var way in new[] { BtnPutong, BtnPinShouQi }) way.TextColor = way.OldTextColor;
    }

    private static void AskForNumber(UILabel question, long now, int least, int most, Action<int> then) =>
        Windows.QuantityPrompt.Ask(question.text.TrimEnd(':'), most, then, $"{now}", least);
}
