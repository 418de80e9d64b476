using System.Numerics;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The action bar: buttons for potions, skills and fighting, each with its key.</summary>
public sealed class ActionBar : Behaviour
{
    public ActionSlot LifePotion = null!, MagicPotion = null!, BasicAttack = null!, NextTarget = null!, AutoFight = null!;
    public List<ActionSlot> Skills = [];

    private readonly SkillAiming _aiming = new();
    private List<MagicsLevelVO> _skillLevels = [];
    private double _nextUpdate;
    private bool _isAttackKeyHeld;

    /// <summary>What the skill slots depend on: the player's key settings, level and learned skills. They are rebuilt when it
    /// changes.</summary>
    private (string? Order, int Level, int Skills) _shownState;

    protected override void OnCreated() => Global.LanguageChanged += Invalidate;

    protected override void OnDestroyed() => Global.LanguageChanged -= Invalidate;

    /// <summary>Cancels an aimed skill when the bar is disabled. Otherwise it would be cast when the bar appears again.</summary>
    protected override void OnDisabled() => _aiming.Cancel();

    protected override void OnStarted()
    {
        var role = Global.Data.roleData!;
        BasicAttack.Show(role.Occupation switch { 0 => "sword_1", 1 => "staff_1", _ => "bow_1" });
        NextTarget.Show("sys_search");
        AutoFight.Show("sys_auto");
        Bind(LifePotion, Key.Q, "Q", () => PotionSupply.Drink(PotionSupply.LifePotions),
            () => PotionSupply.Describe(PotionSupply.LifePotions));
        Bind(MagicPotion, Key.E, "E", () => PotionSupply.Drink(PotionSupply.MagicPotions),
            () => PotionSupply.Describe(PotionSupply.MagicPotions));
        Bind(BasicAttack, Key.Space, Global.GetLang("空格"), () =>
        {
            // Players press Space to go on in a dialog. An attack without a target would turn the camera away from the NPC.
            if (NpcDialog.IsOpen && Global.Data.GameScene is { Targets: { IsInCombat: false, Selected: null } })
                return;
            Global.Data.GameScene?.AttackSelected();
            _isAttackKeyHeld = true;
        }, () => DescribeSkill(Global.GetBaseSkillID(role.Occupation)));
        Bind(NextTarget, Key.Tab, "Tab", SelectNextEnemy, static () => (Global.GetLang("下一个敌人"), Global.GetLang("选中附近的下一个敌人。")));
        Bind(AutoFight, Key.Z, "Z", ToggleAutoFight, static () => (Global.GetLang("自动战斗"), Global.GetLang("你的英雄自己战斗，再按一次停下。")));
        for (var i = 0; i < Skills.Count; i++)
        {
            var slotIndex = i;
            var button = Skills[i].Joystick!;
            var key = Key.Digit1 + i;
            SetTooltip(Skills[i], $"{i + 1}", () => DescribeSlot(slotIndex));
            Skills[i].Button.OnClick = _ =>
            {
                if (button.skillId < 1) CastOrLearn(slotIndex);
            };
            KeyBindings.Add(key, () =>
            {
                if (button.skillId > 0) _aiming.Begin(key, button.skillId);
                else CastOrLearn(slotIndex);
            });
            SkillAiming.Bind(button);
        }
    }

    /// <summary>Selects the next monster, or with Shift the next player who may be attacked.</summary>
    private static void SelectNextEnemy()
    {
        if (Input.IsHeld(Key.Shift)) Global.Data.GameScene?.SelectOtherRoleSprite(false);
        else Global.Data.GameScene?.SelectMonsterSprite(false);
    }

    /// <summary>Cancels the skill that is being aimed. Returns false if there is none.</summary>
    public bool CancelAim() => _aiming.Cancel() || Skills.Exists(static slot => slot.Joystick!.Cancel());

    protected override void OnUpdate()
    {
        if (Global.Data.roleData is not { } role)
            return;
        for (var i = 0; i < Skills.Count && i < _skillLevels.Count; i++)
        {
            ShowCooldown(Skills[i], _skillLevels[i].SkillID);
            Skills[i].Joystick!.isSkillCDing = CooldownManager.SkillCoolDown(_skillLevels[i].SkillID);
        }
        ShowCooldown(BasicAttack, Global.GetBaseSkillID(role.Occupation));
        _aiming.Update();
        // Holding Space only attacks if it was pressed for an attack, and while the hero can be controlled with keys.
        _isAttackKeyHeld &= Input.IsHeld(Key.Space) && KeyBindings.AreActive;
        if (Global.Data.GameScene is { } scene) scene.AttackController.IsKeyHeld = _isAttackKeyHeld;
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        ShowPotion(LifePotion, PotionSupply.LifePotions, "potion_life_1");
        ShowPotion(MagicPotion, PotionSupply.MagicPotions, "potion_magic_1");
        ShowSkills(role);
        SkillJoystickManager.instance.LoadSkillEffect();
    }

    private void Invalidate()
    {
        _shownState = default;
        BasicAttack.KeyName.text = Global.GetLang("空格");
    }

