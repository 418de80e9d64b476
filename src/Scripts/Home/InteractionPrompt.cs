using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Home;

/// <summary>Says what the hand can do here, and does just that.</summary>
public sealed class InteractionPrompt : Behaviour
{
    /// <summary>Seconds after a talk in which nothing is offered: whoever presses on begins no other one.</summary>
    private const double DelayAfterDialog = 0.5;

    /// <summary>In centimetres: another villager has to be so much nearer to be meant instead. Between two the words would change with each step.</summary>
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

    /// <summary>Behind the picture of the next land nobody looks again until it has gone.</summary>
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
        _interaction = scene is { Leader: { VLife: > 0 } leader } && GameTime.RealTime >= _hiddenUntil && !Gathering.IsBusy ? FindInteraction(scene, leader.Coordinate) : null;
        if (scene != null) scene.Targets.InteractionTarget = _interaction?.Target;
        Panel.SetActive(_interaction != null);
        if (_interaction != null) Text.text = _interaction.Text;
    }

    /// <summary>What lies there, who has a quest for him or waits for one, what grows or can be lit, the gate in whose ring he stands, at last who only talks.
    /// Lamps stand beside villagers: idle talk would keep him from lighting them.</summary>
    private Interaction? FindInteraction(GScene scene, Point here)
    {
        var pack = scene.Goods.FindForPrompt(scene.Leader!);
        var take = pack == null ? null : new Interaction(Global.GetLang("捡起来"), () => scene.DoClickHandlerEquip());
        // What he has no room for keeps him from little else.
        if (pack != null && GroundLoot.HasRoom(pack))
            return take;
        var villager = ObjectsManager.SpriteList.Values
            .Where(sprite => sprite.SpriteType == GSpriteTypes.NPC && Global.InCircle(sprite.Coordinate, here, ArrivalAction.TalkRange)
                && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is not { IsGatherNPC: true })
            .MinBy(sprite => (PriorityOf(sprite), Global.GetTwoPointDistance(sprite.Coordinate, here) - (sprite == _interaction?.Target ? SwitchDistance : 0)));
        var talk = villager == null ? null : new Interaction(string.Format(Global.GetLang("与{0}交谈"), villager.DisplayName),
            () => scene.ExternalCallNpcDialog(villager.ExtensionID, ArrivalAction.TalkRange), villager);
        if (talk != null && PriorityOf(villager!) < QuestPriority.None)
            return talk;
        if (ObjectsManager.SpriteList.Values.Where(sprite => Gathering.IsInReach(sprite, here) && Gathering.CanGather(sprite))
            .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, here)) is { } plant)
            return new Interaction(Gathering.PromptFor(plant), () => Gathering.Begin(plant), plant);
        return scene.GateAtLeader is { } gate ? new Interaction(Global.GetLang(gate.Tip), scene.EnterGateAtLeader) : take ?? talk;
    }

    private static QuestPriority PriorityOf(GSprite villager) => QuestLog.FindMark(villager.ExtensionID) switch
    {
        ("?", true) => QuestPriority.HandIn,
        ("!", true) => QuestPriority.NewQuest,
        _ => QuestPriority.None,
    };

    private void Interact()
    {
        // What cannot be seen cannot be meant: a view or a film comes first.
        if (UIManager.Instance.HidesPanels)
            return;
        if (NpcDialog.IsOpen) NpcDialog.Confirm();
        else _interaction?.Run();
    }

    /// <summary>What a villager wants of the hero: he takes a quest back, or gives one.</summary>
    private enum QuestPriority { HandIn, NewQuest, None }

    private sealed record Interaction(string Text, Action Run, GSprite? Target = null);
}
