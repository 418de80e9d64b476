namespace Dawnmere.Game;

public enum HongBaoType
{
    /// <summary>All envelopes contain the same amount.</summary>
    PuTongHB = 0,

    /// <summary>The total is divided at random.</summary>
    PinShouQiHB = 1,
}

/// <summary>Panel for sending red envelopes with diamonds: number, amount and message. Scripts pass in the numbers that the player types,
/// and send the confirmed envelopes.</summary>
public class SendRedEnvelopPart : DefaultPanel
{
    public UILabel LblTitle = null!, LblHongBaoCount = null!, LblHongBaoNumberTitle = null!, LblDesc = null!, LblHongBaoZongeTitle = null!,
        LblHongBaoZonge = null!;
    public GButton BtnPutong = null!, BtnPinShouQi = null!, BtnGet = null!, BtnClose = null!;
    public UILabel LblHongBaoCountNum = null!, LblHongBaoNumber = null!;
    public TextBox IptDesc = null!;

    /// <summary>Called to send the envelopes. Without it the confirm button does nothing.</summary>
    public Action<FaHongBaoData>? Sent;

    private HongBaoType _type;

    public HongBaoType HBType
    {
        get => _type;
        set
        {
            _type = value;
            BtnPutong.isEnabled = IsLucky;
            BtnPinShouQi.isEnabled = !IsLucky;
            LblHongBaoNumberTitle.text = GetCaption(IsLucky ? 600031 : 600027);
            var perEnvelope = Count > 0 ? Total / Count : 0;
            Amount = IsLucky ? Total : perEnvelope;
            Total = IsLucky ? Amount : Amount * Count;
        }
    }

    private static string DefaultMessage => Global.GetLang(ConfigRedEnvelop.RedPacketsMessage);

    protected bool IsLucky => _type == HongBaoType.PinShouQiHB;

    protected int Count { get => Read(LblHongBaoCountNum); set => LblHongBaoCountNum.text = $"{value}"; }

    /// <summary>Diamonds per envelope, or in total if they are divided at random.</summary>
    protected long Amount { get => Read(LblHongBaoNumber); set => LblHongBaoNumber.text = $"{value:N0}"; }

    protected long Total { get => Read(LblHongBaoZonge); set => LblHongBaoZonge.text = $"{value:N0}"; }

    public override void OnEnter(object?[] args)
    {
        InitTemplateText();
        Reset();
    }

    public void InitTemplateText()
    {
        LblTitle.text = LangVO.GetContent(600003);
        BtnPutong.Text = LangVO.GetContent(600011);
        BtnPinShouQi.Text = LangVO.GetContent(600012);
        LblHongBaoZongeTitle.text = GetCaption(600031);
        LblDesc.text = SHColor.B + LangVO.GetContent(600014);
        LblHongBaoCount.text = GetCaption(600013);
    }

    /// <summary>Sets the minimum number and amount.</summary>
    public void InitValue()
    {
        (Count, Amount, IptDesc.Text) = (ConfigRedEnvelop.MinCount, ConfigRedEnvelop.MinMoneyNumber, DefaultMessage);
        Total = (long)ConfigRedEnvelop.MinCount * ConfigRedEnvelop.MinMoneyNumber;
    }

    public void BtnPutongOnClickHandler(object? sender, MouseEvent? e) => HBType = HongBaoType.PuTongHB;

    public void BtnPinShouQiOnClickHandler(object? sender, MouseEvent? e) => HBType = HongBaoType.PinShouQiHB;

    public void BtnCloseOnClickHandler(object? sender, MouseEvent? e) => Close();

    public void DPSelectedItem(object? sender, DPSelectedItemEventArgs e) => Close();

    /// <summary>Sets the number of envelopes, within the limits.</summary>
    public void OnChangeIptHongBaoCount(object? sender, DPSelectedItemEventArgs e)
    {
        if (e.MyID > ConfigRedEnvelop.MaxCount) Hint(600028, ConfigRedEnvelop.MaxCount);
        Count = (int)Math.Max(ConfigRedEnvelop.MinCount, Math.Min(e.MyID, ConfigRedEnvelop.MaxCount));
        if (IsLucky) Amount = Math.Max(Amount, (long)Count * ConfigRedEnvelop.MinMoneyNumber);
        Total = IsLucky ? Amount : Amount * Count;
    }

    /// <summary>Sets the amount, within the limits.</summary>
    public void OnChangeIptHongBaoNumber(object? sender, DPSelectedItemEventArgs e)
    {
        var min = (long)(IsLucky ? Count : 1) * ConfigRedEnvelop.MinMoneyNumber;
        Amount = e.ID < min ? min : Math.Min(e.ID, ConfigRedEnvelop.MaxMoneyNumber);
        Total = IsLucky ? Amount : Amount * Count;
    }

    public void BtnGetOnClickHandler(object? sender, MouseEvent? e)
    {
        var role = Global.Data.roleData!;
        if (IsLucky && Total < Count) Hint(600029);
        else if (role.UserMoney < Total) Hint(600030);
        else if (Total > ConfigRedEnvelop.MaxMoneyNumber) Hint(600046, ConfigRedEnvelop.MaxMoneyNumber);
        else if (Sent != null)
        {
            // Send the default message untranslated, so that every receiver reads it in his own language.
            WordsFilterMgr.ExecWordsFilter(IptDesc.Text == DefaultMessage ? "" : IptDesc.Text, (_, filtered) =>
                Sent(new FaHongBaoData
                {
                    roleID = role.RoleID,
                    type = (int)_type,
                    count = Count,
                    diamondNum = (int)Total,
                    message = string.IsNullOrWhiteSpace(filtered.msg) ? ConfigRedEnvelop.RedPacketsMessage : filtered.msg
                }));
            Close();
        }
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterButtonClick();
        // Typing replaces the default message.
        IptDesc.GotFocus += (_, _) =>
        {
            if (IptDesc.Text == DefaultMessage) IptDesc.SelectAll();
        };
    }

    private void RegisterButtonClick()
    {
        BtnPutong.OnClick = _ => BtnPutongOnClickHandler(this, null);
        BtnPinShouQi.OnClick = _ => BtnPinShouQiOnClickHandler(this, null);
        BtnGet.OnClick = _ => BtnGetOnClickHandler(this, null);
        BtnClose.OnClick = _ => BtnCloseOnClickHandler(this, null);
    }

    private static int Read(UILabel label) => Global.SafeConvertToInt32(label.text.Replace(",", ""));

    private static string GetCaption(int text) => LangVO.GetContent(text) + ":";

    private static void Hint(int text, params object?[] values) =>
        Super.HintMainText(StringUtil.substitute(LangVO.GetContent(text), values), 10, 3);

    private void Reset()
    {
        InitValue();
        HBType = HongBaoType.PuTongHB;
    }
}
