namespace Dawnmere.Scripts.Home;

/// <summary>What was said last, and a line to answer. Enter goes there and back to the game.</summary>
public sealed class ChatBox : Behaviour
{
    private const int Nearby = 1, Lines = 4, FoldedLines = 3, Height = 124, FoldedHeight = 62, TextBottom = 34, FoldedTextBottom = 6;

    private static readonly List<string> Said = [];
    private static int _count;

    public UISprite Ground = null!;
    public UILabel Text = null!;
    public TextBox Line = null!;

    private int _shown = -1;
    private bool _isFolded;

    /// <summary>Somebody has spoken. Players write no markup.</summary>
    internal static void Add(SpritChatData line)
    {
        var (name, color) = line.index == Nearby ? ("附近", "F6ECD4") : ("世界", "FF9A5C");
        Add($"[{color}][{Global.GetLang(name)}][-] [95D5EC]{Plain(line.roleName)}:[-] {Plain(line.textMsg)}");
    }

    internal static void Add(string text)
    {
        Said.Add(text);
        if (Said.Count > Lines) Said.RemoveAt(0);
        _count++;
    }

    internal static void Clear() => Said.Clear();

    protected override void OnStarted()
    {
        Line.placeholder = Global.GetLang("按回车说话");
        Line.TextBoxChanged += (_, _) => Send();
        Keys.Add(Key.Enter, () =>
        {
            Fold(false);
            Line.isSelected = true;
        });
    }

    protected override void OnUpdate()
    {
        if (_isFolded != (WorkWindows.AnyOpen && !Line.isSelected)) Fold(!_isFolded);
        if (_shown == _count)
            return;
        _shown = _count;
        Ground.Host.SetActive(Said.Count > 0);
        Text.text = string.Join('\n', _isFolded ? Said.TakeLast(FoldedLines) : Said);
    }

    /// <summary>Beside an open window there is room for the last lines only.</summary>
    private void Fold(bool isFolded)
    {
        (_isFolded, _shown) = (isFolded, -1);
        Line.Host.SetActive(!isFolded);
        Ground.height = isFolded ? FoldedHeight : Height;
        Ground.Transform.LocalPosition = Ground.Transform.LocalPosition with { Y = Ground.height / 2f };
        Text.Transform.LocalPosition = Text.Transform.LocalPosition with { Y = isFolded ? FoldedTextBottom : TextBottom };
    }

    private static string Plain(string? text) => (text ?? "").Replace('[', '(').Replace(']', ')');

    private void Send()
    {
        var text = Line.Text.Trim();
        (Line.Text, Line.isSelected) = ("", false);
        if (text.Length > 0) GameInstance.Game.SpriteSendChat(Nearby, Global.Data.roleData!.RoleName, "", text, "", 0, 0);
    }
}
