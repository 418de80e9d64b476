namespace Dawnmere.Scripts.Home;

/// <summary>A talk with a villager. It ends by itself when the hero walks away.</summary>
public sealed class NPCDialogPart : DefaultPanel
{
    private const double FarAway = 700;

    public UILabel Title = null!, Trade = null!, Words = null!;
    public GButton CloseBtn = null!;

    private GSprite? _villager;

    public override void OnEnter(object?[] args)
    {
        if (args is not [int id, ..] || ConfigNPCs.GetNPCVOByID(id) is not { } row)
            return;
        _villager = ObjectsManager.FindSpriteByExtensionID(id);
        Title.text = Global.GetLang(row.SName);
        Trade.text = Global.GetLang(row.Function);
        Words.text = Global.GetLang(row.Talk);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_villager != null && Global.Data.GameScene?.Leader is { } leader && Global.GetTwoPointDistance(leader.Coordinate, _villager.Coordinate) > FarAway) Close();
    }
}
