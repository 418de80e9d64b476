using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Teams;

/// <summary>Somebody wants to go together. The player answers when he has time: it does not stop him from fighting, and goes away by itself.</summary>
public sealed class TeamInvitePrompt : Behaviour
{
    public SceneObject Plate = null!;
    public UILabel Words = null!;
    public GButton YesBtn = null!, NoBtn = null!;

    /// <summary>In seconds. A key or a click that comes sooner was meant for whoever had asked before.</summary>
    private const double TimeToSee = 0.5;

    private double _nextLook, _shownAt;
    private TeamUIItem? _shown;

    protected override void OnStarted()
    {
        YesBtn.OnClick = _ => Answer(true);
        NoBtn.OnClick = _ => Answer(false);
        Keys.Add(Key.Y, () => Answer(true), alsoFallen: true);
        Keys.Add(Key.X, () => Answer(false), alsoFallen: true);
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        var question = TeamState.Question;
        if (question != _shown) (_shown, _shownAt) = (question, GameTime.RealTime);
        Plate.SetActive(question != null);
        // Chinese breaks anywhere: the last sign stood alone in the second line.
        if (question != null) Words.text = TeamState.TextOf(question, TextSanitizer.ForLabel(question.OtherRoleName)).Replace("）", "）\n");
    }

    private void Answer(bool accepts)
    {
        if (_shown != null && GameTime.RealTime >= _shownAt + TimeToSee) TeamState.Answer(_shown.OtherRoleID, accepts);
    }
}
