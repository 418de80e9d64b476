using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Teams;

/// <summary>Shows the first open team invitation or request to join. The player can go on playing, and the prompt disappears when the
/// invitation expires.</summary>
public sealed class TeamInvitePrompt : Behaviour
{
    public SceneObject Panel = null!;
    public UILabel Message = null!;
    public GButton YesBtn = null!, NoBtn = null!;

    /// <summary>In seconds. A faster key or click was probably an answer to the previous question.</summary>
    private const double ReactionTime = 0.5;

    private double _nextUpdate, _shownAt;
    private TeamUIItem? _shownQuestion;

    protected override void OnStarted()
    {
        YesBtn.OnClick = _ => Answer(true);
        NoBtn.OnClick = _ => Answer(false);
        KeyBindings.Add(Key.Y, () => Answer(true), alsoWhenDead: true);
        KeyBindings.Add(Key.X, () => Answer(false), alsoWhenDead: true);
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        var question = TeamState.FirstQuestion;
        if (question != _shownQuestion)
        {
            _shownQuestion = question;
            _shownAt = GameTime.RealTime;
        }
        Panel.SetActive(question != null);
        // Break the line after the level. Chinese text may break anywhere, which could leave a single character on the second line.
        if (question != null)
            Message.text = TeamState.QuestionText(question, TextSanitizer.ForLabel(question.OtherRoleName)).Replace("）", "）\n");
    }

    private void Answer(bool accepts)
    {
        if (_shownQuestion != null && GameTime.RealTime >= _shownAt + ReactionTime) TeamState.Answer(_shownQuestion.OtherRoleID, accepts);
    }
}
