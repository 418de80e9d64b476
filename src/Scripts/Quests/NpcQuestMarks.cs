namespace Dawnmere.Scripts.Quests;

/// <summary>Updates the quest marks above NPCs.</summary>
public sealed class NpcQuestMarks : Behaviour
{
    private const double UpdateInterval = 0.5;

    private double _nextUpdate;

    protected override void OnUpdate()
    {
        if (GameTime.Time < _nextUpdate || Nameplates.Instance is not { } nameplates)
            return;
        _nextUpdate = GameTime.Time + UpdateInterval;
        for (var i = 0; i < nameplates.Shown.Count; i++)
            if (nameplates.Shown[i] is HUDNpcInfo { Owner: GSprite npc } nameplate)
                nameplate.SetQuestIcon(IconOf(QuestLog.FindMark(npc.ExtensionID)));
    }

    private static string? IconOf((string Sign, bool IsReady) mark) => mark switch
    {
        ("", _) => null,
        ("!", _) => "quest_new",
        (_, true) => "quest_done",
        _ => "quest_open",
    };
}
