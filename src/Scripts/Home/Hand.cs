namespace Dawnmere.Scripts.Home;

/// <summary>Says what the hand can do here, and does it.</summary>
public sealed class Hand : Behaviour
{
    private const double Reach = 400;

    public SceneObject Plate = null!;
    public UILabel Text = null!;
    public GButton Button = null!;

    private GSprite? _villager;
    private double _nextLook;

    protected override void OnStarted()
    {
        Button.OnClick = _ => Talk();
        Keys.Add(Key.F, Talk);
    }

    protected override void OnUpdate()
    {
        if (!Pace.IsDue(ref _nextLook))
            return;
        _villager = Global.Data.GameScene?.Leader is { VLife: > 0 } leader && !UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart) ? FindVillager(leader.Coordinate) : null;
        Plate.SetActive(_villager != null);
        if (_villager != null) Text.text = string.Format(Global.GetLang("与{0}交谈"), Global.GetLang(_villager.VSName ?? ""));
    }

    private static GSprite? FindVillager(Point near) => ObjectsManager.SpriteList.Values
        .Where(sprite => sprite.SpriteType == GSpriteTypes.NPC && Global.GetTwoPointDistance(sprite.Coordinate, near) <= Reach)
        .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, near));

    private void Talk()
    {
        if (_villager != null && Global.Data.GameScene is { } scene)
        {
            Global.Data.TargetNpcID = _villager.ExtensionID;
            scene.ProcessExtAction(ExtActionTypes.EXTACTION_NPCDLG);
        }
    }
}
