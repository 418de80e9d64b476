/*
 * Checks the skill window, the action bar and the aims in a running game client, with one hero per
 * test. A test logs in, then either writes the level, coins and skills straight into
 * Global.Data.roleData or asks the server for them with game master commands. The second way needs
 * an Until, because the new values arrive later as messages. After that the window is opened
 * through UIManager and the result is read from its widgets, so the path from role data to visible
 * text is covered.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The skill window, the action bar and skill aims.</summary>
public sealed class SkillWindowTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>
    /// Putting 103 into slot 0 sends 101 to slot 2, where 103 came from. Parse keeps the first
    /// valid mention of each skill and then appends the absent ones in default order:
    /// "102,x,102,999,,101" leaves 102 and 101, and 103 and 104 follow.
    /// </summary>
    [Fact]
    public void Skill_moved_to_another_slot_swaps_with_the_one_there()
    {
        LogIn("anna");
        SkillBar.Assign(103, 0);
        Assert.Equal([103, 102, 101, 104], SkillBar.SkillTypes);
        // No text from a server can hide a skill.
        foreach (var (text, expected) in new (string?, int[])[]
        {
            (null, [101, 102, 103, 104]),
            ("104", [104, 101, 102, 103]),
            ("102,x,102,999,,101", [102, 101, 103, 104]),
        })
            Assert.Equal(expected, SkillBar.Parse(text, [101, 102, 103, 104]));
    }

    /// <summary>Regression: on a slope the aim was below the grass, and kept its height while the hero walked.</summary>
    [Fact]
    public void Skill_aim_follows_the_height_of_the_ground()
    {
        LogIn("bert");
        SendGmCommand("moveto 2 3950 3850");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null } && PlayZone.MapTransition.IsOver);
        foreach (var (skill, name) in new[] { (102, "aim_way(Clone)"), (201, "aim_point(Clone)") })
        {
            var aims = SkillJoystickManager.instance;
            Super.GData.MainQuickKeyItems[0] = new() { [0] = new QuickKeyItem(skill, 0) };
            // LoadSkillEffect is called again on each try until the aim object of this skill hangs
            // below the touch object. The later steps look it up by the same name.
            Until(() =>
            {
                aims.LoadSkillEffect();
                return aims.MainSkillTouchObj.Transform.Find(name) != null;
            });
            aims.ShowSkillEffect(true, skill);
            aims.SetSkillPointVector(skill, Vector2.UnitY);
            foreach (var x in new[] { 37.5f, 39.5f, 41.5f })
            {
                aims.SetParentPositonFollowingLeader(EngineUtils.GetGroundPosition2(x, 38.5f, 0));
                // The ground is measured under each particle system and not under the hero, so the
                // far end of an aim on a slope is compared with its own piece of ground.
                foreach (var particles in aims.MainSkillTouchObj.Transform.Find(name)!.Host.GetComponentsInChildren<ParticleRenderer>())
                    Assert.InRange(particles.Transform.Position.Y - EngineUtils.GetGroundPosition2(particles.Transform.Position.X,
                        particles.Transform.Position.Z, 0).Y, 0.05f, 0.8f);
            }
            aims.HideAllSkillEffect();
        }
    }

    /// <summary>Two levels of the war cry require level 15. They are learned one after the other.</summary>
    [Fact]
    public void New_level_names_the_skills_to_upgrade()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        (role.Level, role.SkillDataListNew) = (15, [new SkillData { SkillID = 1042, SkillType = 104 }]);
        UIManager.Instance.OpenUI(UIDefine.ShowLvUpEffectPart);
        // The whole text is compared, so naming the same skill twice would fail.
        Assert.Equal(string.Format(Global.GetLang("现在可以提升{0}。"), Global.GetLang("战吼")), Wait<LevelUpPart>().Unlocks.text);
    }

    /// <summary>Charge can be learned at level 5 for 100 coins, the next level of Cleave at level 6 for 60. The trainer's window selects
    /// the same skill.</summary>
    [Theory]
    [InlineData(4, 999, "顺劈斩")]
    [InlineData(5, 0, "冲锋")]
    [InlineData(6, 70, "顺劈斩")]
    [InlineData(6, 999, "冲锋")]
    public void Skill_window_prefers_a_skill_that_can_be_learned_now(int level, int coins, string skill)
    {
        const int Selena = 207;
        LogIn("anna");
        var role = Global.Data.roleData!;
        (role.Level, role.Money1, role.SkillDataListNew) = (level, coins, [new SkillData { SkillID = 101, SkillType = 101 }]);
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        // With 70 coins at level 6 only Cleave for 60 can be paid. With 999 both can, and Charge
        // is expected. At level 4 neither can be learned and Cleave is selected; at level 5 Charge
        // is selected even without coins.
        Assert.Equal(Global.GetLang(skill), FindSelected());
        // The first window has to be gone, or the second search could find it instead of the one
        // opened by the trainer.
        UIManager.Close(UIDefine.eSkillPart);
        UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, Selena);
        Wait<NPCDialogPart>().OnConfirm();
        Assert.Equal(Global.GetLang(skill), FindSelected());

        static string? FindSelected() => Wait<SkillPart>().Host.GetComponentsInChildren<SkillRow>()
            .FirstOrDefault(static row => row.Button.Pressed)?.SkillName.text;
    }

    /// <summary>Regression: two notices overlapped, and neither could be read.</summary>
    [Fact]
    public void Skill_window_shows_one_notice_at_a_time()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        SendGmCommand($"setlev {role.RoleName} 12");
        SendGmCommand($"addmoney {role.RoleName} 5000");
        Until(() => role is { Level: 12, Money1: >= 5000 });
        var screen = UIRoot.list[0].Host;
        Step(1200); // Messages about the new level come first.
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        var panel = Wait<SkillPart>();
        Step(30);
        panel.LearnBtn.Press();
        Until(() => CountLines() == 1);
        // A double click pays for one level.
        var coins = role.Money1;
        // This press follows the first success at once. It must cost nothing, while the press 30
        // steps later counts again and replaces the text line with an icon.
        panel.LearnBtn.Press();
        Step(30);
        Assert.Equal(coins, role.Money1);
        panel.LearnBtn.Press();
        Until(() => CountIcons() == 1);
        Assert.Equal(0, CountLines());
        Assert.True(Toasts.IsAboveWindow);
        Super.HintMainText("no coins");
        Until(() => CountLines() == 1);
        Assert.Equal(0, CountIcons());

        int CountLines() => screen.GetComponentInChildren<Toasts>()!.Host.GetComponentsInChildren<UILabel>().Count(static label => label
            .Exists());

        int CountIcons() => screen.GetComponentsInChildren<SkillUpHintIcon>().Count(static icon => icon.Exists());
    }

    /// <summary>Only a second click on the same skill counts as a double click.</summary>
    [Fact]
    public void Two_skills_can_be_learned_in_quick_succession()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        SendGmCommand($"setlev {role.RoleName} 8");
        SendGmCommand($"addmoney {role.RoleName} 5000");
        Until(() => role is { Level: 8, Money1: >= 5000 });
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        var panel = Wait<SkillPart>();
        // There is no step between the two rows, so both skills are requested within one frame.
        foreach (var row in panel.Host.GetComponentsInChildren<SkillRow>().Take(2))
        {
            row.Button.Press();
            panel.LearnBtn.Press();
        }
        Until(static () => ClassSkills.Types().Take(2).All(static type => ClassSkills.FindLearned(type) != null));
    }

    /// <summary>Regression: for skills around the hero the text gave half a metre less than the circle of the aim.</summary>
    [Fact]
    public void Skill_description_gives_its_range()
    {
        LogIn("anna");
        // The number is compared as text, so "8" must not become "8.0". Without a match the group
        // is empty and the comparison fails.
        Assert.Equal(["3.5", "4.5", "8", "9"], new[] { 103, 202, 104, 206 }.Select(static skill =>
            Regex.Match(ClassSkills.Describe(ConfigMagicInfos.GetMaigcInfoVOByCode(skill)!).Values, "Reach ([0-9.]+) m").Groups[1].Value));
    }

    /// <summary>The hero may get experience while the window is open.</summary>
    [Fact]
    public void Open_skill_window_follows_a_new_level()
    {
        LogIn("anna");
        Global.Data.roleData!.Level = 1;
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        var panel = Wait<SkillPart>();
        Assert.False(panel.LearnBtn.isEnabled);
        // No step follows, so the open window has to enable the button during this call.
        Global.Data.GameScene!.ServerExpChange(Global.Data.RoleID, 0, 2, 0, 0, 0, null);
        Assert.True(panel.LearnBtn.isEnabled);
    }

    [Fact]
    public void Highest_level_fills_the_experience_bar()
    {
        LogIn("anna");
        Press(Key.C);
        (Global.Data.roleData!.Level, Global.Data.roleData.Experience) = (1000, 5);
        // The panels need a frame to read the changed role data. At this level the text is the
        // bare experience, without a required amount, and the bar is full.
        Step(2);
        Assert.Equal("5", ((HeroPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!).ExperienceText.text);
        Assert.Equal(1,
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ExperienceBar>()!.Bar.Percent);
    }
}
