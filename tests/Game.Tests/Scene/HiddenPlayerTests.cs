/*
 * Takes another player's sprite through HideObject and ShowObject and through the callbacks that
 * deliver loaded parts, and checks that what is seen does not depend on which came first. The
 * constructor loads a map and creates the player without a body. Tests then call AddBody, which
 * hands over body, lamp, companion and shadow as if they had just been loaded, and pass mounts,
 * wings or a further companion to their own callbacks. Animation and following advance through
 * GameLoop.Step, so an assertion without a step before it checks what a call does at once.
 */
using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Hidden players, and players shown again: bodies, mounts, wings, weapons and companions.</summary>
public sealed class HiddenPlayerTests : MapTestBase
{
    private const int Player = 60, GlowBuff = 15, Horse = 2001;

    private readonly SceneObject _lamp = new("lamp"), _companion = new("wolf"), _shadow = new("spot");
    private readonly GSprite _player;

    /// <summary>
    /// xUnit builds a new instance for each test case, so the global settings and the role record
    /// are set afresh here, and a switch turned by one case does not reach the next.
    /// </summary>
    public HiddenPlayerTests()
    {
        LoadMap(1, 1, []);
        Global.Data.SnameBrushColor = 0xFFFFFFFF;
        Global.Data.SysSetting = new SystemSettingData { HideOtherPetes = false };
        var record = Global.Data.OtherRoles[Player] = new RoleData { RoleID = Player, RoleName = "Ida", LifeV = 5, MaxLifeV = 5 };
        _player = Scene.LoadRole(record, 350, 250, 0, 0);
        _player.ShowObject();
        // A loader started by now is stopped, so that the body comes from AddBody at a moment the
        // test chooses.
        _player.RoleLoader?.Stop();
        // ListVisibleParts reads the renderer of the shadow without a null check, so one must
        // exist even before AddBody.
        _shadow.AddComponent(new MeshRenderer());
    }

    /// <param name="isBySwitch">True if the player's settings hide all others, false if too many others are visible.</param>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void Hidden_player_shows_at_most_his_name(bool isBySwitch, bool comesLater)
    {
        // The body is either present when the player is hidden or arrives when he already is; both
        // orders must end alike.
        if (!comesLater) AddBody();
        Global.Data.SysSetting!.HideOtherRoles = isBySwitch;
        _player.HideObject();
        if (comesLater) AddBody();
        Assert.Equal("", ListVisibleParts());
        // Only the switch takes the name away as well. A player hidden because of the crowd keeps
        // his plate, so there the comparison must give false.
        Assert.Equal(isBySwitch, Nameplates.GetPriority(_player) == Nameplates.NoPlate);
        Global.Data.SysSetting.HideOtherRoles = false;
        _player.ShowObject();
        Assert.Equal("body lamp companion shadow click sound", ListVisibleParts());
        Assert.NotEqual(Nameplates.NoPlate, Nameplates.GetPriority(_player));
        Global.Data.SysSetting.HideOtherPetes = true;
        // The changed setting is applied by this call. It removes the companion from sight while
        // its owner stays visible.
        Scene.UpdateOtherPet();
        Assert.False(_companion.ActiveSelf);
    }

    /// <summary>
    /// Each case pairs the action at the time of hiding with the clip expected afterwards. An
    /// attack is not resumed: the player comes back standing.
    /// </summary>
    [Theory]
    [InlineData(GActions.Zuoxia, "M_T_zuoxia")]
    [InlineData(GActions.Shuijiao, "M_T_shuijiao")]
    [InlineData(GActions.Collect, "M_T_Collect")]
    [InlineData(GActions.Death, "M_T_Die")]
    [InlineData(GActions.Attack, "M_D_Stand")]
    public void Player_shown_again_continues_his_action(GActions action, string clip)
    {
        AddBody();
        (_player.Action, _player.VLife) = (action, action == GActions.Death ? 0 : 5);
        _player.HideObject();
        GameLoop.Step(0.05);
        _player.ShowObject();
        GameLoop.Step(0.05);
        // One step of 0.05 after showing, a clip begun anew would still be near its start, so a
        // normalized time of 1 or more means that it was put at its end.
        Assert.Equal((clip, action == GActions.Attack ? GActions.Stand : action),
            (_player.AnimatorComponent!.CurrentClip!.Name, _player.Action));
        // The animation is not played again from its start.
        if (!_player.AnimatorComponent.CurrentClip.Loop) Assert.InRange(_player.AnimatorComponent.NormalizedTime, 1, 2);
    }

    [Fact]
    public void Rider_shown_again_sits_on_his_mount()
    {
        AddBody();
        Global.Data.OtherRoles[Player].HorseDbID = Horse;
        // The first pass shows a player who is already visible, after the mount was written to his
        // record, so the record must be followed then too. Hiding takes him off the mount, and
        // showing puts him back.
        foreach (var isShown in new[] { true, false, true })
        {
            if (isShown) _player.ShowObject();
            else _player.HideObject();
            Assert.Equal(isShown, _player.OnHorse);
        }
    }

