using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Chat;

/// <summary>Small chat on the home screen: the latest messages and an input line.</summary>
public sealed class ChatBox : Behaviour
{
    private const int FullHeight = 138, VisibleRows = 4, CollapsedRows = 3, Margin = 5, InputHeight = 33;

    /// <summary>The tabs and the input line. Hidden while the box is collapsed.</summary>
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
        // Setting the placeholder redraws the text, so only set a new one.
        if (Global.GetLang(UIManager.Instance.HasEnterPanel ? "点击这里说话" : "按回车说话") is var hint && hint != Input.placeholder)
            Input.placeholder = hint;
        // Clicking one of the box's own buttons takes the focus from the input, but must not collapse the box.
        if (_isCollapsed != (WindowDock.AnyOpen && !Input.isSelected
            && (_isCollapsed || UIPointer.hoveredObject?.Transform.IsBelow(Transform) != true)))
            SetCollapsed(!_isCollapsed);
        // Hide the background while the box is collapsed and has no messages: it would be an empty strip.
        Background.Enabled = !_isCollapsed || !View.IsEmpty;
    }

    /// <summary>Collapses or expands the box. A collapsed box shows only the last rows, because a window needs the space.</summary>
    private void SetCollapsed(bool isCollapsed)
    {
        _isCollapsed = isCollapsed;
        Tools.SetActive(!isCollapsed);
        var view = View.Scroll.panel!;
        var height = View.RowHeight * (isCollapsed ? CollapsedRows : VisibleRows);
        Background.height = isCollapsed ? height + 2 * Margin : FullHeight;
        Background.Transform.LocalPosition = Background.Transform.LocalPosition with { Y = Background.height / 2f };
        // Keep the same last row in view.
        View.Scroll.MoveRelative(new(0, (view.baseClipRegion.W - height) / 2, 0));
        view.baseClipRegion = view.baseClipRegion with { W = height };
        var viewParent = View.Scroll.Transform.Parent!;
        viewParent.LocalPosition = viewParent.LocalPosition with { Y = (isCollapsed ? Margin : InputHeight) + height / 2f };
        // Do not leave a gap above the oldest message.
        View.Scroll.OnContentResized();
    }
}
