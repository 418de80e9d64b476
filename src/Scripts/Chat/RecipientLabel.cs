using System.Numerics;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>Says before the words who will hear them, when that is not everybody near, and also while the line is empty. Then whoever is spoken to alone
/// can be asked to come along, wherever he is.</summary>
public sealed class RecipientLabel : Behaviour
{
    private const int Gap = 6;

    public TextBox Input = null!;
    public UILabel Label = null!;
    public GButton InviteBtn = null!;

    private ChatRecipient? _shownRecipient;
    private int _labelWidth;

    protected override void OnCreated() => Global.LanguageChanged += Invalidate;

    protected override void OnStarted() => InviteBtn.OnClick = static _ => TeamState.Invite(ChatInput.Recipient.Name);

    protected override void OnDestroyed() => Global.LanguageChanged -= Invalidate;

    protected override void OnUpdate()
    {
        var listener = ChatInput.RecipientOf(Input.Text);
        InviteBtn.Host.SetActive(Input.Text.Length == 0 && listener is { Channel: ChatTypeIndexes.Private, Name.Length: > 0 } && TeamState.CanInvite(listener.Name));
        if (listener == _shownRecipient)
            return;
        _shownRecipient = listener;
        Label.text = _shownRecipient.Label;
        var taken = Label.text.Length > 0 ? Label.width + Gap : 0;
        Input.label!.width -= taken - _labelWidth;
        Input.label.Transform.LocalPosition += new Vector3(taken - _labelWidth, 0, 0);
        _labelWidth = taken;
    }

    private void Invalidate() => _shownRecipient = null;
}
