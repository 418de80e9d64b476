using System.Numerics;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>Says before the words who will hear them, when that is not everybody near, and also while the line is empty. Then whoever is spoken to alone
/// can be asked to come along, wherever he is.</summary>
public sealed class RecipientLabel : Behaviour
{
    private const int Gap = 6;

    public TextBox Line = null!;
    public UILabel Words = null!;
    public GButton AskBtn = null!;

    private ChatRecipient? _shown;
    private int _taken;

    protected override void OnCreated() => Global.LanguageChanged += Forget;

    protected override void OnStarted() => AskBtn.OnClick = static _ => TeamState.Ask(ChatInput.Listener.Name);

    protected override void OnDestroyed() => Global.LanguageChanged -= Forget;

    protected override void OnUpdate()
    {
        var listener = ChatInput.ListenerOf(Line.Text);
        AskBtn.Host.SetActive(Line.Text.Length == 0 && listener is { Channel: ChatTypeIndexes.Private, Name.Length: > 0 } && TeamState.CanAsk(listener.Name));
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
