using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The hero has fallen: where does he wake?</summary>
public sealed class RevivePart : DefaultPanel
{
    public UILabel Message = null!, Advice = null!, Price = null!;
    public GButton ReviveAtGateBtn = null!, ReviveHereBtn = null!;
    public SceneObject Content = null!;

    private GSprite? _killer;
    private double _nextUpdate;

    public override bool HandlesEnter => Content.ActiveSelf;

    public override void OnEnter(object?[] args)
    {
        _killer = ObjectsManager.FindSprite(Global.Data.nAttackRoleID);
        UpdateTexts();
        HideBehindQuestions();
    }

    /// <summary>Whoever was asked something, or looks at the options, does so to the end. The key that ends it is not meant for this.</summary>
    private void HideBehindQuestions()
    {
        if (Content.ActiveSelf != UIManager.Instance.HasOpenQuestion)
            return;
        Content.SetActive(!Content.ActiveSelf);
        IgnoreKeysFor(InputGrace.SurpriseTime);
    }

    /// <summary>Also in the language that the player chooses now.</summary>
    private void UpdateTexts()
    {
        // A game that was started since then does not know by whom.
        Message.text = Global.Data.strAttackName is { Length: > 0 } name ? string.Format(Global.GetLang("你被{0}打败了。"), Global.GetLang(name)) : Global.GetLang("你倒下了。");
        // Great foes cannot be beaten by standing still, and this is the moment to hear it.
        Advice.text = _killer is { IsEliteOrBoss: true } ? Global.GetLang("地上发亮的地方马上会挨打：躲开，它就喘不过气，你伤害加倍。") : "";
        if (Advice.text.Length > 0 && Global.Data.LifeDrainerID == Global.Data.nAttackRoleID) Advice.text += "\n" + Global.GetLang("每打中你一次，它还会恢复生命。");
        Message.Transform.LocalPosition = Message.Transform.LocalPosition with { Y = Advice.text.Length > 0 ? 68 : 40 };
        UpdatePrice();
    }

    protected override void OnUpdate()
    {
        HideBehindQuestions();
        if (UpdateThrottle.IsDue(ref _nextUpdate)) UpdatePrice();
    }

    private void UpdatePrice()
    {
        var data = Global.Data;
        var goods = Global.Data.AliveGoodsID;
        // Who comes back to where he lies sees him a moment later, or does not know how the fight has ended.
        _killer ??= ObjectsManager.FindSprite(data.nAttackRoleID);
        var isFree = goods < 1 || data.roleData!.Level <= data.AliveMaxLevel;
        Price.text = (isFree ? Global.GetLang("免费") : $"{Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(goods)?.Title ?? "")} × 1")
            + ((_killer == null ? DungeonStatePart.IsCleared : _killer.VLife <= 0) ? Global.GetLang("，对手已经倒下了") : _killer == null || IsFightContinued ? "" : Global.GetLang("，但对手也会恢复"));
        Price.color = isFree || GoodsInfo.FindInBag(goods) != null ? TextColour.Muted : TextColour.Bad;
    }

    /// <summary>Who loses his prey goes home and rests, unless a friend in sight fights on, and does not only stand there; in a dungeon everybody does, wherever he is.</summary>
    private static bool IsFightContinued => ObjectsManager.SpriteList.Values.Any(IsFighting)
        || DungeonStatePart.Current != null && TeamState.Team?.TeamRoles?.Exists(IsAliveInDungeon) == true;

    private static bool IsFighting(GSprite other) => other is { SpriteType: GSpriteTypes.Other, VLife: > 0 }
        && (DungeonStatePart.Current != null || other.FightState > 0 && TeamState.IsTeamMate(other));

    private static bool IsAliveInDungeon(TeamMemberData member) => member.RoleID != TeamState.OwnID && TeamState.IsOnSameMap(member) && !TeamState.IsDead(member);

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Global.LanguageChanged += UpdateTexts;
        ReviveAtGateBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnOriginalPoint();
        ReviveHereBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnLeaderPoint();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= UpdateTexts;
    }
}
