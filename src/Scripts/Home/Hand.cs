using Dawnmere.Scripts.Talks;

namespace Dawnmere.Scripts.Home;

/// <summary>Says what the hand can do here, and does it.</summary>
public sealed class Hand : Behaviour
{
    private const double Reach = 400, PlantReach = 300;

    /// <summary>Who is farther away is walked to first.</summary>
    private const int Earshot = 300;

    public SceneObject Plate = null!;
    public UILabel Text = null!;
    public GButton Button = null!;

    private GSprite? _villager, _plant;
    private GTeleport? _gate;
    private bool _hasGoods;
    private double _nextLook;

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
        var leader = Global.Data.GameScene?.Leader is { VLife: > 0 } living && !Talk.IsOpen && !Gathering.IsBusy ? living : null;
        var gate = leader == null ? null : Global.Data.GameScene!.GateHere;
        // What he has no room for keeps nobody from going through a gate.
        _hasGoods = leader != null && Global.Data.GameScene!.Goods.Nearest(leader, Taker.Hand) is { } pack && Global.InCircle(pack.Coordinate, leader.Coordinate, GroundGoods.Reach)
            && (gate == null || GroundGoods.HasRoom(pack));
        _plant = leader == null || _hasGoods ? null : Nearest(leader.Coordinate, PlantReach, Gathering.IsFor);
        _gate = _hasGoods || _plant != null ? null : gate;
        _villager = leader == null || _hasGoods || _plant != null || _gate != null ? null
            : Nearest(leader.Coordinate, Reach, static sprite => sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is not { IsGatherNPC: true });
        if (Global.Data.GameScene is { } scene) scene.Targets.Beside = _villager ?? _plant;
        Plate.SetActive(_hasGoods || _plant != null || _gate != null || _villager != null);
        if (_hasGoods) Text.text = Global.GetLang("捡起来");
        else if (_plant != null) Text.text = Gathering.WordFor(_plant);
        else if (_gate != null) Text.text = Global.GetLang(_gate.Tip);
        else if (_villager != null) Text.text = string.Format(Global.GetLang("与{0}交谈"), Global.GetLang(_villager.VSName ?? ""));
    }

    private static GSprite? Nearest(Point near, double reach, Func<GSprite, bool> isIt) => ObjectsManager.SpriteList.Values
        .Where(sprite => Global.GetTwoPointDistance(sprite.Coordinate, near) <= reach && isIt(sprite))
        .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, near));

    private void Use()
    {
        // What cannot be seen cannot be meant: a view or a film comes first.
        if (UIManager.Instance.ShowsSceneAlone)
            return;
        if (_hasGoods) Global.Data.GameScene?.DoClickHandlerEquip();
        else if (_plant != null) Gathering.Begin(_plant);
        else if (_gate != null) Global.Data.GameScene?.GoThroughHere();
        else if (_villager != null) Global.Data.GameScene?.ExternalCallNpcDialog(_villager.ExtensionID, Earshot);
    }
}
