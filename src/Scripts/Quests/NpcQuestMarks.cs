namespace Dawnmere.Scripts.Quests;

/// <summary>The signs over villagers who have a quest to give or wait for one.</summary>
public sealed class NpcQuestMarks : Behaviour
{
    private const double UpdateInterval = 0.5;

    private double _nextUpdate;

    protected override void OnUpdate()
    {
        if (GameTime.Time < _nextUpdate || Nameplates.Instance is not { } plates)
            return;
        _nextUpdate = GameTime.Time + UpdateInterval;
        for (var i = 0; i < plates.Shown.Count; i++)
            if (plates.Shown[i] is HUDNpcInfo { Owner: GSprite villager } plate)
                plate.SetQuestIcon(QuestLog.FindMark(villager.ExtensionID) switch { ("", _) => null, ("!", _) => "quest_new", (_, true) => "quest_done", _ => "quest_open" });
    }
}