    private void ShowSkills(RoleData role)
    {
        var skills = new HashCode();
        foreach (var skill in role.SkillDataListNew ?? []) skills.Add(skill.SkillID);
        var state = (role.mMainQuickBarKeys, role.Level, skills.ToHashCode());
        if (state == _shownState)
            return;
        _shownState = state;
        _skillLevels = SkillBar.SkillTypes.ConvertAll(static type => ClassSkills.CurrentLevelOf(type)!);
        for (var i = 0; i < Skills.Count; i++)
        {
            var skillLevel = _skillLevels.ElementAtOrDefault(i);
            Skills[i].Host.SetActive(skillLevel != null);
            if (skillLevel == null)
                continue;
            var isLearned = Global.GetSkillDataByID(skillLevel.SkillID) != null;
            Skills[i].Joystick!.skillId = isLearned && SkillAiming.CanAim(skillLevel.SkillID) ? skillLevel.SkillID : 0;
            Skills[i].Show(IconOf(skillLevel.SkillID), locked: isLearned ? "" : LockTextOf(skillLevel, role.Level));
        }
        Super.GData.MainQuickKeyItems[role.Occupation] = _skillLevels
            .Select(static (skillLevel, slot) => (slot, new QuickKeyItem(skillLevel.SkillID, 0))).ToDictionary();
    }

    private static string LockTextOf(MagicsLevelVO skillLevel, int roleLevel) =>
        roleLevel >= skillLevel.NeedRoleLevel ? Global.GetLang("学习") : string.Format(Global.GetLang("{0}级"), skillLevel.NeedRoleLevel);

    /// <summary>Sprite name of a skill's icon.</summary>
    public static string IconOf(int skill) => "skill_" + (ConfigMagicInfos.GetMaigcInfoVOByCode(skill)?.MagicIcon switch
    {
        101 => "cleave",
        102 => "charge",
        103 => "whirl",
        104 => "warcry",
        201 => "fireball",
        202 => "frost",
        205 => "lightning",
        206 => "meteor",
        303 => "venom",
        309 => "heal",
        301 => "arrows",
        _ => "blessing",
    });

    private static void Bind(ActionSlot slot, Key key, string name, Action action, Func<(string Name, string Description)> describe)
    {
        SetTooltip(slot, name, describe);
        slot.Button.OnClick = _ => action();
        KeyBindings.Add(key, action);
    }

    private static void SetTooltip(ActionSlot slot, string key, Func<(string Name, string Description)> describe)
    {
        slot.KeyName.text = key;
        slot.Host.AddComponent<TooltipText>().GetText = () =>
            describe() is var (name, description) ? TooltipText.Format(name, slot.KeyName.text, description) : "";
    }

    private static (string Name, string Description) DescribeSkill(int id) =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(id) is { } skill && ClassSkills.Describe(skill) is var (description, values)
        ? (Global.GetLang(skill.Name), $"{description}\n[{TextColour.Muted}]{values}[-]") : ("", "");

    private (string Name, string Description) DescribeSlot(int slotIndex)
    {
        if (_skillLevels.ElementAtOrDefault(slotIndex) is not { } skillLevel)
            return ("", "");
        var (name, description) = DescribeSkill(skillLevel.SkillID);
        if (Global.GetSkillDataByID(skillLevel.SkillID) != null)
            return (name, description);
        if (Global.Data.roleData!.Level < skillLevel.NeedRoleLevel)
            description += $"\n[{TextColour.Bad}]{string.Format(Global.GetLang("{0}级起"), skillLevel.NeedRoleLevel)}[-]";
        else if (skillLevel.NeedJinBi > 0)
            description += "\n" + string.Format(Global.GetLang("学习要 {0} 金币。"), $"{skillLevel.NeedJinBi:N0}");
        return (name, description);
    }

    private static void ShowCooldown(ActionSlot slot, int skill)
    {
        var secondsLeft = CooldownManager.GetSkillCoolDownTimes(skill);
        var totalSeconds = (double)CooldownManager.GetSkillTotalCoolDownTimes(skill);
        if (secondsLeft < CooldownManager.PublicCd)
        {
            secondsLeft = CooldownManager.PublicCd;
            totalSeconds = CooldownManager.TotalPublicCd;
        }
        CooldownOverlay.Show(slot.CooldownShade, slot.CooldownText, secondsLeft, totalSeconds);
    }

    private void CastOrLearn(int slotIndex)
    {
        if (_skillLevels.ElementAtOrDefault(slotIndex) is not { } skillLevel)
            return;
        if (Global.GetSkillDataByID(skillLevel.SkillID) != null) SkillAiming.Cast(skillLevel.SkillID, Vector2.Zero);
        else if (Global.Data.roleData!.Level < skillLevel.NeedRoleLevel)
            Super.HintMainText(string.Format(Global.GetLang("{0}级起"), skillLevel.NeedRoleLevel));
        else if (skillLevel.NeedJinBi <= 0) ClassSkills.Learn(skillLevel);
        // Do not open the skill window during a fight, because it would cover the enemies.
        else if (Global.Data.GameScene is { Targets.IsInCombat: true }) Super.HintMainText(Global.GetLang("打完再学这个技能"));
        else SkillPart.ShowSkill(skillLevel.SkillType);
    }

    private static void ToggleAutoFight()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        // Auto-fight may also be pending: the server has not answered yet, or the hero is rooted.
        if (Global.IsAutoFighting() || scene.AutoFight.PendingTargetKind != null) scene.AutoFight.Stop();
        else scene.StartAutoFight(-1, true);
    }

    private static void ShowPotion(ActionSlot slot, int kind, string defaultIcon)
    {
        var potions = PotionSupply.FindPotions(kind);
        var potion = PotionSupply.ChooseBest(kind, potions);
        var count = potions.Sum(static potion => (long)potion.Item.GCount - WheelPart.UnrevealedPrizeCount(potion.Item));
        slot.Show(ConfigGoods.GetGoodsXmlNodeByID(potion?.GoodsID ?? 0)?.IconCode ?? defaultIcon, $"{count}");
        CooldownOverlay.ShowForGoods(slot.CooldownShade, slot.CooldownText, potion?.GoodsID ?? 0);
    }
}
