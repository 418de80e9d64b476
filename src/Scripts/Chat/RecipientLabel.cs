using System.Numerics;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>Shows the recipient before the chat input, unless the message goes to nearby players. Beside the name of a private partner a
/// button invites him to the team.</summary>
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
        var recipient = ChatInput.RecipientOf(Input.Text);
        InviteBtn.Host.SetActive(Input.Text.Length == 0 && recipient is { Channel: ChatTypeIndexes.Private, Name.Length: > 0 }
            && TeamState.CanInvite(recipient.Name));
        if (recipient == _shownRecipient)
            return;
        _shownRecipient = recipient;
        Label.text = _shownRecipient.Label;
        var labelSpace = Label.text.Length > 0 ? Label.width + Gap : 0;
        Input.label!.width -= labelSpace - _labelWidth;
        Input.label.Transform.LocalPosition += new Vector3(labelSpace - _labelWidth, 0, 0);
        _labelWidth = labelSpace;
    }

    private void Invalidate() => _shownRecipient = null;
}