    /// <summary>A player only plays the mounting animation if he mounts in sight. If he appears on his mount, or changes his clothes on it,
    /// he sits at once.</summary>
    [Theory]
    [InlineData(true, "M_D_Stand")]
    [InlineData(false, "M_T_zuoxia")]
    public void Player_who_appears_on_a_mount_sits(bool playAdmin, string pose)
    {
        AddBody();
        GameLoop.Step(0.05);
        _player.OnHorse = true;
        // The pose must be a clip that the controller from AddBody contains, and it must be set
        // before the callback that uses it.
        _player.roleRideStandActionName = "M_T_zuoxia";
        var mount = new SceneObject("mount");
        mount.AddComponent(new Animator());
        new SceneObject("saddle").Transform.SetParent(mount.Transform);
        _player.OnHorseLoadCompleted(new HorseLoadData
        {
            leader = _player.BodyObject,
            guadian = "saddle",
            horseGoodsData = new GoodsData { GoodsID = Horse },
            playAdmin = playAdmin
        }, mount);
        // No time passes after the callback. With playAdmin false it has already set the sitting
        // pose; with true the standing clip is still current.
        Assert.Equal(pose, _player.AnimatorComponent!.CurrentClip!.Name);
    }

    /// <summary>The mount is longer than the distance that a companion keeps to a player on foot.</summary>
    [Fact]
    public void Companion_of_a_rider_keeps_more_distance()
    {
        AddBody();
        Assert.InRange(Away(), 0.5f, 1.1f);
        var mount = new SceneObject("mount");
        new SceneObject("saddle").Transform.SetParent(mount.Transform);
        _player.OnHorse = true;
        _player.OnHorseLoadCompleted(new HorseLoadData
        {
            leader = _player.BodyObject,
            guadian = "saddle",
            horseGoodsData = new GoodsData { GoodsID = Horse }
        }, mount);
        // This range begins above the end of the one on foot, 1.1, so passing both proves that the
        // distance grew.
        Assert.InRange(Away(), 1.15f, 2);
        _player.UnLoadHorse(playAdmin: false, GspriteDestory: false);
        Assert.InRange(Away(), 0.5f, 1.1f);

        float Away()
        {
            // 100 steps of 0.05 give the companion five seconds to settle before it is measured.
            for (var i = 0; i < 100; i++) GameLoop.Step(0.05);
            return Vector3.Distance(_companion.Transform.LocalPosition, _player.CurrTrans!.LocalPosition);
        }
    }

    [Fact]
    public void Companion_that_replaces_a_hovering_one_stands_beside_its_owner()
    {
        AddBody();
        _companion.GetComponent<PetFollow>()!.offsetY = 2;
        // The old companion hovers 2 above its owner. A cub that took over this place would be
        // about 2.02 away, well outside the accepted range.
        _companion.Transform.LocalPosition = _player.CurrTrans!.LocalPosition + new Vector3(0, 2, -0.3f);
        var cub = new SceneObject("cub");
        _player.OnShouHuChongLoadCompleted(new ShouHuChongLoadData { data = new GoodsData() }, cub);
        Assert.InRange(Vector3.Distance(cub.Transform.LocalPosition, _player.CurrTrans.LocalPosition), 0.5f, 1.1f);
    }

    /// <summary>A slow computer has turned off the effects of all players, and now they are turned on again.</summary>
    [Fact]
    public void Hidden_player_follows_changed_effect_settings()
    {
        AddBody();
        _player.HideObject();
        var before = _player.RoleLoader;
        Global.Data.SysSetting!.HideGameEffect = true;
        SystemSettingManager.RestoreEffects();
        // A different loader object shows that loading began anew although the player is hidden.
        Assert.NotSame(before, _player.RoleLoader);
        _player.RoleLoader!.Stop();
    }

    [Fact]
    public void Wings_loaded_during_poison_get_its_colour()
    {
        const int poison = 43;
        var parts = new[] { "body", "wing" }.Select(static name =>
        {
            var part = new SceneObject(name);
            part.AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/NPCCharacter") });
            ManagedObject.Prepare(part);
            return part;
        }).ToArray();
        new SceneObject("back").Transform.SetParent(parts[0].Transform);
        // The body comes first and is coloured by the effect; the wings arrive afterwards and must
        // take on the running effect in their own callback.
        _player.OnRoleLoadCompleted(new RoleLoaderData(), parts[0]);
        Global.Data.SysSetting!.HideGameEffect = false;
        _player.StatusEffects.Show(poison, StatusEffects.Endless);
        _player.OnWingsLoadCompleted(new WingsLoadData { parent = parts[0], hangPointName = "back" }, parts[1]);
        var colours = Array.ConvertAll(parts, static part => part.GetComponent<MeshRenderer>()!.SharedMaterial!.Color);
        Assert.Equal(colours[0], colours[1]);
        // Without this check the test would also pass if neither part had been coloured.
        Assert.NotEqual(Color.White, colours[1]);
    }

