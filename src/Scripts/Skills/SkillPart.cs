using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Skills;

/// <summary>Skill window: learn and upgrade skills, and put them on the action bar with a click on one of its slots.</summary>
public sealed class SkillPart : DockedWindow
{
    public Repeater Rows = null!;
    public List<ActionSlot> BarSlots = [];
    public UILabel Description = null!, Values = null!, Price = null!;
    public SceneObject PriceRow = null!;
    public GButton LearnBtn = null!;
    public GCheckBox AutoUse = null!;

    /// <summary>Value of AutouUseType for skills that auto-fight does not use, except for healing.</summary>
    private const int ManualOnly = 4;

    private int _selectedType;

    /// <summary>The NPC of the dialog from which the window was opened; 0 if none.</summary>
    private int _trainer;

    /// <summary>Ignores the second click of a double click, which would pay for the next level.</summary>
    private readonly InputGrace _learnGrace = new(UIPointer.DoubleClickTime);

    /// <param name="args">The skill type to show. A trainer passes her NPC ID and a quest instead.</param>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        _trainer = args is [int npc, _] ? npc : 0;
        // Begin with a skill that can be learned now, else one that is only too expensive. New skills come before upgrades.
        Select(args is [int type] ? type : ClassSkills.Types()
            .OrderByDescending(ClassSkills.CanLearn).ThenByDescending(ClassSkills.HasLevelFor)
            .ThenByDescending(static type => ClassSkills.HasLevelFor(type) && ClassSkills.FindLearned(type) == null).FirstOrDefault());
    }

    /// <summary>Escape leads back to the dialog with the trainer.</summary>
    protected override void GoBack()
    {
        if (_trainer == 0 || !NpcDialog.TryGoBackTo(_trainer)) base.GoBack();
    }

    /// <summary>Opens the window with a skill, or selects it if the window is open.</summary>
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
            if (_learnGrace.IsActive && _learnGrace.Target is int lastType && lastType == _selectedType
                || ClassSkills.NextLevelOf(_selectedType) is not { } nextLevel)
                return;
            _learnGrace.Start(_selectedType);
            ClassSkills.Learn(nextLevel);
        };
        AutoUse.Text = Global.GetLang("自动战斗时使用");
        AutoUse.CheckChanged += (_, _) => SetAutoUse(AutoUse.Check);
        for (var i = 0; i < BarSlots.Count; i++)
        {
            var slot = i;
            BarSlots[i].Button.OnClick = _ => SkillBar.Assign(_selectedType, slot);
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
            var slot = bar.IndexOf(types[i]);
            rows[i].Show(type, slot < 0 ? null : $"{slot + 1}", type == _selectedType);
            rows[i].Button.OnClick = _ => Select(type);
        }
        for (var i = 0; i < BarSlots.Count; i++)
        {
            BarSlots[i].Host.SetActive(i < bar.Count);
            if (i >= bar.Count || ClassSkills.CurrentLevelOf(bar[i]) is not { } row)
                continue;
            BarSlots[i].Show(ActionBar.IconOf(row.SkillID));
            BarSlots[i].Icon.color = ClassSkills.FindLearned(bar[i]) != null ? Color.White : TextColour.Disabled;
            BarSlots[i].KeyName.text = $"{i + 1}";
        }
        UpdateDetails();
    }

    private void UpdateDetails()
    {
        var learned = ClassSkills.FindLearned(_selectedType);
        var next = ClassSkills.NextLevelOf(_selectedType);
        var role = Global.Data.roleData!;
        if ((ClassSkills.CurrentLevelOf(_selectedType) ?? next) is not { } current
            || ConfigMagicInfos.GetMaigcInfoVOByCode(current.SkillID) is not { } skill)
            return;
        (Description.text, Values.text) = ClassSkills.Describe(skill);
        // The player cannot enable auto-use for manual skills, except for healing.
        AutoUse.Host.SetActive(learned != null && skill is not { AutouUseType: ManualOnly, SkillType: not Cast.HealSkillType });
        AutoUse.Check = learned is { AutoUse: 1 };
        LearnBtn.Host.SetActive(next != null);
        PriceRow.SetActive(next is { NeedJinBi: > 0 });
        if (next == null)
            return;
        if (role.Level < next.NeedRoleLevel) LearnBtn.Text = string.Format(Global.GetLang("{0}级起"), next.NeedRoleLevel);
        else LearnBtn.Text = Global.GetLang(learned == null ? "学习" : "提升");
        LearnBtn.isEnabled = ClassSkills.CanLearn(_selectedType);
        Price.text = $"{next.NeedJinBi:N0}";
        Price.color = role.Money1 >= next.NeedJinBi ? TextColour.Plain : TextColour.Bad;
    }

    private void SetAutoUse(bool isEnabled)
    {
        if (ClassSkills.FindLearned(_selectedType) is not { } learned)
            return;
        learned.AutoUse = isEnabled ? 1 : 0;
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_SAVE_AUTO_SKILL,
            $"{Global.Data.roleData!.RoleID}:{learned.SkillType}:{learned.AutoUse}", inWorld: true);
    }
}
