using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The hero has fallen: where does he wake?</summary>
public sealed class RevivePart : DefaultPanel
{
    public UILabel Words = null!, Advice = null!, Price = null!;
    public GButton GateBtn = null!, HereBtn = null!;
    public SceneObject Piece = null!;

    private GSprite? _foe;
    private double _nextLook;

    public override bool HandlesEnter => Piece.ActiveSelf;

    public override void OnEnter(object?[] args)
    {
        _foe = ObjectsManager.FindSprite(Global.Data.nAttackRoleID);
        Write();
        MakeWay();
    }

    /// <summary>Whoever was asked something, or looks at the options, does so to the end. The key that ends it is not meant for this.</summary>
    private void MakeWay()
    {
        if (Piece.ActiveSelf != UIManager.Instance.HasOpenQuestion)
            return;
        Piece.SetActive(!Piece.ActiveSelf);
        IgnoreKeysFor(InputGrace.SurpriseTime);
    }

    /// <summary>Also in the language that the player chooses now.</summary>
    private void Write()
    {
        // A game that was started since then does not know by whom.
        Words.text = Global.Data.strAttackName is { Length: > 0 } name ? string.Format(Global.GetLang("你被{0}打败了。"), Global.GetLang(name)) : Global.GetLang("你倒下了。");
        // Great foes cannot be beaten by standing still, and this is the moment to hear it.
        Advice.text = _foe is { IsEliteOrBoss: true } ? Global.GetLang("地上发亮的地方马上会挨打：躲开，它就喘不过气，你伤害加倍。") : "";
        if (Advice.text.Length > 0 && Global.Data.LifeDrainerID == Global.Data.nAttackRoleID) Advice.text += "\n" + Global.GetLang("每打中你一次，它还会恢复生命。");
        Words.Transform.LocalPosition = Words.Transform.LocalPosition with { Y = Advice.text.Length > 0 ? 68 : 40 };
        TellPrice();
    }

    protected override void OnUpdate()
    {
        MakeWay();
        if (UpdateThrottle.IsDue(ref _nextLook)) TellPrice();
    }

    private void TellPrice()
    {
        var data = Global.Data;
        var goods = Global.Data.AliveGoodsID;
        // Who comes back to where he lies sees him a moment later, or does not know how the fight has ended.
        _foe ??= ObjectsManager.FindSprite(data.nAttackRoleID);
        var isFree = goods < 1 || data.roleData!.Level <= data.AliveMaxLevel;
        Price.text = (isFree ? Global.GetLang("免费") : $"{Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(goods)?.Title ?? "")} × 1")
            + ((_foe == null ? DungeonStatePart.IsDone : _foe.VLife <= 0) ? Global.GetLang("，对手已经倒下了") : _foe == null || IsFoughtOn ? "" : Global.GetLang("，但对手也会恢复"));
        Price.color = isFree || GoodsKind.Find(goods) != null ? TextColour.Muted : TextColour.Bad;
    }

    /// <summary>Who loses his prey goes home and rests, unless a friend in sight fights on, and does not only stand there; in a dungeon everybody does, wherever he is.</summary>
    private static bool IsFoughtOn => ObjectsManager.SpriteList.Values.Any(FightsOn)
        || DungeonStatePart.Current != null && TeamState.Team?.TeamRoles?.Exists(IsUpInDungeon) == true;

    private static bool FightsOn(GSprite other) => other is { SpriteType: GSpriteTypes.Other, VLife: > 0 }
        && (DungeonStatePart.Current != null || other.FightState > 0 && TeamState.IsMate(other));

    private static bool IsUpInDungeon(TeamMemberData member) => member.RoleID != TeamState.Self && TeamState.IsHere(member) && !TeamState.HasFallen(member);

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Global.LanguageChanged += Write;
        GateBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnOriginalPoint();
        HereBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnLeaderPoint();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= Write;
    }
}
