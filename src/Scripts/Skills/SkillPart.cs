using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Skills;

/// <summary>What the hero can do and may learn. A click on a key of the bar below puts the chosen skill there.</summary>
public sealed class SkillPart : DockedWindow
{
    public Repeater Rows = null!;
    public List<ActionSlot> Bar = [];
    public UILabel About = null!, Values = null!, Price = null!;
    public SceneObject Cost = null!;
    public GButton LearnBtn = null!;
    public GCheckBox Auto = null!;

    /// <summary>The automatic fight leaves it alone.</summary>
    private const int ByHand = 4;

    private int _chosen;

    /// <summary>The second click of one hand pays for no second lesson.</summary>
    private readonly InputGrace _learnt = new(UIPointer.DoubleClickTime);

    /// <param name="args">The skill, when one is asked for. The trainer's page names her and a quest.</param>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        // What can be learnt now, else what is only too dear; of several a new one. When nothing is due, what he has longest.
        Choose(args is [int type] ? type : SkillBook.Types()
            .OrderByDescending(static type => (SkillBook.CanLearn(type), SkillBook.IsDue(type), SkillBook.IsDue(type) && SkillBook.Known(type) == null)).FirstOrDefault());
    }

    /// <summary>Shows a lesson and its price, wherever the player has asked for it.</summary>
    internal static void Offer(int type)
    {
        if (UIManager.Instance.TryGetUI<SkillPart>(out var open)) open.Choose(type);
        else UIManager.Instance.OpenUI(UIDefine.eSkillPart, type);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        LearnBtn.OnClick = _ =>
        {
            if (_learnt.IsActive && _learnt.Target is int last && last == _chosen || SkillBook.Next(_chosen) is not { } lesson)
                return;
            _learnt.Start(_chosen);
            SkillBook.Learn(lesson);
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

    private void Choose(int type)
    {
        _chosen = type;
        Redraw();
    }

    private void Redraw()
    {
        var types = SkillBook.Types();
        var bar = SkillBar.Types;
        var rows = Rows.Show<SkillRow>(types.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var type = types[i];
            var place = bar.IndexOf(types[i]);
            rows[i].Show(type, place < 0 ? null : $"{place + 1}", type == _chosen);
            rows[i].Button.OnClick = _ => Choose(type);
        }
        for (var i = 0; i < Bar.Count; i++)
        {
            Bar[i].Host.SetActive(i < bar.Count);
            if (i >= bar.Count || SkillBook.Now(bar[i]) is not { } row)
                continue;
            Bar[i].Show(ActionBar.IconOf(row.SkillID));
            Bar[i].Icon.color = SkillBook.Known(bar[i]) != null ? Color.White : TextColour.Shade;
            Bar[i].KeyName.text = $"{i + 1}";
        }
        Describe();
    }

    private void Describe()
    {
        var known = SkillBook.Known(_chosen);
        var next = SkillBook.Next(_chosen);
        var role = Global.Data.roleData!;
        if ((SkillBook.Now(_chosen) ?? next) is not { } now || ConfigMagicInfos.GetMaigcInfoVOByCode(now.SkillID) is not { } skill)
            return;
        (About.text, Values.text) = SkillBook.Describe(skill);
        // Some stay in the player's hand.
        Auto.Host.SetActive(known != null && skill is not { AutouUseType: ByHand, SkillType: not Cast.HealSkillType });
        Auto.Check = known is { AutoUse: 1 };
        LearnBtn.Host.SetActive(next != null);
        Cost.SetActive(next is { NeedJinBi: > 0 });
        if (next == null)
            return;
        LearnBtn.Text = role.Level < next.NeedRoleLevel ? string.Format(Global.GetLang("{0}级起"), next.NeedRoleLevel) : Global.GetLang(known == null ? "学习" : "提升");
        LearnBtn.isEnabled = SkillBook.CanLearn(_chosen);
        Price.text = $"{next.NeedJinBi:N0}";
        Price.color = role.Money1 >= next.NeedJinBi ? TextColour.Plain : TextColour.Bad;
    }

    private void UseByItself(bool isWanted)
    {
        if (SkillBook.Known(_chosen) is not { } known)
            return;
        known.AutoUse = isWanted ? 1 : 0;
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_SAVE_AUTO_SKILL, $"{Global.Data.roleData!.RoleID}:{known.SkillType}:{known.AutoUse}", inWorld: true);
    }
}
