using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Chat;

/// <summary>What was said last, and a line to answer. Enter goes there and back to the game.</summary>
public sealed class ChatBox : Behaviour
{
    private const int Height = 138, Rows = 4, FoldedRows = 3, Margin = 5, LineHeight = 33;

    /// <summary>Seen while there is room for it.</summary>
    public SceneObject Tools = null!;
    public UISprite Ground = null!;
    public ChatView View = null!;
    public TextBox Line = null!;
    public GButton More = null!;

    private bool _isFolded;

    protected override void OnStarted()
    {
        Fold(false);
        View.FollowWordsIn(Line);
        ChatInput.Use(Line);
        ChatInput.Unfold = () =>
        {
            if (this.Exists()) Fold(false);
        };
        More.OnClick = static _ => WindowDock.Switch(UIDefine.eChatBox);
        Keys.Add(Key.Enter, static () => ChatInput.Write(""));
    }

    protected override void OnUpdate()
    {
        ChatInput.Step();
        // A change has it drawn anew.
        if (Global.GetLang(UIManager.Instance.HasEnterPanel ? "点击这里说话" : "按回车说话") is var hint && hint != Line.placeholder) Line.placeholder = hint;
        // Whoever presses one of its buttons leaves the line, but not the chat.
        if (_isFolded != (WindowDock.AnyOpen && !Line.isSelected && (_isFolded || UIPointer.hoveredObject?.Transform.IsBelow(Transform) != true))) Fold(!_isFolded);
        // Folded it has no line to write in: while nothing has been said there it would be an empty strip.
        Ground.Enabled = !_isFolded || !View.IsEmpty;
    }

    /// <summary>Beside an open window there is room for the last lines only.</summary>
    private void Fold(bool isFolded)
    {
        _isFolded = isFolded;
        Tools.SetActive(!isFolded);
        var view = View.Scroll.panel!;
        var height = View.RowHeight * (isFolded ? FoldedRows : Rows);
        Ground.height = isFolded ? height + 2 * Margin : Height;
        Ground.Transform.LocalPosition = Ground.Transform.LocalPosition with { Y = Ground.height / 2f };
        // Whoever reads what was said before keeps his last row.
        View.Scroll.MoveRelative(new(0, (view.baseClipRegion.W - height) / 2, 0));
        view.baseClipRegion = view.baseClipRegion with { W = height };
        var place = View.Scroll.Transform.Parent!;
        place.LocalPosition = place.LocalPosition with { Y = (isFolded ? Margin : LineHeight) + height / 2f };
        // Above the oldest there is nothing to read.
        View.Scroll.OnContentResized();
    }
}
