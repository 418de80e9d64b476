namespace Dawnmere.Scripts.Home;

/// <summary>A question with long texts and up to <see cref="Buttons"/> answers. The caller gets exactly one answer, however the dialog
/// closes: the index of the button, or -1.</summary>
public sealed class ChoiceDialogPart : DefaultPanel
{
    private const int NoButton = -1, BottomMargin = 24, Gap = 14, TitleHeight = 66, CheckBoxHeight = 34, ButtonAreaHeight = 56,
        ButtonHeight = 46, ShadowMargin = 44;

    public UILabel Title = null!, Message = null!, Details = null!;
    public GCheckBox DoNotShowAgain = null!;

    /// <summary>The button that continues comes first.</summary>
    public GButton[] Buttons = [];
    public GButton CloseBtn = null!;
    public UISprite Background = null!, Shadow = null!;
    public BoxCollider ClickArea = null!;

    private DPSelectedItemEventHandler? _onAnswered;
    private Action? _onDoNotShowAgain;
    private string[] _captions = [];
    private double _deadline;
    private int _secondsLeft, _answer = NoButton;
    private bool _isClosing;

    private int LastButton => _captions.Length - 1;

    /// <param name="args">Title, message, details, seconds until the last button is pressed automatically (0: never), whether to offer "do
    /// not show again", the handler of the answer, the action if "do not show again" is ticked, and the captions of the buttons.</param>
    public override void OnEnter(object?[] args)
    {
        Title.text = Text(0);
        Message.text = Text(1);
        Details.text = Text(2);
        DoNotShowAgain.Host.SetActive(args.ElementAtOrDefault(4) is true);
        _onAnswered = args.ElementAtOrDefault(5) as DPSelectedItemEventHandler;
        _onDoNotShowAgain = args.ElementAtOrDefault(6) as Action;
        _captions = args.ElementAtOrDefault(7) is string[] { Length: > 0 } captions
            ? [.. captions.Take(Buttons.Length)] : [Global.GetLang("确定")];
        for (var i = 0; i < Buttons.Length; i++)
        {
            Buttons[i].Host.SetActive(i <= LastButton);
            if (i <= LastButton) Buttons[i].Text = _captions[i];
        }
        _deadline = args.ElementAtOrDefault(3) is long and > 0 and var seconds ? GameTime.RealTime + seconds : 0;
        Arrange();
        Global.PlayOpenAnim(Host);

        string Text(int index) => args.ElementAtOrDefault(index) as string ?? "";
    }

    /// <summary>Reports the answer here, because a click beside the dialog also closes it.</summary>
    public override void OnExit()
    {
        try
        {
            if (DoNotShowAgain.Check) _onDoNotShowAgain?.Invoke();
        }
        finally
        {
            _onAnswered?.Invoke(this, new DPSelectedItemEventArgs { ID = _answer });
        }
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        DoNotShowAgain.Text = Global.GetLang("本次登录不再提示");
        for (var i = 0; i < Buttons.Length; i++)
        {
            var button = i;
            Buttons[i].OnClick = _ => Answer(button);
        }
        CloseBtn.OnClick = _ => Answer(NoButton);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_deadline == 0 || _isClosing)
            return;
        var secondsLeft = (int)Math.Ceiling(_deadline - GameTime.RealTime);
        if (secondsLeft == _secondsLeft)
            return;
        _secondsLeft = secondsLeft;
        Buttons[LastButton].Text = $"{_captions[LastButton]} ({Math.Max(0, secondsLeft)})";
        if (secondsLeft <= 0) Answer(LastButton);
    }

    /// <summary>Only the first answer counts, because the dialog stays visible during its closing animation.</summary>
    private void Answer(int button)
    {
        if (_isClosing)
            return;
        _isClosing = true;
        _answer = button;
        Global.PlayCloseAnim(Host, null, Close);
    }

    /// <summary>Stacks the visible parts from top to bottom and centres the dialog.</summary>
    private void Arrange()
    {
        var hasDetails = Details.text.Length > 0;
        Details.Host.SetActive(hasDetails);
        var height = TitleHeight + Message.height + Gap + ButtonAreaHeight + BottomMargin;
        if (hasDetails) height += Details.height + Gap;
        if (DoNotShowAgain.Host.ActiveSelf) height += CheckBoxHeight + Gap;
        var y = height / 2 - TitleHeight;
        SetY(Title.Host, height / 2 - 38);
        SetY(CloseBtn.Host, height / 2 - 26);
        SetY(Message.Host, y);
        y -= Message.height + Gap;
        if (hasDetails)
        {
            SetY(Details.Host, y);
            y -= Details.height + Gap;
        }
        if (DoNotShowAgain.Host.ActiveSelf) SetY(DoNotShowAgain.Host, y - CheckBoxHeight / 2);
        for (var i = 0; i <= LastButton; i++)
            Buttons[i].Transform.LocalPosition = new System.Numerics.Vector3((LastButton / 2f - i) * 200,
                BottomMargin + ButtonHeight / 2 - height / 2, 0);
        Background.height = height;
        Shadow.height = height + ShadowMargin;
        ClickArea.Size = ClickArea.Size with { Y = height };
    }

    private static void SetY(SceneObject element, int y) =>
        element.Transform.LocalPosition = element.Transform.LocalPosition with { Y = y };
}
