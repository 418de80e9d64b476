using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Home;

/// <summary>Says what the hand can do here, and does just that.</summary>
public sealed class InteractionPrompt : Behaviour
{
    /// <summary>Seconds after a talk in which nothing is offered: whoever presses on begins no other one.</summary>
    private const double Rest = 0.5;

    /// <summary>In centimetres: another villager has to be so much nearer to be meant instead. Between two the words would change with each step.</summary>
    private const double Nearer = 100;

    public SceneObject Plate = null!;
    public UILabel Text = null!;
    public GButton Button = null!;

    private Offer? _offer;
    private double _nextLook, _restsUntil;

    protected override void OnStarted()
    {
        Button.OnClick = _ => Use();
        Keys.Add(Key.F, Use);
    }

    /// <summary>Behind the picture of the next land nobody looks again until it has gone.</summary>
    protected override void OnDisabled()
    {
        _offer = null;
        _nextLook = 0;
        Plate.OrNull()?.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (Gathering.IsBusy) Plate.SetActive(false);
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        if (NpcDialog.IsOpen) _restsUntil = GameTime.RealTime + Rest;
        var scene = Global.Data.GameScene;
        _offer = scene is { Leader: { VLife: > 0 } leader } && GameTime.RealTime >= _restsUntil && !Gathering.IsBusy ? Choose(scene, leader.Coordinate) : null;
        if (scene != null) scene.Targets.InteractionTarget = _offer?.With;
        Plate.SetActive(_offer != null);
        if (_offer != null) Text.text = _offer.Words;
    }

    /// <summary>What lies there, who has a quest for him or waits for one, what grows or can be lit, the gate in whose ring he stands, at last who only talks.
    /// Lamps stand beside villagers: idle talk would keep him from lighting them.</summary>
    private Offer? Choose(GScene scene, Point here)
    {
        var pack = scene.Goods.FindForPrompt(scene.Leader!);
        var take = pack == null ? null : new Offer(Global.GetLang("捡起来"), () => scene.DoClickHandlerEquip());
        // What he has no room for keeps him from little else.
        if (pack != null && GroundLoot.HasRoom(pack))
            return take;
        var villager = ObjectsManager.SpriteList.Values
            .Where(sprite => sprite.SpriteType == GSpriteTypes.NPC && Global.InCircle(sprite.Coordinate, here, ArrivalAction.TalkRange)
                && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is not { IsGatherNPC: true })
            .MinBy(sprite => (Claim(sprite), Global.GetTwoPointDistance(sprite.Coordinate, here) - (sprite == _offer?.With ? Nearer : 0)));
        var talk = villager == null ? null : new Offer(string.Format(Global.GetLang("与{0}交谈"), villager.DisplayName),
            () => scene.ExternalCallNpcDialog(villager.ExtensionID, ArrivalAction.TalkRange), villager);
        if (talk != null && Claim(villager!) < QuestPriority.None)
            return talk;
        if (ObjectsManager.SpriteList.Values.Where(sprite => Gathering.IsAtHand(sprite, here) && Gathering.IsFor(sprite))
            .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, here)) is { } plant)
            return new Offer(Gathering.WordFor(plant), () => Gathering.Begin(plant), plant);
        return scene.GateAtLeader is { } gate ? new Offer(Global.GetLang(gate.Tip), scene.EnterGateAtLeader) : take ?? talk;
    }

    private static QuestPriority Claim(GSprite villager) => QuestLog.MarkOf(villager.ExtensionID) switch
    {
        ("?", true) => QuestPriority.Takes,
        ("!", true) => QuestPriority.Gives,
        _ => QuestPriority.None,
    };

    private void Use()
    {
        // What cannot be seen cannot be meant: a view or a film comes first.
        if (UIManager.Instance.HidesPanels)
            return;
        if (NpcDialog.IsOpen) NpcDialog.Answer();
        else _offer?.Do();
    }

    /// <summary>What a villager wants of the hero: he takes a quest back, or gives one.</summary>
    private enum QuestPriority { Takes, Gives, None }

    private sealed record Offer(string Words, Action Do, GSprite? With = null);
}