    [Theory]
    [InlineData(GActions.Run, "M_D_Run_PF")]
    [InlineData(GActions.Stand, "M_D_Stand_PF")]
    public void Wings_loaded_later_play_the_current_animation(GActions action, string beat)
    {
        AddBody();
        // The action is set before the wings exist, so their callback has to pass it on to the new
        // animator.
        _player.Action = action;
        var wings = new SceneObject("wings");
        var animator = new Animator
        {
            Controller = new AnimatorController("beats",
            [.. new[] { "M_D_Stand_PF", "M_D_Run_PF" }.Select(static clip => new AnimationClip(clip, 1, true, []))])
        };
        wings.AddComponent(animator);
        new SceneObject("back").Transform.SetParent(_player.BodyObject!.Transform);
        Global.Data.SysSetting!.HideGameEffect = false;
        _player.OnWingsLoadCompleted(new WingsLoadData { parent = _player.BodyObject, hangPointName = "back" }, wings);
        Assert.True(animator.GetBool(beat));
    }

    /// <summary>Regression: the first attack after a greeting or while sitting was shown without a weapon.</summary>
    [Theory]
    [InlineData(GActions.Xingli)]
    [InlineData(GActions.Zuoxia)]
    public void Weapon_is_visible_during_an_attack(GActions before)
    {
        AddBody();
        var sword = new SceneObject("sword");
        // The weapon must be in the list before the action changes, since setting the action is
        // what hides or shows it.
        _player.WeaponList = [sword];
        _player.Action = before;
        Assert.False(sword.ActiveSelf);
        _player.Action = GActions.Magic;
        Assert.True(sword.ActiveSelf);
    }

    /// <summary>The companion finishes loading when its owner is already dead.</summary>
    [Fact]
    public void Companion_loaded_after_its_owners_death_is_removed()
    {
        AddBody();
        _player.VLife = 0;
        _player.Action = GActions.Death;
        // Four seconds pass after the death, in 40 steps of 0.1, which is enough for the first
        // companion to be removed.
        for (var i = 0; i < 40; i++)
        {
            GameLoop.Step(0.1);
            _player.OnFrameRender();
        }
        var late = new SceneObject("wolf");
        _player.OnShouHuChongLoadCompleted(new ShouHuChongLoadData { data = new GoodsData() }, late);
        // Exists is asked rather than ActiveSelf, because both companions must be destroyed and
        // not merely out of sight.
        Assert.Equal((false, false), (_companion.Exists(), late.Exists()));
    }

    /// <summary>Adds a body and everything that is attached to it.</summary>
    private void AddBody()
    {
        var body = new SceneObject("body");
        // Only standing and collecting loop. Player_shown_again_continues_his_action relies on
        // this to pick the clips whose end it checks.
        body.AddComponent(new Animator
        {
            Controller = new AnimatorController("moves",
                [.. new[] { "M_D_Stand", "M_T_zuoxia", "M_T_shuijiao", "M_T_Collect", "M_T_Die", "M_T_sanlian1" }
            .Select(static clip => new AnimationClip(clip, 1, clip is "M_D_Stand" or "M_T_Collect", []))])
        });
        ManagedObject.Prepare(body);
        _player.OnRoleLoadCompleted(new RoleLoaderData(), body);
        _player.AddChild("lamp", _lamp);
        _player.OnShouHuChongLoadCompleted(new ShouHuChongLoadData { data = new GoodsData() }, _companion);
        ManagedObject.Prepare(_shadow);
        _player.OnFakeShadowLoadComplete(new ChildResLoaderData(), _shadow);
    }

    /// <summary>
    /// Returns the names in the order of the array, or an empty string if nothing is seen. The
    /// shadow is judged by its renderer, which is found even on an inactive object, and a missing
    /// body counts as unseen.
    /// </summary>
    private string ListVisibleParts() => string.Join(' ', new (string Name, bool IsSeen)[]
    {
        ("body", _player.BodyObject.OrNull()?.ActiveSelf == true), ("lamp", _lamp.ActiveSelf), ("companion", _companion.ActiveSelf),
            ("shadow", _shadow.GetComponentInChildren<Renderer>(includeInactive: true)!.Enabled),
        ("click", _player.mRoleRoot!.collider.Enabled), ("sound", _player.CalcSoundVolume() > 0),
    }.Where(static part => part.IsSeen).Select(static part => part.Name));
}
