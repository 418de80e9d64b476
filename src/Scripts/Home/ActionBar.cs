using System.Numerics;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>Potions, skills and the plain blow, each with its key.</summary>
public sealed class ActionBar : Behaviour
{
    public ActionSlot LifePotion = null!, MagicPotion = null!, BasicAttack = null!, NextTarget = null!, AutoFight = null!;
    public List<ActionSlot> Skills = [];

    private readonly SkillAiming _aiming = new();
    private List<MagicsLevelVO> _skillLevels = [];
    private double _nextUpdate;
    private bool _isAttackKeyHeld;

    /// <summary>What stands on the skills' places follows from these.</summary>
    private (string? Order, int Level, int Skills) _shownState;

    protected override void OnCreated() => Global.LanguageChanged += Invalidate;

    protected override void OnDestroyed() => Global.LanguageChanged -= Invalidate;

    /// <summary>The hero falls, or a film begins: what was aimed before is not cast after it.</summary>
    protected override void OnDisabled() => _aiming.Cancel();

    protected override void OnStarted()
    {
        var role = Global.Data.roleData!;
        BasicAttack.Show(role.Occupation switch { 0 => "sword_1", 1 => "staff_1", _ => "bow_1" });
        NextTarget.Show("sys_search");
        AutoFight.Show("sys_auto");
        Bind(LifePotion, Key.Q, "Q", () => PotionSupply.Drink(PotionSupply.LifePotions), () => PotionSupply.Describe(PotionSupply.LifePotions));
        Bind(MagicPotion, Key.E, "E", () => PotionSupply.Drink(PotionSupply.MagicPotions), () => PotionSupply.Describe(PotionSupply.MagicPotions));
        Bind(BasicAttack, Key.Space, Global.GetLang("空格"), () =>
        {
            // In a talk many press it to read on: a blow into the air would turn the picture away from the villager's face.
            if (NpcDialog.IsOpen && Global.Data.GameScene is { Targets: { IsInCombat: false, Selected: null } })
                return;
            Global.Data.GameScene?.AttackSelected();
            _isAttackKeyHeld = true;
        }, () => DescribeSkill(Global.GetBaseSkillID(role.Occupation)));
        Bind(NextTarget, Key.Tab, "Tab", SelectNextEnemy, static () => (Global.GetLang("下一个敌人"), Global.GetLang("选中附近的下一个敌人。")));
        Bind(AutoFight, Key.Z, "Z", ToggleAutoFight, static () => (Global.GetLang("自动战斗"), Global.GetLang("你的英雄自己战斗，再按一次停下。")));
        for (var i = 0; i < Skills.Count; i++)
        {
            var place = i;
            var button = Skills[i].Joystick!;
            var key = Key.Digit1 + i;
            SetTooltip(Skills[i], $"{i + 1}", () => DescribeSlot(place));
            Skills[i].Button.OnClick = _ =>
            {
                if (button.skillId < 1) CastOrLearn(place);
            };
            KeyBindings.Add(key, () =>
            {
                if (button.skillId > 0) _aiming.Begin(key, button.skillId);
                else CastOrLearn(place);
            });
            SkillAiming.Bind(button);
        }
    }

    /// <summary>The next monster; with the shift key the next player who may be attacked.</summary>
    private static void SelectNextEnemy()
    {
        if (Input.IsHeld(Key.Shift)) Global.Data.GameScene?.SelectOtherRoleSprite(false);
        else Global.Data.GameScene?.SelectMonsterSprite(false);
    }

