using System.Globalization;
using System.Text.RegularExpressions;

namespace Dawnmere.Game;

/// <summary>The standard message box. Its type decides which buttons, check boxes, prices and countdowns it shows. However the box ends,
/// its callback is called exactly once.</summary>
public partial class MyMessageBoxPart : DefaultPanel
{
    public const int None = -1, Ok = 0, Cancel = 1, Closed = 2;

    // Set by the template.
    public TextBlock HintText_Label = null!;
    public UISprite? Sprite, Bak2;
    public UILabel HintTitle_Label = null!;
    public UILabel? HintTitle_Label1;
    public GButton OkBtn = null!, CancelBtn = null!, CloseBtn = null!;
    public GCheckBox CheckBox = null!;
    public SceneObject ManyCheckBox = null!;
    public GCheckBox ManyCheckBox_1 = null!, ManyCheckBox_2 = null!;
    public UISprite? imgMoneyType, imgMoney;
    public UILabel? lblMoneyNum, lblMoneyDes, labelSureBtnXiaoHaoNum, labelGoodsNum;
    public SceneObject? SureBtnXiaoHao, goodsXiaoHaoObject;
    public ShowNetImage? goodsImage;

    /// <summary>Which of the two exclusive check boxes is checked: 1, 2, or -1 for none.</summary>
    [NotSerialized] public int ManyState = None;

    [NotSerialized] public EventHandler? ButtonClick;
    [NotSerialized] public Action<int, int>? OnClose;
    [NotSerialized] public Action? OnOk;

    private string _cancelLabel = "";
    private int _secondsLeft;

    /// <summary>The reminder that the player can switch off in this box. The global value may change while the box is open.</summary>
    private MessBoxIsHintTypes _reminder;

    /// <summary>The pressed button, or Cancel when a countdown has ended. It is reported after the closing animation.</summary>
    private int _answer = None;

    /// <summary>The button that closed the box, or -1 while it is open.</summary>
    public int MyMessageBoxPartReturn { get; private set; } = None;

    public string HintTitle { set => HintTitle_Label.text = value; }

    public string HintText { set => HintText_Label.Text = PaperTextColors().Replace(value, "[F6ECD4]"); }

    public string HintText1
    {
        set
        {
            if (HintTitle_Label1.Exists())
                HintTitle_Label1.text = PaperTextColors().Replace(value, "");
        }
    }

    protected override void InitializeComponent()
    {
        OkBtn.Text = Global.GetLang("确定");
        CancelBtn.Text = _cancelLabel = Global.GetLang("取消");
        CheckBox.Text = Global.GetLang("本次登录不再提示");
        OkBtn.OnClick = _ => Answer(Ok);
        CancelBtn.OnClick = _ => Answer(Cancel);
        CloseBtn.OnClick = _ => Answer(Closed);
        ManyCheckBox_1.CheckChanged = (_, _) => Choose(ManyCheckBox_1, ManyCheckBox_2, 1);
        ManyCheckBox_2.CheckChanged = (_, _) => Choose(ManyCheckBox_2, ManyCheckBox_1, 2);
    }

    public override void OnEnter(object?[] args)
    {
        _reminder = Super.CurrentMessBoxIsHintTypes;
        BoxType = args.ElementAtOrDefault(0) as int? ?? 0;
        HintTitle = Text(1);
        HintText = Text(2);
        OnClose = args.ElementAtOrDefault(3) as Action<int, int>;
        if (args.Length > 5)
            CancelBtn.Text = _cancelLabel = Text(5);
        if (args.Length > 6)
            OkBtn.Text = Text(6);
        if (args.Length > 8)
            ShowPrice(Text(7), Text(8));
        if (BoxType == 9 && args.Length == 10 && Text(9) is { Length: > 0 } description && lblMoneyDes.Exists())
            lblMoneyDes.text = description;
        if (args.Length > 10)
            ShowGoods(args[9] as int? ?? 0, Text(10));
        CheckBox.Check = false;
        if (args.Length > 4)
            ShowSecondLine(Text(4));

        string Text(int index) => args.ElementAtOrDefault(index) as string ?? "";
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Global.PlayOpenAnim(Host);
    }

    // Reports the answer here as well, because the box may be destroyed without one or during its closing animation.
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ReportAnswer();
    }

    /// <summary>Brown text colours for light paper. They would be unreadable on this dark background.</summary>
    [GeneratedRegex(@"\[(5A260B|3A1D12)\]", RegexOptions.IgnoreCase)]
    private static partial Regex PaperTextColors();

    private void Choose(GCheckBox changed, GCheckBox other, int state)
    {
        if (changed.Check)
            other.Check = false;
        ManyState = changed.Check ? state : None;
    }

    private void ShowSecondLine(string text)
    {
        if (BoxType is not (11 or 12))
        {
            HintText1 = text;
            return;
        }
        if (BoxType == 11)
            HintText1 = text;
        _secondsLeft = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        CallRepeating(Tick, 0, 1);
    }

    private void Tick()
    {
        _secondsLeft--;
        CancelBtn.Text = _cancelLabel + Colors.Bracket(BoxType == 11 ? Colors.R : Colors.T, $"({_secondsLeft})");
        if (_secondsLeft > 0)
            return;
        CancelCall(Tick);
        Answer(Cancel);
    }

    private void ShowPrice(string icon, string amount)
    {
        var (sprite, label) = BoxType == 14 ? (imgMoney, labelSureBtnXiaoHaoNum) : (imgMoneyType, lblMoneyNum);
        if (sprite.Exists())
            sprite.spriteName = icon;
        if (label.Exists())
            label.text = amount;
    }

    private void ShowGoods(int goods, string count)
    {
        if (goodsImage.Exists() && ConfigGoods.GetGoodsXmlNodeByID(goods) is { } row)
            goodsImage.URL = Global.GetGoodsIconString(Super.GetIconCode(row));
        if (labelGoodsNum.Exists())
            labelGoodsNum.text = count;
    }

    /// <summary>Closes the box with this answer. Only the first answer counts, because the buttons still work during the closing
    /// animation.</summary>
    private void Answer(int result)
    {
        if (_answer != None)
            return;
        _answer = result;
        CancelCall(Tick);
        Global.PlayCloseAnim(Host, null, () =>
        {
            ReportAnswer();
            Close();
        });
    }

    /// <summary>Calls the callbacks, once. Without an answer the box counts as cancelled.</summary>
    private void ReportAnswer()
    {
        if (MyMessageBoxPartReturn != None)
            return;
        MyMessageBoxPartReturn = _answer == None ? Cancel : _answer;
        if (_answer is Ok or Cancel)
            SafeInvoke.Run(() => ButtonClick?.Invoke(this, EventArgs.Empty));
        if (_answer == Ok)
            SafeInvoke.Run(() => OnOk?.Invoke());
        // In the full-bag reminder, Cancel means to change the map anyway. That answer can be remembered as well.
        if ((_answer == Ok || _answer == Cancel && _reminder == MessBoxIsHintTypes.CheckBagFullOnChangeMap) && OnClose != null
            && CheckBox.Check)
            Super.DisableReminder(_reminder);
        SafeInvoke.Run(() => OnClose?.Invoke(MyMessageBoxPartReturn, ManyState));
    }
}
