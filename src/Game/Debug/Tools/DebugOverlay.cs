using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lines of text that a tool writes again in each frame, from the top left of the window down. Some of them are buttons.</summary>
public abstract class DebugOverlay : Behaviour
{
    private const int LineHeight = 26, Width = 560, Left = -630, Top = 340, Margin = 8;
    private const int PanelDepth = 9500;

    private readonly List<Line> _lines = [];
    private UIPanel? _panel;
    private int _next;

    /// <summary>How many lines fit into the window. Lines before <see cref="FirstVisibleLine"/> are scrolled out.</summary>
    protected const int MaxLines = 2 * Top / LineHeight;

    /// <summary>Whether the mouse wheel scrolls the lines.</summary>
    protected virtual bool CanScroll => false;

    protected int FirstVisibleLine { get; private set; }

    /// <summary>Called each frame to write the lines.</summary>
    protected abstract void WriteLines();

    protected void Label(string text) => AddLine(text, isButton: false);

    /// <returns>Whether the line was clicked since the last frame.</returns>
    protected bool Button(string text) => AddLine(text, isButton: true);

    /// <returns>The value after the player's click, if there was one.</returns>
    protected bool Toggle(string text, bool value) => Button((value ? "[x] " : "[  ] ") + text) ? !value : value;

    protected override void OnLateUpdate()
    {
        if (CanScroll) FirstVisibleLine = Math.Clamp(FirstVisibleLine - Math.Sign(Input.Wheel) * 3, 0, Math.Max(0, _next - MaxLines));
        _next = 0;
        WriteLines();
        for (var i = Math.Max(0, _next - FirstVisibleLine); i < _lines.Count; i++)
            _lines[i].Host.SetActive(false);
    }

    protected override void OnDisabled()
    {
        if (_panel.Exists()) EngineObject.Destroy(_panel.Host);
        _panel = null;
        _lines.Clear();
    }

    private bool AddLine(string text, bool isButton)
    {
        var index = _next++ - FirstVisibleLine;
        if (index is < 0 or >= MaxLines)
            return false;
        if (index == _lines.Count) _lines.Add(CreateLine(index));
        return _lines[index].Show(text, isButton);
    }

    private Line CreateLine(int index)
    {
        if (!_panel.Exists())
        {
            var root = Global.UICamera!.Host.Transform.Parent?.Host ?? Global.UICamera.Host;
            var host = new SceneObject("Tool", root) { Layer = root.Layer };
            _panel = host.AddComponent(new UIPanel { depth = PanelDepth });
            // Scrolling lists get a background, because they can cover other panels.
            if (CanScroll)
            {
                var ground = UITools.AddChild<UITexture>(host, "Ground");
                ground.Transform.LocalPosition = new Vector3(Left - Margin, Top + LineHeight, 0);
                ground.mainTexture = Texture2D.White;
                ground.color = new Color(0, 0, 0, 0.7f);
                ground.pivot = UIPivot.TopLeft;
                ground.width = Width + 2 * Margin;
                ground.height = (MaxLines + 1) * LineHeight;
                ground.depth = 0;
            }
        }
        var line = new SceneObject("Line", _panel.Host) { Layer = _panel.Host.Layer };
        line.Transform.LocalPosition = new Vector3(Left, Top - index * LineHeight, 0);
        line.AddComponent(new UILabel
        {
            pivot = UIPivot.Left,
            width = Width,
            height = LineHeight,
            fontSize = 16,
            effectStyle = UITextEffect.Outline,
            depth = 1,
        });
        line.AddComponent(new BoxCollider
        {
            Center = new Vector3(Width / 2, 0, 0),
            Size = new Vector3(Width, LineHeight, 0),
            IsTrigger = true,
        });
        return line.AddComponent<Line>();
    }

    private sealed class Line : Behaviour, IPointerTarget
    {
        private bool _clicked;

        public bool Show(string text, bool isButton)
        {
            Host.SetActive(true);
            GetComponent<BoxCollider>()!.Enabled = isButton;
            GetComponent<UILabel>()!.text = text;
            var clicked = _clicked;
            _clicked = false;
            return clicked;
        }

        void IPointerTarget.OnClick() => _clicked = true;
    }
}

/// <summary>A single line of text below the leader's portrait.</summary>
public sealed class DebugLine : DebugOverlay
{
    private const int NameplateLines = 3;

    [NotSerialized] public string Text = "";

    /// <summary>Returns the text in each frame. Null for a fixed text.</summary>
    private Func<string>? _getText;
    private int _row;

    /// <summary>Shows or removes a line.</summary>
    /// <param name="row">0 for the first row. Lines that are visible together need different rows.</param>
    /// <returns>Whether the line is shown now.</returns>
    public static bool ToggleLine(string name, int row, Func<string> getText)
    {
        if (GmTools.Find<DebugLine>(name) is { } open)
        {
            EngineObject.Destroy(open.Host);
            return false;
        }
        var line = GmTools.GetOrCreate<DebugLine>(name);
        line._row = row;
        line._getText = getText;
        return true;
    }

    protected override void WriteLines()
    {
        for (var i = 0; i < NameplateLines + _row; i++) Label("");
        Label(_getText?.Invoke() ?? Text);
    }
}
