namespace Dawnmere.Scripts.Quests;

/// <summary>The signs over villagers who have a quest to give or wait for one.</summary>
public sealed class QuestMarks : Behaviour
{
    private const double LookSpan = 0.5;

    private double _nextLook;

    protected override void OnUpdate()
    {
        if (GameTime.Time < _nextLook || Nameplates.Instance is not { } plates)
            return;
        _nextLook = GameTime.Time + LookSpan;
        for (var i = 0; i < plates.Shown.Count; i++)
            if (plates.Shown[i] is HUDNpcInfo { Owner: GSprite villager } plate)
                plate.SetQuestIcon(QuestLog.MarkOf(villager.ExtensionID) switch { ("", _) => null, ("!", _) => "quest_new", (_, true) => "quest_done", _ => "quest_open" });
    }
}
