using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Skills;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>What one sees of whom the hero fights.</summary>
public sealed class TargetFaceTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>In other colours he would take them for lucky blows of his own.</summary>
    [Fact]
    public void Heavy_wounds_have_the_colour_of_common_ones()
    {
        const long common = 1, caught = 1 << 5, held = 1 << 6;
        LogIn("anna");
        foreach (var blow in new[] { common, caught, held }) Global.Data.GameScene!.OnLeaderInjured(blow, 7, 50, 0);
        Assert.Single(DamageInfoManager.Instance!.Host.GetComponentsInChildren<DmgInfo>().Select(static number => number.lab_Value!.gradientBottom).Distinct());
    }

    [Fact]
    public void The_key_for_the_next_enemy_finds_the_nearest_whom_the_player_sees()
    {
        const int slime = 101;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        Order($"summon {slime} 4");
        Until(static () => Slimes().Count == 4);
        var (far, near, covered, below) = Slimes() is [var a, var b, var c, var d] ? (a, b, c, d) : default;
        PutAt(far, 640, 560);
        PutAt(near, 640, 440);
        PutAt(covered, 885, 28); // behind the last button of the action bar
        PutAt(below, 640, -40);
        Assert.All([covered, below], monster => Assert.True(Global.GetTwoPointDistance(monster.Coordinate, scene.Leader!.Coordinate) < scene.selectRadius));
        Assert.Equal([near, far, near], Enumerable.Range(0, 3).Select(_ =>
        {
            scene.SelectMonsterSprite(false);
            return scene.SelectedSprite;
        }));
        // Whom he leaves behind, and sees no more, he does not mean any more.
        PutAt(near, 640, 1100);
        Until(() => scene.SelectedSprite == null);
        Assert.Equal(near, ObjectsManager.FindSprite(near.RoleID));
        // Who is close by but beyond the picture comes when there is nobody else: the next blow would be for him.
        foreach (var gone in new[] { far, covered }) PutAt(gone, 640, 1100);
        PutAt(below, 640, -40);
        scene.SelectMonsterSprite(false);
        Assert.Equal(below, scene.SelectedSprite);
        // Farther away he would be let go a moment later. A blow does not find him either: the hero ran out of the picture to somebody of whom this key told nothing.
        PutAt(below, 640, -400);
        Until(() => scene.SelectedSprite == null);
        scene.SelectMonsterSprite(false);
        Assert.Equal((null, null), (scene.SelectedSprite,
            Cast.Create(scene, ConfigMagicInfos.GetMaigcInfoVOByCode(Global.GetBaseSkillID(ViceOccUtils.GetRoleOcc()))!, CastTrigger.KeyPress).Target));

        static List<GSprite> Slimes() => [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite.ExtensionID == slime && sprite.CurrTrans != null)];

        void PutAt(GSprite monster, int x, int y)
        {
            var ray = Global.MainCamera!.ScreenRay(new(x, y));
            var place = ray.Origin + ray.Direction * ((scene.Leader!.CurrTrans!.Position.Y + 0.5f - ray.Origin.Y) / ray.Direction.Y);
            monster.Coordinate = new Point((int)(place.X * 100), (int)(place.Z * 100));
        }
    }

    /// <summary>Only of a foe whose great blow has hit him and heals it: at once, and again where he has fallen.</summary>
    [Fact]
    public void Whoever_is_struck_hears_that_the_blow_heals_his_foe()
    {
        const int Tusker = 111, Claw = 904, Rush = 902;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        Order($"summon {Tusker} 1");
        GSprite? boss = null;
        Until(() => (boss = ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite.ExtensionID == Tusker)) != null);
        Assert.Equal([false, true], new[] { Claw, Rush }.Select(blow =>
        {
            Super.goodsHintDict.Clear();
            scene.ServerHited(boss!.RoleID, scene.Leader!.RoleID, 0, 0, blow);
            Assert.Equal(blow == Rush, Super.goodsHintDict.Keys.Any(static hint => hint.Contains("heals it", StringComparison.Ordinal)));
            Global.Data.nAttackRoleID = boss.RoleID;
            UIManager.Instance.OpenUI(UIDefine.Die);
            var heals = Wait<RevivePart>().Advice.text.Contains("heals it", StringComparison.Ordinal);
            UIManager.Close(UIDefine.Die);
            return heals;
        }));
    }

    /// <summary>A great foe's body stands in for a role, but has no calling, and its life is over.</summary>
    [Theory]
    [InlineData(GSpriteTypes.Other, true)]
    [InlineData(GSpriteTypes.FakeRole, false)]
    public void Whoever_is_chosen_shows_his_life_while_he_has_one(GSpriteTypes type, bool lives)
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        scene.SelectedSprite = ObjectsManager.SpriteList[99] =
            new GSprite { RoleID = 99, SpriteType = type, FakeRoleType = FakeRoleTypes.DeadBody, VSName = "Golem", VLife = 1, VLifeMax = 1 };
        var face = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!;
        Until(() => face.Panel.ActiveSelf && face.TargetName.text == "Golem");
        Assert.Equal((lives, lives), (face.Description.text.Length > 0, face.Life.Host.ActiveSelf));
    }

    /// <summary>Who loses all his foes rests, until he is dead; strangers keep him busy only in a dungeon, and there a friend out of sight does, too. That
    /// its boss has fallen says nothing of another foe.</summary>
    [Fact]
    public void Whoever_falls_hears_whether_his_foe_recovers()
    {
        LogIn("anna");
        var stranger = ObjectsManager.SpriteList[99] = new GSprite { RoleID = 99, SpriteType = GSpriteTypes.Other, VLife = 10, VLifeMax = 100 };
        var foe = ObjectsManager.SpriteList[98] = new GSprite { RoleID = 98, SpriteType = GSpriteTypes.Monster, VLife = 10, VLifeMax = 100 };
        var role = Global.Data.roleData!;
        Global.Data.nAttackRoleID = 98;
        UIManager.Instance.OpenUI(UIDefine.Die);
        var window = Wait<RevivePart>();
        Assert.Equal([true, false, true, false], new[] { (1, 10, 10), (7, 10, 10), (7, 0, 10), (7, 0, 0) }.Select(now =>
        {
            (role.MapCode, stranger.VLife, foe.VLife) = now;
            Step(10);
            return window.Price.text.Contains("recovers", StringComparison.Ordinal);
        }));
        Assert.EndsWith("your foe has fallen", window.Price.text);
        // A friend who only stands there does not keep it busy.
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = 99 }] };
        stranger.TeamIcon = FlagsTypes.TeamMember;
        Assert.Equal([true, false], new[] { 0, 1 }.Select(fights =>
        {
            role.MapCode = 1;
            stranger.VLife = 10;
            foe.VLife = 10;
            stranger.FightState = fights;
            Step(10);
            return window.Price.text.Contains("recovers", StringComparison.Ordinal);
        }));
        role.MapCode = 7;
        stranger.VLife = 0;
        // Who cannot read it opens the settings now.
        var language = Global.Language;
        Global.Language = "zh";
        var words = window.Message.text;
        Global.Language = language;
        Assert.StartsWith("你", words, StringComparison.Ordinal);
        // They lay behind it, half covered.
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Step(2);
        Assert.False(window.Content.ActiveSelf);
        UIManager.Close(UIDefine.eSystemSettingPart);
        Step(2);
        Assert.True(window.Content.ActiveSelf);
        foe.VLife = 10;
        var friend = new TeamMemberData { RoleID = 97, OnlineState = 1, MapCode = 7, MaxLifeV = 100 };
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [friend] };
        Assert.Equal(["Free", "Free, but your foe recovers too", "Free, but your foe recovers too"], new[] { (50, false), (0, false), (0, true) }.Select(now =>
        {
            (friend.CurrentLifeV, DungeonStatePart.IsCleared) = now;
            Step(10);
            return window.Price.text;
        }));
        Global.Data.CurrentTeamData = null;
        UIManager.Close(UIDefine.Die);
        // Who lies there when the game starts knows of no foe.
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
