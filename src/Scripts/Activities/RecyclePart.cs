namespace Dawnmere.Scripts.Activities;

/// <summary>Asks a yes/no question. The caller gets exactly one answer, however the panel closes.</summary>
public sealed class RecyclePart : DefaultPanel
{
    private const int LineCount = 5;

    public UILabel Title = null!, Message = null!;
    public GButton OkBtn = null!, CancelBtn = null!, CloseBtn = null!;

    private Action? _onAccepted, _onRefused;
    private bool _isAnswered;

    /// <param name="args">Title, four lines of text, the action after yes and the action after no.</param>
    public override void OnEnter(object?[] args)
    {
        var lines = args.Take(LineCount).Select(static line => line as string ?? "").ToList();
        Title.text = lines.FirstOrDefault() ?? "";
        Message.text = string.Join('\n', lines.Skip(1).Where(static line => line.Length > 0));
        _onAccepted = args.ElementAtOrDefault(LineCount) as Action;
        _onRefused = args.ElementAtOrDefault(LineCount + 1) as Action;
        Global.PlayOpenAnim(Host);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        OkBtn.Text = Global.GetLang("确定");
        CancelBtn.Text = Global.GetLang("取消");
        OkBtn.OnClick = _ => Answer(_onAccepted);
        CancelBtn.OnClick = CloseBtn.OnClick = _ => Answer(_onRefused);
    }

    /// <summary>Closing the panel in any other way counts as no.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Answer(_onRefused);
    }

    private void Answer(Action? answer)
    {
        if (_isAnswered)
            return;
        _isAnswered = true;
        Close();
        answer?.Invoke();
    }
}
