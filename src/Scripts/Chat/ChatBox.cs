using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Chat;

/// <summary>What was said last, and a line to answer. Enter goes there and back to the game.</summary>
public sealed class ChatBox : Behaviour
{
    private const int FullHeight = 138, VisibleRows = 4, CollapsedRows = 3, Margin = 5, InputHeight = 33;

    /// <summary>Seen while there is room for it.</summary>
    public SceneObject Tools = null!;
    public UISprite Background = null!;
    public ChatView View = null!;
    public TextBox Input = null!;
    public GButton OpenChatBtn = null!;

    private bool _isCollapsed;

    protected override void OnStarted()
    {
        SetCollapsed(false);
        View.ScrollDownOnSend(Input);
        ChatInput.Register(Input);
        ChatInput.ExpandChatBox = () =>
        {
            if (this.Exists()) SetCollapsed(false);
        };
        OpenChatBtn.OnClick = static _ => WindowDock.Toggle(UIDefine.eChatBox);
        KeyBindings.Add(Key.Enter, static () => ChatInput.FocusAndInsert(""));
    }

    protected override void OnUpdate()
    {
        ChatInput.Update();
        // A change has it drawn anew.
        if (Global.GetLang(UIManager.Instance.HasEnterPanel ? "点击这里说话" : "按回车说话") is var hint && hint != Input.placeholder) Input.placeholder = hint;
        // Whoever presses one of its buttons leaves the line, but not the chat.
        if (_isCollapsed != (WindowDock.AnyOpen && !Input.isSelected && (_isCollapsed || UIPointer.hoveredObject?.Transform.IsBelow(Transform) != true))) SetCollapsed(!_isCollapsed);
        // Folded it has no line to write in: while nothing has been said there it would be an empty strip.
        Background.Enabled = !_isCollapsed || !View.IsEmpty;
    }

    /// <summary>Beside an open window there is room for the last lines only.</summary>
    private void SetCollapsed(bool isFolded)
    {
        _isCollapsed = isFolded;
        Tools.SetActive(!isFolded);
        var view = View.Scroll.panel!;
        var height = View.RowHeight * (isFolded ? CollapsedRows : VisibleRows);
        Background.height = isFolded ? height + 2 * Margin : FullHeight;
        Background.Transform.LocalPosition = Background.Transform.LocalPosition with { Y = Background.height / 2f };
        // Whoever reads what was said before keeps his last row.
        View.Scroll.MoveRelative(new(0, (view.baseClipRegion.W - height) / 2, 0));
        view.baseClipRegion = view.baseClipRegion with { W = height };
        var place = View.Scroll.Transform.Parent!;
        place.LocalPosition = place.LocalPosition with { Y = (isFolded ? Margin : InputHeight) + height / 2f };
        // Above the oldest there is nothing to read.
        View.Scroll.OnContentResized();
    }
}
