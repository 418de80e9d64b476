using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Skills;

/// <summary>What the hero can do and may learn. A click on a key of the bar below puts the chosen skill there.</summary>
public sealed class SkillPart : WorkWindow
{
    public Copies Rows = null!;
    public List<ActionSlot> Bar = [];
    public UILabel About = null!, Values = null!, Price = null!;
    public SceneObject Cost = null!;
    public GButton LearnBtn = null!;
    public GCheckBox Auto = null!;

    /// <summary>The automatic fight leaves it alone.</summary>
    private const int ByHand = 4;

    private int _chosen;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        _chosen = SkillBook.Types().FirstOrDefault(static type => SkillBook.Known(type) == null && SkillBook.Next(type) is { } next && Global.Data.roleData!.Level >= next.NeedRoleLevel, SkillBook.Types().FirstOrDefault());
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        LearnBtn.OnClick = _ =>
        {
            if (SkillBook.Next(_chosen) is { } lesson) SkillBook.Learn(lesson);
        };
        Auto.Text = Global.GetLang("自动使用");
        Auto.CheckChanged += (_, _) => UseByItself(Auto.Check);
        for (var i = 0; i < Bar.Count; i++)
        {
            var place = i;
            Bar[i].Button.OnClick = _ => SkillBar.Put(_chosen, place);
        }
        RegisterUIEvent(EventType.PlayerSkillInfoChanged, _ => Redraw());
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
        RegisterUIEvent(EventType.RefreshRoleAttributeUIData, _ => Redraw());
        RegisterUIEvent(EventType.RoleLevelUpTemp, _ => Redraw());
    }

    private void Redraw()
    {
        var (types, bar) = (SkillBook.Types(), SkillBar.Types);
        var rows = Rows.Show<SkillRow>(types.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var (type, place) = (types[i], bar.IndexOf(types[i]));
            rows[i].Show(type, place < 0 ? null : $"{place + 1}", type == _chosen);
            rows[i].Button.OnClick = _ =>
            {
                _chosen = type;
                Redraw();
            };
        }
        for (var i = 0; i < Bar.Count; i++)
        {
            Bar[i].Host.SetActive(i < bar.Count);
            if (i >= bar.Count || SkillBook.Now(bar[i]) is not { } row)
                continue;
            Bar[i].Show(ActionBar.IconOf(row.SkillID));
            Bar[i].Icon.color = SkillBook.Known(bar[i]) != null ? Color.White : Tone.Shade;
            Bar[i].KeyName.text = $"{i + 1}";
        }
        Describe();
    }

    private void Describe()
    {
        var (known, next, role) = (SkillBook.Known(_chosen), SkillBook.Next(_chosen), Global.Data.roleData!);
        if ((SkillBook.Now(_chosen) ?? next) is not { } now || ConfigMagicInfos.GetMaigcInfoVOByCode(now.SkillID) is not { } skill)
            return;
        About.text = string.Format(Global.GetLang(skill.Description), $"{ShareOf(skill) * 100:0}%");
        Values.text = string.Join("   ·   ", new[]
        {
            string.Format(Global.GetLang("魔法 {0}"), skill.BaseMagic),
            string.Format(Global.GetLang("冷却 {0} 秒"), skill.CDTime / 1000.0),
            skill.AttackDistance > 0 ? string.Format(Global.GetLang("距离 {0} 米"), skill.AttackDistance / 100.0) : "",
        }.Where(static text => text.Length > 0));
        // Some stay in the player's hand.
        Auto.Host.SetActive(known != null && skill is not { AutouUseType: ByHand, SkillType: not Cast.Healing });
        Auto.Check = known is { AutoUse: 1 };
        LearnBtn.Host.SetActive(next != null);
        Cost.SetActive(next is { NeedJinBi: > 0 });
        if (next == null)
            return;
        LearnBtn.Text = role.Level < next.NeedRoleLevel ? string.Format(Global.GetLang("{0}级起"), next.NeedRoleLevel) : Global.GetLang(known == null ? "学习" : "提升");
        LearnBtn.isEnabled = role.Level >= next.NeedRoleLevel;
        Price.text = $"{next.NeedJinBi:N0}";
        Price.color = role.Money1 >= next.NeedJinBi ? Tone.Plain : Tone.Bad;
    }

    /// <summary>How strong it is beside a plain blow.</summary>
    private static double ShareOf(MagicInfoVO skill) => ConvertExt.SafeConvertToDouble(MagicInfoVO.GetMagicScriptsValue(skill.MagicScripts.Split('|')[0]).Split(',')[0]);

    private void UseByItself(bool isWanted)
    {
        if (SkillBook.Known(_chosen) is not { } known)
            return;
        known.AutoUse = isWanted ? 1 : 0;
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_SAVE_AUTO_SKILL, $"{Global.Data.roleData!.RoleID}:{known.SkillType}:{known.AutoUse}", inWorld: true);
    }
}
