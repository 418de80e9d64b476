using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Skills;

/// <summary>What the hero can do and may learn. A click on a key of the bar below puts the chosen skill there.</summary>
public sealed class SkillPart : DockedWindow
{
    public Repeater Rows = null!;
    public List<ActionSlot> BarSlots = [];
    public UILabel Description = null!, Values = null!, Price = null!;
    public SceneObject PriceRow = null!;
    public GButton LearnBtn = null!;
    public GCheckBox AutoUse = null!;

    /// <summary>The automatic fight leaves it alone.</summary>
    private const int ManualOnly = 4;

    private int _selectedType;

    /// <summary>The second click of one hand pays for no second lesson.</summary>
    private readonly InputGrace _learnGrace = new(UIPointer.DoubleClickTime);

    /// <param name="args">The skill, when one is asked for. The trainer's page names her and a quest.</param>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        // What can be learnt now, else what is only too dear; of several a new one. When nothing is due, what he has longest.
        Select(args is [int type] ? type : ClassSkills.Types()
            .OrderByDescending(static type => (ClassSkills.CanLearn(type), ClassSkills.HasLevelFor(type), ClassSkills.HasLevelFor(type) && ClassSkills.FindKnown(type) == null)).FirstOrDefault());
    }

    /// <summary>Shows a lesson and its price, wherever the player has asked for it.</summary>
    internal static void ShowSkill(int type)
    {
        if (UIManager.Instance.TryGetUI<SkillPart>(out var open)) open.Select(type);
        else UIManager.Instance.OpenUI(UIDefine.eSkillPart, type);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        LearnBtn.OnClick = _ =>
        {
            if (_learnGrace.IsActive && _learnGrace.Target is int last && last == _selectedType || ClassSkills.NextLevelOf(_selectedType) is not { } lesson)
                return;
            _learnGrace.Start(_selectedType);
            ClassSkills.Learn(lesson);
        };
        AutoUse.Text = Global.GetLang("自动使用");
        AutoUse.CheckChanged += (_, _) => SetAutoUse(AutoUse.Check);
        for (var i = 0; i < BarSlots.Count; i++)
        {
            var place = i;
            BarSlots[i].Button.OnClick = _ => SkillBar.Assign(_selectedType, place);
        }
        RegisterUIEvent(EventType.PlayerSkillInfoChanged, _ => Redraw());
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
        RegisterUIEvent(EventType.RefreshRoleAttributeUIData, _ => Redraw());
        RegisterUIEvent(EventType.RoleLevelUpTemp, _ => Redraw());
    }

    private void Select(int type)
    {
        _selectedType = type;
        Redraw();
    }

    private void Redraw()
    {
        var types = ClassSkills.Types();
        var bar = SkillBar.SkillTypes;
        var rows = Rows.Show<SkillRow>(types.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var type = types[i];
            var place = bar.IndexOf(types[i]);
            rows[i].Show(type, place < 0 ? null : $"{place + 1}", type == _selectedType);
            rows[i].Button.OnClick = _ => Select(type);
        }
        for (var i = 0; i < BarSlots.Count; i++)
        {
            BarSlots[i].Host.SetActive(i < bar.Count);
            if (i >= bar.Count || ClassSkills.CurrentLevelOf(bar[i]) is not { } row)
                continue;
            BarSlots[i].Show(ActionBar.IconOf(row.SkillID));
            BarSlots[i].Icon.color = ClassSkills.FindKnown(bar[i]) != null ? Color.White : TextColour.Disabled;
            BarSlots[i].KeyName.text = $"{i + 1}";
        }
        UpdateDetails();
    }

    private void UpdateDetails()
    {
        var known = ClassSkills.FindKnown(_selectedType);
        var next = ClassSkills.NextLevelOf(_selectedType);
        var role = Global.Data.roleData!;
        if ((ClassSkills.CurrentLevelOf(_selectedType) ?? next) is not { } now || ConfigMagicInfos.GetMaigcInfoVOByCode(now.SkillID) is not { } skill)
            return;
        (Description.text, Values.text) = ClassSkills.Describe(skill);
        // Some stay in the player's hand.
        AutoUse.Host.SetActive(known != null && skill is not { AutouUseType: ManualOnly, SkillType: not Cast.HealSkillType });
        AutoUse.Check = known is { AutoUse: 1 };
        LearnBtn.Host.SetActive(next != null);
        PriceRow.SetActive(next is { NeedJinBi: > 0 });
        if (next == null)
            return;
        LearnBtn.Text = role.Level < next.NeedRoleLevel ? string.Format(Global.GetLang("{0}级起"), next.NeedRoleLevel) : Global.GetLang(known == null ? "学习" : "提升");
        LearnBtn.isEnabled = ClassSkills.CanLearn(_selectedType);
        Price.text = $"{next.NeedJinBi:N0}";
        Price.color = role.Money1 >= next.NeedJinBi ? TextColour.Plain : TextColour.Bad;
    }

    private void SetAutoUse(bool isWanted)
    {
        if (ClassSkills.FindKnown(_selectedType) is not { } known)
            return;
        known.AutoUse = isWanted ? 1 : 0;
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_SAVE_AUTO_SKILL, $"{Global.Data.roleData!.RoleID}:{known.SkillType}:{known.AutoUse}", inWorld: true);
    }
}
