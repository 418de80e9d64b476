using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Teams;

/// <summary>Somebody wants to go together. The player answers when he has time: it does not stop him from fighting, and goes away by itself.</summary>
public sealed class TeamInvitePrompt : Behaviour
{
    public SceneObject Panel = null!;
    public UILabel Message = null!;
    public GButton YesBtn = null!, NoBtn = null!;

    /// <summary>In seconds. A key or a click that comes sooner was meant for whoever had asked before.</summary>
    private const double ReactionTime = 0.5;

    private double _nextUpdate, _shownAt;
    private TeamUIItem? _shownQuestion;

    protected override void OnStarted()
    {
        YesBtn.OnClick = _ => Answer(true);
        NoBtn.OnClick = _ => Answer(false);
        KeyBindings.Add(Key.Y, () => Answer(true), alsoFallen: true);
        KeyBindings.Add(Key.X, () => Answer(false), alsoFallen: true);
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        var question = TeamState.FirstQuestion;
        if (question != _shownQuestion) (_shownQuestion, _shownAt) = (question, GameTime.RealTime);
        Panel.SetActive(question != null);
        // Chinese breaks anywhere: the last sign stood alone in the second line.
        if (question != null) Message.text = TeamState.QuestionText(question, TextSanitizer.ForLabel(question.OtherRoleName)).Replace("）", "）\n");
    }

    private void Answer(bool accepts)
    {
        if (_shownQuestion != null && GameTime.RealTime >= _shownAt + ReactionTime) TeamState.Answer(_shownQuestion.OtherRoleID, accepts);
    }
}
