using Dawnmere.Scripts.Talks;

namespace Dawnmere.Scripts.Home;

/// <summary>Says what the hand can do here, and does it.</summary>
public sealed class Hand : Behaviour
{
    /// <summary>Seconds after a talk in which nothing is offered: whoever presses on begins no other one.</summary>
    private const double Rest = 0.5;

    public SceneObject Plate = null!;
    public UILabel Text = null!;
    public GButton Button = null!;

    private GSprite? _villager, _plant;
    private GTeleport? _gate;
    private bool _hasGoods;
    private double _nextLook, _restsUntil;

    protected override void OnStarted()
    {
        Button.OnClick = _ => Use();
        Keys.Add(Key.F, Use);
    }

    protected override void OnUpdate()
    {
        if (Gathering.IsBusy) Plate.SetActive(false);
        if (!Pace.IsDue(ref _nextLook))
            return;
        if (Talk.IsOpen) _restsUntil = GameTime.RealTime + Rest;
        var leader = Global.Data.GameScene?.Leader is { VLife: > 0 } living && GameTime.RealTime >= _restsUntil && !Gathering.IsBusy ? living : null;
        var gate = leader == null ? null : Global.Data.GameScene!.GateHere;
        // What he has no room for keeps nobody from going through a gate.
        _hasGoods = leader != null && Global.Data.GameScene!.Goods.Nearest(leader, Taker.Hand) is { } pack && Global.InCircle(pack.Coordinate, leader.Coordinate, GroundGoods.Reach)
            && (gate == null || GroundGoods.HasRoom(pack));
        _plant = leader == null || _hasGoods ? null : Nearest(leader.Coordinate, Errand.ArmsLength, Gathering.IsFor);
        _gate = _hasGoods || _plant != null ? null : gate;
        _villager = leader == null || _hasGoods || _plant != null || _gate != null ? null
            : Nearest(leader.Coordinate, Errand.Earshot, static sprite => sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is not { IsGatherNPC: true });
        if (Global.Data.GameScene is { } scene) scene.Targets.Beside = _villager ?? _plant;
        Plate.SetActive(_hasGoods || _plant != null || _gate != null || _villager != null);
        if (_hasGoods) Text.text = Global.GetLang("捡起来");
        else if (_plant != null) Text.text = Gathering.WordFor(_plant);
        else if (_gate != null) Text.text = Global.GetLang(_gate.Tip);
        else if (_villager != null) Text.text = string.Format(Global.GetLang("与{0}交谈"), Global.GetLang(_villager.VSName ?? ""));
    }

    private static GSprite? Nearest(Point near, int reach, Func<GSprite, bool> isIt) => ObjectsManager.SpriteList.Values
        .Where(sprite => Global.InCircle(sprite.Coordinate, near, reach) && isIt(sprite))
        .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, near));

    private void Use()
    {
        // What cannot be seen cannot be meant: a view or a film comes first.
        if (UIManager.Instance.ShowsSceneAlone)
            return;
        if (Talk.IsOpen) Talk.Answer();
        else if (_hasGoods) Global.Data.GameScene?.DoClickHandlerEquip();
        else if (_plant != null) Gathering.Begin(_plant);
        else if (_gate != null) Global.Data.GameScene?.GoThroughHere();
        else if (_villager != null) Global.Data.GameScene?.ExternalCallNpcDialog(_villager.ExtensionID, Errand.Earshot);
    }
}