    /// <summary>The skill that is aimed now is not cast. False when there is none.</summary>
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
        // A key that began with something else, or is pressed while the player writes, strikes nobody.
        _isAttackKeyHeld &= Input.IsHeld(Key.Space) && KeyBindings.AreActive;
        if (Global.Data.GameScene is { } scene) scene.AttackController.IsKeyHeld = _isAttackKeyHeld;
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        ShowPotion(LifePotion, PotionSupply.LifePotions, "potion_life_1");
        ShowPotion(MagicPotion, PotionSupply.MagicPotions, "potion_magic_1");
        ShowSkills(role);
        SkillJoystickManager.instance.LoadSkillEffect();
    }

    private void Invalidate() => (_shownState, BasicAttack.KeyName.text) = (default, Global.GetLang("空格"));

    private void ShowSkills(RoleData role)
    {
        var skills = new HashCode();
        foreach (var skill in role.SkillDataListNew ?? []) skills.Add(skill.SkillID);
        var now = (role.mMainQuickBarKeys, role.Level, skills.ToHashCode());
        if (now == _shownState)
            return;
        _shownState = now;
        _skillLevels = SkillBar.SkillTypes.ConvertAll(static type => ClassSkills.CurrentLevelOf(type)!);
        for (var i = 0; i < Skills.Count; i++)
        {
            var lesson = _skillLevels.ElementAtOrDefault(i);
            Skills[i].Host.SetActive(lesson != null);
            if (lesson == null)
                continue;
            var isKnown = Global.GetSkillDataByID(lesson.SkillID) != null;
            Skills[i].Joystick!.skillId = isKnown && SkillAiming.CanAim(lesson.SkillID) ? lesson.SkillID : 0;
            Skills[i].Show(IconOf(lesson.SkillID), locked: isKnown ? ""
                : role.Level >= lesson.NeedRoleLevel ? Global.GetLang("学习") : string.Format(Global.GetLang("{0}级"), lesson.NeedRoleLevel));
        }
        Super.GData.MainQuickKeyItems[role.Occupation] = _skillLevels.Select(static (lesson, place) => (place, new QuickKeyItem(lesson.SkillID, 0))).ToDictionary();
    }

    /// <summary>Skills have pictures of their own, by the number in their row.</summary>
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

    private static void Bind(ActionSlot slot, Key key, string name, Action action, Func<(string Name, string Words)> about)
    {
        SetTooltip(slot, name, about);
        slot.Button.OnClick = _ => action();
        KeyBindings.Add(key, action);
    }

    private static void SetTooltip(ActionSlot slot, string key, Func<(string Name, string Words)> about)
    {
        slot.KeyName.text = key;
        slot.Host.AddComponent<TooltipText>().GetText = () => about() is var (name, words) ? TooltipText.Format(name, slot.KeyName.text, words) : "";
    }

    private static (string Name, string Words) DescribeSkill(int id) => ConfigMagicInfos.GetMaigcInfoVOByCode(id) is { } skill && ClassSkills.Describe(skill) is var (words, values)
        ? (Global.GetLang(skill.Name), $"{words}\n[{TextColour.Muted}]{values}[-]") : ("", "");

    private (string Name, string Words) DescribeSlot(int place)
    {
        if (_skillLevels.ElementAtOrDefault(place) is not { } lesson)
            return ("", "");
        var (name, words) = DescribeSkill(lesson.SkillID);
        return (name, Global.GetSkillDataByID(lesson.SkillID) != null ? words
            : Global.Data.roleData!.Level < lesson.NeedRoleLevel ? $"{words}\n[{TextColour.Bad}]{string.Format(Global.GetLang("{0}级起"), lesson.NeedRoleLevel)}[-]"
            : lesson.NeedJinBi > 0 ? $"{words}\n{string.Format(Global.GetLang("学习要 {0} 金币。"), $"{lesson.NeedJinBi:N0}")}" : words);
    }

    private static void ShowCooldown(ActionSlot slot, int skill)
    {
        var left = CooldownManager.GetSkillCoolDownTimes(skill);
        var whole = (double)CooldownManager.GetSkillTotalCoolDownTimes(skill);
        if (left < CooldownManager.PublicCd) (left, whole) = (CooldownManager.PublicCd, CooldownManager.TotalPublicCd);
        CooldownOverlay.Show(slot.CooldownShade, slot.CooldownText, left, whole);
    }

    private void CastOrLearn(int place)
    {
        if (_skillLevels.ElementAtOrDefault(place) is not { } lesson)
            return;
        if (Global.GetSkillDataByID(lesson.SkillID) != null) SkillAiming.Cast(lesson.SkillID, Vector2.Zero);
        else if (Global.Data.roleData!.Level < lesson.NeedRoleLevel) Super.HintMainText(string.Format(Global.GetLang("{0}级起"), lesson.NeedRoleLevel));
        else if (lesson.NeedJinBi <= 0) ClassSkills.Learn(lesson);
        // A window would stand before the fight.
        else if (Global.Data.GameScene is { Targets.IsInCombat: true }) Super.HintMainText(Global.GetLang("打完再学这个技能"));
        else SkillPart.ShowSkill(lesson.SkillType);
    }

    private static void ToggleAutoFight()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        // The server may not have answered yet, or a web holds him.
        if (Global.IsAutoFighting() || scene.AutoFight.PendingTargetKind != null) scene.AutoFight.Stop();
        else scene.StartAutoFight(-1, true);
    }

    private static void ShowPotion(ActionSlot slot, int kind, string otherwise)
    {
        var potions = PotionSupply.FindPotions(kind);
        var potion = PotionSupply.ChooseBest(kind, potions);
        var count = potions.Sum(static potion => (long)potion.Item.GCount - WheelPart.HiddenCountOf(potion.Item));
        slot.Show(ConfigGoods.GetGoodsXmlNodeByID(potion?.GoodsID ?? 0)?.IconCode ?? otherwise, $"{count}");
        CooldownOverlay.ShowForGoods(slot.CooldownShade, slot.CooldownText, potion?.GoodsID ?? 0);
    }
}
