using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>Shown when the hero is dead. The player chooses whether he revives at the gate or where he lies.</summary>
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

    /// <summary>Hides the panel while the player answers a question or reads the options. Afterwards it ignores keys for a moment, because
    /// the key that closed the question is not meant for it.</summary>
    private void HideBehindQuestions()
    {
        if (Content.ActiveSelf != UIManager.Instance.HasOpenQuestion)
            return;
        Content.SetActive(!Content.ActiveSelf);
        IgnoreKeysFor(InputGrace.SurpriseTime);
    }

    /// <summary>Also called when the player changes the language.</summary>
    private void UpdateTexts()
    {
        // The attacker may be unknown, for example if the game was restarted after the hero's death.
        Message.text = Global.Data.strAttackName is { Length: > 0 } name
            ? string.Format(Global.GetLang("你被{0}打败了。"), Global.GetLang(name)) : Global.GetLang("你倒下了。");
        // Explain telegraphs now, because they decide fights against bosses and elites.
        Advice.text = _killer is { IsEliteOrBoss: true } ? Global.GetLang("地上发亮的地方马上会挨打：躲开，它就喘不过气，你伤害加倍。") : "";
        if (Advice.text.Length > 0 && Global.Data.LifeDrainerID == Global.Data.nAttackRoleID)
            Advice.text += "\n" + Global.GetLang("每打中你一次，它还会恢复生命。");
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
        var reviveItem = Global.Data.AliveGoodsID;
        // After a reconnect the killer appears on the map a moment later.
        _killer ??= ObjectsManager.FindSprite(data.nAttackRoleID);
        var isFree = reviveItem < 1 || data.roleData!.Level <= data.AliveMaxLevel;
        var price = isFree ? Global.GetLang("免费") : $"{Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(reviveItem)?.Title ?? "")} × 1";
        Price.text = price + DescribeKiller();
        Price.color = isFree || GoodsInfo.FindInBag(reviveItem) != null ? TextColour.Muted : TextColour.Bad;
    }

    /// <summary>Returns a text that says whether the enemy is dead or will recover; empty if neither is certain.</summary>
    private string DescribeKiller()
    {
        var isDefeated = _killer == null ? DungeonStatePart.IsCleared : _killer.VLife <= 0;
        if (isDefeated)
            return Global.GetLang("，对手已经倒下了");
        return _killer == null || IsFightContinued ? "" : Global.GetLang("，但对手也会恢复");
    }

    /// <summary>Whether the enemy stays in the fight without the hero. Otherwise it resets to full health. Outside dungeons a team mate in
    /// sight has to fight on; in a dungeon any living team mate there is enough.</summary>
    private static bool IsFightContinued => ObjectsManager.SpriteList.Values.Any(IsFighting)
        || DungeonStatePart.Current != null && TeamState.Team?.TeamRoles?.Exists(IsAliveInDungeon) == true;

    private static bool IsFighting(GSprite other) => other is { SpriteType: GSpriteTypes.Other, VLife: > 0 }
        && (DungeonStatePart.Current != null || other.FightState > 0 && TeamState.IsTeamMate(other));

    private static bool IsAliveInDungeon(TeamMemberData member) =>
        member.RoleID != TeamState.OwnID && TeamState.IsOnSameMap(member) && !TeamState.IsDead(member);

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
