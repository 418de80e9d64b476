using System.Numerics;

namespace Dawnmere.Scripts.Chat;

/// <summary>Says before the words who will hear them, when that is not everybody near, and also while the line is empty.</summary>
public sealed class ChatTarget : Behaviour
{
    private const int Gap = 6;

    public TextBox Line = null!;
    public UILabel Words = null!;

    private Listener? _shown;
    private int _taken;

    protected override void OnCreated() => Global.LanguageChanged += Forget;

    protected override void OnDestroyed() => Global.LanguageChanged -= Forget;

    protected override void OnUpdate()
    {
        var listener = ChatWriter.ListenerOf(Line.Text);
        if (listener == _shown)
            return;
        _shown = listener;
        Words.text = _shown.Words;
        var taken = Words.text.Length > 0 ? Words.width + Gap : 0;
        Line.label!.width -= taken - _taken;
        Line.label.Transform.LocalPosition += new Vector3(taken - _taken, 0, 0);
        _taken = taken;
    }

    private void Forget() => _shown = null;
}
