using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Skills;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>What the player sees of his target and of attackers.</summary>
public sealed class TargetFrameTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>In other colours the numbers would look like the player's own critical hits.</summary>
    [Fact]
    public void Damage_to_the_hero_has_one_colour()
    {
        const long normalHit = 1, criticalHit = 1 << 5, controlHit = 1 << 6;
        LogIn("anna");
        foreach (var attack in new[] { normalHit, criticalHit, controlHit }) Global.Data.GameScene!.OnLeaderInjured(attack, 7, 50, 0);
        Assert.Single(DamageInfoManager.Instance!.Host.GetComponentsInChildren<DmgInfo>()
            .Select(static number => number.lab_Value!.gradientBottom).Distinct());
    }

    [Fact]
    public void Next_target_key_selects_the_nearest_visible_enemy()
    {
        const int slime = 101;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        SendGmCommand($"summon {slime} 4");
        Until(static () => Slimes().Count == 4);
        var (far, near, covered, below) = Slimes() is [var a, var b, var c, var d] ? (a, b, c, d) : default;
        PlaceAt(far, 640, 560);
        PlaceAt(near, 640, 440);
        PlaceAt(covered, 885, 28); // behind the last button of the action bar
        PlaceAt(below, 640, -40);
        Assert.All([covered, below], monster => Assert.True(Global.GetTwoPointDistance(monster.Coordinate,
            scene.Leader!.Coordinate) < scene.selectRadius));
        Assert.Equal([near, far, near], Enumerable.Range(0, 3).Select(_ =>
        {
            scene.SelectMonsterSprite(false);
            return scene.SelectedSprite;
        }));
        // A target that leaves the screen is deselected.
        PlaceAt(near, 640, 1100);
        Until(() => scene.SelectedSprite == null);
        Assert.Equal(near, ObjectsManager.FindSprite(near.RoleID));
        // A close monster outside the screen comes last, because the next attack would hit it.
        foreach (var gone in new[] { far, covered }) PlaceAt(gone, 640, 1100);
        PlaceAt(below, 640, -40);
        scene.SelectMonsterSprite(false);
        Assert.Equal(below, scene.SelectedSprite);
        // A monster farther away is not selected, because it would be deselected at once. An attack does not find it either.
        PlaceAt(below, 640, -400);
        Until(() => scene.SelectedSprite == null);
        scene.SelectMonsterSprite(false);
        Assert.Equal((null, null), (scene.SelectedSprite,
            Cast.Create(scene, ConfigMagicInfos.GetMaigcInfoVOByCode(Global.GetBaseSkillID(ViceOccUtils.GetRoleOcc()))!,
                CastTrigger.KeyPress).Target));

        static List<GSprite> Slimes() =>
            [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite.ExtensionID == slime && sprite.CurrTrans != null)];

        void PlaceAt(GSprite monster, int x, int y)
        {
            var ray = Global.MainCamera!.ScreenRay(new(x, y));
            var place = ray.Origin + ray.Direction * ((scene.Leader!.CurrTrans!.Position.Y + 0.5f - ray.Origin.Y) / ray.Direction.Y);
            monster.Coordinate = new Point((int)(place.X * 100), (int)(place.Z * 100));
        }
    }

    /// <summary>The explanation appears at once and again after the hero's death, but only for attacks that heal their caster.</summary>
    [Fact]
    public void Life_draining_attack_is_explained_to_the_player()
    {
        const int Tusker = 111, Claw = 904, Rush = 902;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        SendGmCommand($"summon {Tusker} 1");
        GSprite? boss = null;
        Until(() => (boss = ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite.ExtensionID == Tusker)) != null);
        Assert.Equal([false, true], new[] { Claw, Rush }.Select(attack =>
        {
            Super.goodsHintDict.Clear();
            scene.ServerHited(boss!.RoleID, scene.Leader!.RoleID, 0, 0, attack);
            Assert.Equal(attack == Rush, Super.goodsHintDict.Keys.Any(static hint => hint.Contains("heals it", StringComparison.Ordinal)));
            Global.Data.nAttackRoleID = boss.RoleID;
            UIManager.Instance.OpenUI(UIDefine.Die);
            var heals = Wait<RevivePart>().Advice.text.Contains("heals it", StringComparison.Ordinal);
            UIManager.Close(UIDefine.Die);
            return heals;
        }));
    }

    /// <summary>The corpse of a boss is a sprite like a player, but has neither class nor health.</summary>
    [Theory]
    [InlineData(GSpriteTypes.Other, true)]
    [InlineData(GSpriteTypes.FakeRole, false)]
    public void Target_frame_hides_health_of_a_corpse(GSpriteTypes type, bool hasHealth)
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        scene.SelectedSprite = ObjectsManager.SpriteList[99] =
            new GSprite
            {
                RoleID = 99,
                SpriteType = type,
                FakeRoleType = FakeRoleTypes.DeadBody,
                VSName = "Golem",
                VLife = 1,
                VLifeMax = 1
            };
        var targetFrame = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!;
        Until(() => targetFrame.Panel.ActiveSelf && targetFrame.TargetName.text == "Golem");
        Assert.Equal((hasHealth, hasHealth), (targetFrame.Description.text.Length > 0, targetFrame.Life.Host.ActiveSelf));
    }

    [Fact]
    public void Auto_fight_shows_the_enemy_while_a_team_mate_is_selected()
    {
        const int Slime = 101, Mate = 99;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        SendGmCommand($"summon {Slime} 1");
        Until(static () => ObjectsManager.FindSpriteByExtensionID(Slime) != null);
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = Mate }] };
        scene.SelectedSprite = ObjectsManager.SpriteList[Mate] = new GSprite
        {
            RoleID = Mate,
            SpriteType = GSpriteTypes.Other,
            TeamIcon = FlagsTypes.TeamMember,
            VSName = "Mira",
            VLife = 1,
            VLifeMax = 1
        };
        var frame = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!;
        Until(() => frame.Panel.ActiveSelf && frame.TargetName.text == "Mira");
        scene.StartAutoFight(Slime, true);
        Until(() => frame.TargetName.text == "Green Slime");
        Assert.Equal(Mate, scene.Targets.SelectedID);
        ObjectsManager.SpriteList.Remove(Mate);
        Global.Data.CurrentTeamData = null;
    }

    /// <summary>An enemy resets when no player fights it any more. Outside dungeons only a fighting team mate in sight prevents that; in a
    /// dungeon any living player does. A cleared dungeon says nothing about another enemy.</summary>
    [Fact]
    public void Revive_panel_says_whether_the_enemy_resets()
    {
        LogIn("anna");
        var player = ObjectsManager.SpriteList[99] = new GSprite
        {
            RoleID = 99,
            SpriteType = GSpriteTypes.Other,
            VLife = 10,
            VLifeMax = 100
        };
        var enemy = ObjectsManager.SpriteList[98] = new GSprite
        {
            RoleID = 98,
            SpriteType = GSpriteTypes.Monster,
            VLife = 10,
            VLifeMax = 100
        };
        var role = Global.Data.roleData!;
        Global.Data.nAttackRoleID = 98;
        UIManager.Instance.OpenUI(UIDefine.Die);
        var window = Wait<RevivePart>();
        Assert.Equal([true, false, true, false], new[] { (1, 10, 10), (7, 10, 10), (7, 0, 10), (7, 0, 0) }.Select(situation =>
        {
            (role.MapCode, player.VLife, enemy.VLife) = situation;
            Step(10);
            return window.Price.text.Contains("recovers", StringComparison.Ordinal);
        }));
        Assert.EndsWith("your foe has fallen", window.Price.text);
        // A team mate who does not fight does not prevent it.
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = 99 }] };
        player.TeamIcon = FlagsTypes.TeamMember;
        Assert.Equal([true, false], new[] { 0, 1 }.Select(fightState =>
        {
            role.MapCode = 1;
            player.VLife = 10;
            enemy.VLife = 10;
            player.FightState = fightState;
            Step(10);
            return window.Price.text.Contains("recovers", StringComparison.Ordinal);
        }));
        role.MapCode = 7;
        player.VLife = 0;
        // The text follows a change of language.
        var language = Global.Language;
        Global.Language = "zh";
        var text = window.Message.text;
        Global.Language = language;
        Assert.StartsWith("你", text, StringComparison.Ordinal);
        // Regression: the panel was half visible behind the options.
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Step(2);
        Assert.False(window.Content.ActiveSelf);
        UIManager.Close(UIDefine.eSystemSettingPart);
        Step(2);
        Assert.True(window.Content.ActiveSelf);
        enemy.VLife = 10;
        var teamMate = new TeamMemberData { RoleID = 97, OnlineState = 1, MapCode = 7, MaxLifeV = 100 };
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [teamMate] };
        Assert.Equal(["Free", "Free, but your foe recovers too", "Free, but your foe recovers too"],
            new[] { (50, false), (0, false), (0, true) }.Select(situation =>
        {
            (teamMate.CurrentLifeV, DungeonStatePart.IsCleared) = situation;
            Step(10);
            return window.Price.text;
        }));
        Global.Data.CurrentTeamData = null;
        UIManager.Close(UIDefine.Die);
        // After a restart of the game the attacker is unknown.
        Global.Data.nAttackRoleID = 0;
        DungeonStatePart.IsCleared = false;
        UIManager.Instance.OpenUI(UIDefine.Die);
        Assert.Equal("Free", Wait<RevivePart>().Price.text);
        UIManager.Close(UIDefine.Die);
        role.MapCode = 1;
        ObjectsManager.SpriteList.Remove(99);
        ObjectsManager.SpriteList.Remove(98);
    }
}
