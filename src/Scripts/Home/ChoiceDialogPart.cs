namespace Dawnmere.Scripts.Home;

/// <summary>A question with more to say than others: it grows with its texts, and the buttons have the asker's own words.
/// Whatever ends it, the asker hears once which button it was, or -1.</summary>
public sealed class ChoiceDialogPart : DefaultPanel
{
    private const int Nobody = -1, Edge = 24, Gap = 14, TitleRoom = 66, BoxRoom = 34, ButtonRoom = 56, ButtonHeight = 46, Shade = 44;

    public UILabel Title = null!, Words = null!, More = null!;
    public GCheckBox Again = null!;

    /// <summary>The one that leads on comes first.</summary>
    public GButton[] Buttons = [];
    public GButton CloseBtn = null!;
    public UISprite Ground = null!, Shadow = null!;
    public BoxCollider Space = null!;

    private DPSelectedItemEventHandler? _answered;
    private Action? _ticked;
    private string[] _captions = [];
    private double _end;
    private int _secondsLeft, _answer = Nobody;
    private bool _isClosing;

    private int Last => _captions.Length - 1;

    /// <summary>Title, two texts, after how many seconds the last button counts as pressed (0: never), whether "not again" can be ticked,
    /// who hears the answer, who hears of the tick, and the buttons' captions.</summary>
    public override void OnEnter(object?[] args)
    {
        (Title.text, Words.text, More.text) = (Text(0), Text(1), Text(2));
        Again.Host.SetActive(args.ElementAtOrDefault(4) is true);
        _answered = args.ElementAtOrDefault(5) as DPSelectedItemEventHandler;
        _ticked = args.ElementAtOrDefault(6) as Action;
        _captions = args.ElementAtOrDefault(7) is string[] { Length: > 0 } captions ? [.. captions.Take(Buttons.Length)] : [Global.GetLang("确定")];
        for (var i = 0; i < Buttons.Length; i++)
        {
            Buttons[i].Host.SetActive(i <= Last);
            if (i <= Last) Buttons[i].Text = _captions[i];
        }
        _end = args.ElementAtOrDefault(3) is long and > 0 and var seconds ? GameTime.RealTime + seconds : 0;
        Arrange();
        Global.PlayOpenAnim(Host);

        string Text(int place) => args.ElementAtOrDefault(place) as string ?? "";
    }

    /// <summary>It may also go because the player clicks beside it.</summary>
    public override void OnExit()
    {
        try
        {
            if (Again.Check) _ticked?.Invoke();
        }
        finally
        {
            _answered?.Invoke(this, new DPSelectedItemEventArgs { ID = _answer });
        }
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Again.Text = Global.GetLang("本次登录不再提示");
        for (var i = 0; i < Buttons.Length; i++)
        {
            var button = i;
            Buttons[i].OnClick = _ => Answer(button);
        }
        CloseBtn.OnClick = _ => Answer(Nobody);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_end == 0 || _isClosing)
            return;
        var left = (int)Math.Ceiling(_end - GameTime.RealTime);
        if (left == _secondsLeft)
            return;
        _secondsLeft = left;
        Buttons[Last].Text = $"{_captions[Last]} ({Math.Max(0, left)})";
        if (left <= 0) Answer(Last);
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
        var hasMore = More.text.Length > 0;
        More.Host.SetActive(hasMore);
        var height = TitleRoom + Words.height + Gap + (hasMore ? More.height + Gap : 0) + (Again.Host.ActiveSelf ? BoxRoom + Gap : 0) + ButtonRoom + Edge;
        var y = height / 2 - TitleRoom;
        Put(Title.Host, height / 2 - 38);
        Put(CloseBtn.Host, height / 2 - 26);
        Put(Words.Host, y);
        y -= Words.height + Gap;
        if (hasMore)
        {
            Put(More.Host, y);
            y -= More.height + Gap;
        }
        if (Again.Host.ActiveSelf) Put(Again.Host, y - BoxRoom / 2);
        for (var i = 0; i <= Last; i++)
            Buttons[i].Transform.LocalPosition = new System.Numerics.Vector3((Last / 2f - i) * 200, Edge + ButtonHeight / 2 - height / 2, 0);
        (Ground.height, Shadow.height) = (height, height + Shade);
        Space.Size = Space.Size with { Y = height };
    }

    private static void Put(SceneObject part, int y) => part.Transform.LocalPosition = part.Transform.LocalPosition with { Y = y };
}
