using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Home;

/// <summary>Shows what the interaction key (F) does here, and does it.</summary>
public sealed class InteractionPrompt : Behaviour
{
    /// <summary>In seconds: the prompt stays hidden after a dialog, so that pressing the key once more does not start the next
    /// one.</summary>
    private const double DelayAfterDialog = 0.5;

    /// <summary>In centimetres: another NPC is only preferred if it is closer by this distance. Otherwise the text would flicker between
    /// two NPCs.</summary>
    private const double SwitchDistance = 100;

    public SceneObject Panel = null!;
    public UILabel Text = null!;
    public GButton Button = null!;

    private Interaction? _interaction;
    private double _nextUpdate, _hiddenUntil;

    protected override void OnStarted()
    {
        Button.OnClick = _ => Interact();
        KeyBindings.Add(Key.F, Interact);
    }

    /// <summary>Clears the prompt, so that it shows nothing of the last map when the home screen appears again.</summary>
    protected override void OnDisabled()
    {
        _interaction = null;
        _nextUpdate = 0;
        Panel.OrNull()?.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (Gathering.IsBusy) Panel.SetActive(false);
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        if (NpcDialog.IsOpen) _hiddenUntil = GameTime.RealTime + DelayAfterDialog;
        var scene = Global.Data.GameScene;
        _interaction = scene is { Leader: { VLife: > 0 } leader } && GameTime.RealTime >= _hiddenUntil && !Gathering.IsBusy
            ? FindInteraction(scene, leader.Coordinate) : null;
        if (scene != null) scene.Targets.InteractionTarget = _interaction?.Target;
        Panel.SetActive(_interaction != null);
        if (_interaction != null) Text.text = _interaction.Text;
    }

    /// <summary>Returns the most important interaction at the hero's position: loot, an NPC with a quest, a plant, lamp or corpse, a gate,
    /// then any other NPC. Lamps come before other NPCs, because some NPCs stand next to a lamp.</summary>
    private Interaction? FindInteraction(GScene scene, Point position)
    {
        var loot = scene.Goods.FindForPrompt(scene.Leader!);
        var pickUp = loot == null ? null : new Interaction(Global.GetLang("捡起来"), () => scene.DoClickHandlerEquip());
        // Loot that does not fit into the bag has a low priority.
        if (loot != null && GroundLoot.HasRoom(loot))
            return pickUp;
        var npc = ObjectsManager.SpriteList.Values
            .Where(sprite => sprite.SpriteType == GSpriteTypes.NPC && Global.InCircle(sprite.Coordinate, position, ArrivalAction.TalkRange)
                && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is not { IsGatherNPC: true })
            .MinBy(sprite => (PriorityOf(sprite),
                Global.GetTwoPointDistance(sprite.Coordinate, position) - (sprite == _interaction?.Target ? SwitchDistance : 0)));
        var talk = npc == null ? null : new Interaction(string.Format(Global.GetLang("与{0}交谈"), npc.DisplayName),
            () => scene.ExternalCallNpcDialog(npc.ExtensionID, ArrivalAction.TalkRange), npc);
        if (talk != null && PriorityOf(npc!) < QuestPriority.None)
            return talk;
        if (ObjectsManager.SpriteList.Values.Where(sprite => Gathering.IsInReach(sprite, position) && Gathering.CanGather(sprite))
            .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, position)) is { } plant)
            return new Interaction(Gathering.PromptFor(plant), () => Gathering.Begin(plant), plant);
        return scene.GateAtLeader is { } gate ? new Interaction(Global.GetLang(gate.Tip), scene.EnterGateAtLeader) : pickUp ?? talk;
    }

    private static QuestPriority PriorityOf(GSprite npc) => QuestLog.FindMark(npc.ExtensionID) switch
    {
        ("?", true) => QuestPriority.HandIn,
        ("!", true) => QuestPriority.NewQuest,
        _ => QuestPriority.None,
    };

    private void Interact()
    {
        // A cutscene or another view of the scene hides the prompt, so the key does nothing.
        if (UIManager.Instance.HidesPanels)
            return;
        if (NpcDialog.IsOpen) NpcDialog.Confirm();
        else _interaction?.Run();
    }

    /// <summary>NPCs in order of importance: the player can hand in a quest, accept one, or only talk.</summary>
    private enum QuestPriority { HandIn, NewQuest, None }

    private sealed record Interaction(string Text, Action Run, GSprite? Target = null);
}
