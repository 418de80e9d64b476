namespace Dawnmere.Scripts.Activities;

/// <summary>Sends a red envelope with diamonds to other players. A click on a number opens a prompt for it, limited to what the player can
/// pay.</summary>
public sealed class RedEnvelopePart : SendRedEnvelopPart
{
    private const int NotEnoughDiamondsText = 600030;

    public GButton CountBtn = null!, AmountBtn = null!;
    public SceneObject TotalRow = null!;

    private static int MinAmount => ConfigRedEnvelop.MinMoneyNumber;

    private static int MaxAmount => Math.Min(ConfigRedEnvelop.MaxMoneyNumber, Global.Data.roleData!.UserMoney);

    /// <param name="args">Type, count, amount and message when the panel reopens after a map change; else empty.</param>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        ReopenAfterMapChange(() => [HBType, Count, Amount, IptDesc.Text]);
        if (args is [HongBaoType type, int count, long amount, string message])
        {
            HBType = type;
            IptDesc.Text = message;
            // If the diamonds no longer suffice, the smallest envelope stays selected.
            if ((IsLucky ? amount : amount * count) is var cost && cost <= MaxAmount)
            {
                Count = count;
                Amount = amount;
                Total = cost;
            }
        }
        BtnGet.isEnabled = CountBtn.isEnabled = AmountBtn.isEnabled = Total <= MaxAmount;
        if (!BtnGet.isEnabled) LblDesc.text = $"[{TextColour.Bad}]{LangVO.GetContent(NotEnoughDiamondsText)}[-]";
        ShowType();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        BtnGet.Text = Global.GetLang("发出");
        BtnPutong.OnClick += _ => ShowType();
        BtnPinShouQi.OnClick += _ => ShowType();
        CountBtn.OnClick = _ => AskForNumber(LblHongBaoCount, Count, ConfigRedEnvelop.MinCount,
            Math.Min(ConfigRedEnvelop.MaxCount, MaxAmount / MinAmount), count =>
        {
            OnChangeIptHongBaoCount(this, new DPSelectedItemEventArgs { MyID = count });
            // With more envelopes the player may no longer be able to pay: lower the amount of each.
            if (Total > MaxAmount) SetAmount(MaxAmount / Count);
        });
        AmountBtn.OnClick = _ =>
        {
            if (IsLucky) AskForNumber(LblHongBaoNumberTitle, Amount, Count * MinAmount, MaxAmount, SetAmount);
            else AskForNumber(LblHongBaoNumberTitle, Amount, MinAmount, MaxAmount / Count, SetAmount);
        };
        Sent = static envelopes => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_FAHONGBAO, envelopes, inWorld: true);

        void SetAmount(int amount) => OnChangeIptHongBaoNumber(this, new DPSelectedItemEventArgs { ID = amount });
    }

    /// <summary>The button of the selected type is disabled, but its caption must not look so. If the diamonds are divided at random, the
    /// player enters the total, so it is not shown a second time.</summary>
    private void ShowType()
    {
        foreach (var button in new[] { BtnPutong, BtnPinShouQi }) button.TextColor = button.OldTextColor;
        TotalRow.SetActive(!IsLucky);
    }

    private static void AskForNumber(UILabel caption, long current, int min, int max, Action<int> onEntered) =>
        Windows.QuantityPrompt.Ask(caption.text.TrimEnd(':'), max, onEntered, $"{current}", min);
}
