using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Teams;

/// <summary>Somebody wants to go together. The player answers when he has time: it does not stop him from fighting, and goes away by itself.</summary>
public sealed class TeamQuestion : Behaviour
{
    public SceneObject Plate = null!;
    public UILabel Words = null!;
    public GButton YesBtn = null!, NoBtn = null!;

    private double _nextLook;

    protected override void OnStarted()
    {
        YesBtn.OnClick = static _ => TeamBook.Answer(true);
        NoBtn.OnClick = static _ => TeamBook.Answer(false);
        Keys.Add(Key.Y, static () => TeamBook.Answer(true));
        Keys.Add(Key.X, static () => TeamBook.Answer(false));
    }

    protected override void OnUpdate()
    {
        if (!Pace.IsDue(ref _nextLook))
            return;
        var question = TeamBook.Question;
        Plate.SetActive(question != null);
        if (question != null) Words.text = TeamBook.TextOf(question, PlainText.ForLabel(question.OtherRoleName));
    }
}
