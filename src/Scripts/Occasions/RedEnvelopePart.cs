namespace Dawnmere.Scripts.Occasions;

/// <summary>Gives diamonds away: a click on a number asks for another one.</summary>
public sealed class RedEnvelopePart : SendRedEnvelopPart
{
    public GButton CountBtn = null!, AmountBtn = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        BtnGet.Text = Global.GetLang("发出");
        CountBtn.OnClick = _ => Ask(LblHongBaoCount.text, LblHongBaoCountNum.text, ConfigRedEnvelop.MinCount, ConfigRedEnvelop.MaxCount, count => OnChangeIptHongBaoCount(this, new DPSelectedItemEventArgs { MyID = count }));
        AmountBtn.OnClick = _ => Ask(LblHongBaoNumberTitle.text, LblHongBaoNumber.text, ConfigRedEnvelop.MinMoneyNumber, ConfigRedEnvelop.MaxMoneyNumber, amount => OnChangeIptHongBaoNumber(this, new DPSelectedItemEventArgs { ID = amount }));
        Sent = static envelopes => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_FAHONGBAO, envelopes, inWorld: true);
    }

    private static void Ask(string question, string now, int least, int most, Action<int> then) => Windows.Amount.Ask(question.TrimEnd(':'), most, then, now, least);
}
