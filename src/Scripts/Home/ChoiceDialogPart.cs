namespace Dawnmere.Scripts.Home;

/// <summary>A question with more to say than others: it grows with its texts, and the buttons have the asker's own words.
/// Whatever ends it, the asker hears once which button it was, or -1.</summary>
public sealed class ChoiceDialogPart : DefaultPanel
{
    private const int NoButton = -1, BottomMargin = 24, Gap = 14, TitleHeight = 66, CheckBoxHeight = 34, ButtonAreaHeight = 56, ButtonHeight = 46, ShadowMargin = 44;

    public UILabel Title = null!, Message = null!, Details = null!;
    public GCheckBox DoNotShowAgain = null!;

    /// <summary>The one that leads on comes first.</summary>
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

    /// <summary>Title, two texts, after how many seconds the last button counts as pressed (0: never), whether "not again" can be ticked,
    /// who hears the answer, who hears of the tick, and the buttons' captions.</summary>
    public override void OnEnter(object?[] args)
    {
        (Title.text, Message.text, Details.text) = (Text(0), Text(1), Text(2));
        DoNotShowAgain.Host.SetActive(args.ElementAtOrDefault(4) is true);
        _onAnswered = args.ElementAtOrDefault(5) as DPSelectedItemEventHandler;
        _onDoNotShowAgain = args.ElementAtOrDefault(6) as Action;
        _captions = args.ElementAtOrDefault(7) is string[] { Length: > 0 } captions ? [.. captions.Take(Buttons.Length)] : [Global.GetLang("确定")];
        for (var i = 0; i < Buttons.Length; i++)
        {
            Buttons[i].Host.SetActive(i <= LastButton);
            if (i <= LastButton) Buttons[i].Text = _captions[i];
        }
        _deadline = args.ElementAtOrDefault(3) is long and > 0 and var seconds ? GameTime.RealTime + seconds : 0;
        Arrange();
        Global.PlayOpenAnim(Host);

        string Text(int place) => args.ElementAtOrDefault(place) as string ?? "";
    }

    /// <summary>It may also go because the player clicks beside it.</summary>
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
        var left = (int)Math.Ceiling(_deadline - GameTime.RealTime);
        if (left == _secondsLeft)
            return;
        _secondsLeft = left;
        Buttons[LastButton].Text = $"{_captions[LastButton]} ({Math.Max(0, left)})";
        if (left <= 0) Answer(LastButton);
    }

    /// <summary>The first answer counts: the box stays in sight for a moment while it closes.</summary>
    private void Answer(int button)
    {
        if (_isClosing)
            return;
        _isClosing = true;
        _answer = button;
        Global.PlayCloseAnim(Host, null, Close);
    }

    /// <summary>Each part stands below the last one that is there, and all of it around the middle of the screen.</summary>
    private void Arrange()
    {
        var hasMore = Details.text.Length > 0;
        Details.Host.SetActive(hasMore);
        var height = TitleHeight + Message.height + Gap + (hasMore ? Details.height + Gap : 0) + (DoNotShowAgain.Host.ActiveSelf ? CheckBoxHeight + Gap : 0) + ButtonAreaHeight + BottomMargin;
        var y = height / 2 - TitleHeight;
        SetY(Title.Host, height / 2 - 38);
        SetY(CloseBtn.Host, height / 2 - 26);
        SetY(Message.Host, y);
        y -= Message.height + Gap;
        if (hasMore)
        {
            SetY(Details.Host, y);
            y -= Details.height + Gap;
        }
        if (DoNotShowAgain.Host.ActiveSelf) SetY(DoNotShowAgain.Host, y - CheckBoxHeight / 2);
        for (var i = 0; i <= LastButton; i++)
            Buttons[i].Transform.LocalPosition = new System.Numerics.Vector3((LastButton / 2f - i) * 200, BottomMargin + ButtonHeight / 2 - height / 2, 0);
        (Background.height, Shadow.height) = (height, height + ShadowMargin);
        ClickArea.Size = ClickArea.Size with { Y = height };
    }

    private static void SetY(SceneObject part, int y) => part.Transform.LocalPosition = part.Transform.LocalPosition with { Y = y };
}
