namespace Dawnmere.Game;

/// <summary>Dialog that asks the player for a text or a number.</summary>
public class CommonEditBox : DefaultPanel
{
    private const int WarningText = 230;
    private const int BannedWordText = 611106;

    public UILabel lbl_tittle = null!;
    public TextBox txt_input = null!;
    public GButton btn_confirm = null!, CloseBtn = null!;

    /// <summary>Buttons beside the input that change the number.</summary>
    public GButton LessBtn = null!, MoreBtn = null!, AllBtn = null!;

    /// <summary>Total price in coins, if the player is buying something.</summary>
    public UILabel Price = null!;

    /// <summary>Called with the text after the player has confirmed it, unless it contains banned words.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? Confirm;

    /// <summary>Called with the text if the dialog was closed in any other way, and always if there is no <see cref="Confirm"/>
    /// handler.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? Cancel;

    private bool _isConfirmed;
    private bool _isAnswered;

    /// <summary>Range of the number. The maximum is 0 if the dialog asks for a text.</summary>
    private int _maxNumber;
    private int _minNumber;
    /// <summary>In coins, or 0 to show no price.</summary>
    private long _unitPrice;

    private int Number => Global.SafeConvertToInt32(txt_input.Text);

    /// <summary>Maximum length of the text. 0 for no limit.</summary>
    public int NumLimit { get => txt_input.characterLimit; set => txt_input.characterLimit = value; }

    protected override void InitializeComponent()
    {
        btn_confirm.Text = Global.GetLang("确定");
        btn_confirm.OnClick = _ => Answer(isConfirmed: true);
        CloseBtn.OnClick = _ => Answer(isConfirmed: false);
        LessBtn.OnClick = _ => SetNumber(Number - 1);
        MoreBtn.OnClick = _ => SetNumber(Number + 1);
        AllBtn.OnClick = _ => SetNumber(_maxNumber);
        txt_input.TextChanged += (_, _) => ShowPrice();
    }

    public override void OnEnter(object?[] args)
    {
        lbl_tittle.text = Global.GetLang(args.ElementAtOrDefault(0) as string);
        Confirm = args.ElementAtOrDefault(1) as DPSelectedItemEventHandler;
        Cancel = args.ElementAtOrDefault(2) as DPSelectedItemEventHandler;
        NumLimit = args.ElementAtOrDefault(3) as int? ?? 0;
        _maxNumber = args.ElementAtOrDefault(5) as int? ?? 0;
        _minNumber = args.ElementAtOrDefault(6) as int? ?? 1;
        txt_input.isNumber = _maxNumber > 0;
        txt_input.Text = args.ElementAtOrDefault(4) as string ?? "";
        FocusInput(txt_input);
        foreach (var button in new[] { LessBtn, MoreBtn, AllBtn }) button.Host.SetActive(_maxNumber > 0);
        _unitPrice = args.ElementAtOrDefault(7) as long? ?? 0;
        Price.Transform.Parent!.Host.SetActive(_unitPrice > 0);
        ShowPrice();
    }

    public override void OnExit()
    {
        var text = txt_input.Text;
        // Without a Confirm handler, Cancel always gets the text.
        if (!_isConfirmed || Confirm == null)
            Cancel?.Invoke(this, new DPSelectedItemEventArgs { Title = text });
        else if (Global.IncludeReplaceFilterFileds(text))
            UIMessageBoxMgr.ShowMessageBox(0, LangVO.GetContent(WarningText), LangVO.GetContent(BannedWordText), null);
        else
            Confirm?.Invoke(this, new DPSelectedItemEventArgs { Title = text });
    }

    private void SetNumber(int number)
    {
        txt_input.Text = $"{Math.Clamp(number, _minNumber, _maxNumber)}";
        txt_input.Focus();
    }

    private void ShowPrice() => Price.text = $"{Math.Clamp(Number, 0, _maxNumber) * _unitPrice:N0}";

    private void Answer(bool isConfirmed)
    {
        if (_isAnswered)
            return;
        _isAnswered = true;
        _isConfirmed = isConfirmed;
        Global.PlayCloseAnim(Host, null, Close);
    }
}
