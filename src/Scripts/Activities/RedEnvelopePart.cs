namespace Dawnmere.Scripts.Activities;

/// <summary>Gives diamonds away: a click on a number asks for another one. Nobody is offered more than he has.</summary>
public sealed class RedEnvelopePart : SendRedEnvelopPart
{
    private const int Poor = 600030;

    public GButton CountBtn = null!, AmountBtn = null!;

    private static int Least => ConfigRedEnvelop.MinMoneyNumber;

    private static int Most => Math.Min(ConfigRedEnvelop.MaxMoneyNumber, Global.Data.roleData!.UserMoney);

    /// <param name="args">What he has chosen and written before he came through a gate.</param>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        ReopenAfterMapChange(() => [HBType, Count, Amount, IptDesc.Text]);
        if (args is [HongBaoType type, int count, long amount, string wish])
        {
            (HBType, IptDesc.Text) = (type, wish);
            // With less money by now he begins with the fewest.
            if ((IsLucky ? amount : amount * count) is var total && total <= Most) (Count, Amount, Total) = (count, amount, total);
        }
        BtnGet.isEnabled = CountBtn.isEnabled = AmountBtn.isEnabled = Total <= Most;
        if (!BtnGet.isEnabled) LblDesc.text = $"[{TextColour.Bad}]{LangVO.GetContent(Poor)}[-]";
        LightCaptions();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        BtnGet.Text = Global.GetLang("发出");
        BtnPutong.OnClick += _ => LightCaptions();
        BtnPinShouQi.OnClick += _ => LightCaptions();
        CountBtn.OnClick = _ => Ask(LblHongBaoCount, Count, ConfigRedEnvelop.MinCount, Math.Min(ConfigRedEnvelop.MaxCount, Most / Least), count =>
        {
            OnChangeIptHongBaoCount(this, new DPSelectedItemEventArgs { MyID = count });
            // For so many there is less in each.
            if (Total > Most) Give(Most / Count);
        });
        AmountBtn.OnClick = _ => Ask(LblHongBaoNumberTitle, Amount, IsLucky ? Count * Least : Least, IsLucky ? Most : Most / Count, Give);
        Sent = static envelopes => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_FAHONGBAO, envelopes, inWorld: true);

        void Give(int amount) => OnChangeIptHongBaoNumber(this, new DPSelectedItemEventArgs { ID = amount });
    }

    /// <summary>The way that is chosen takes no click, but it is no less there than the other one.</summary>
    private void LightCaptions()
    {
        foreach (var way in new[] { BtnPutong, BtnPinShouQi }) way.TextColor = way.OldTextColor;
    }

    private static void Ask(UILabel question, long now, int least, int most, Action<int> then) =>
        Windows.QuantityPrompt.Ask(question.text.TrimEnd(':'), most, then, $"{now}", least);
}
