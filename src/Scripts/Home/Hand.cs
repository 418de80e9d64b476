namespace Dawnmere.Scripts.Home;

/// <summary>Says what the hand can do here, and does it.</summary>
public sealed class Hand : Behaviour
{
    private const double Reach = 400;

    public SceneObject Plate = null!;
    public UILabel Text = null!;
    public GButton Button = null!;

    private GSprite? _villager;

    protected override void OnStarted()
    {
        Button.OnClick = _ => Talk();
        Keys.Add(Key.F, Talk);
    }

    protected override void OnUpdate()
    {
        _villager = Global.Data.GameScene?.Leader is not { VLife: > 0 } leader || UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart) ? null
            : ObjectsManager.SpriteList.Values.Where(static sprite => sprite.SpriteType == GSpriteTypes.NPC)
                .Select(sprite => (Sprite: sprite, Far: Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate))).Where(static one => one.Far <= Reach)
                .OrderBy(static one => one.Far).FirstOrDefault().Sprite;
        Plate.SetActive(_villager != null);
        if (_villager != null) Text.text = string.Format(Global.GetLang("与{0}交谈"), Global.GetLang(_villager.VSName ?? ""));
    }

    private void Talk()
    {
        if (_villager != null && Global.Data.GameScene is { } scene)
        {
            Global.Data.TargetNpcID = _villager.ExtensionID;
            scene.ProcessExtAction(ExtActionTypes.EXTACTION_NPCDLG);
        }
    }
}
