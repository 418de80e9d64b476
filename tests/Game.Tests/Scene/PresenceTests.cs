using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whom the player does not see is still there, and nothing of him shows, whenever it comes.</summary>
public sealed class PresenceTests : MapStage
{
    private const int Player = 60, Light = 15, Horse = 2001;

    private readonly SceneObject _lamp = new("lamp"), _wolf = new("wolf"), _spot = new("spot");
    private readonly GSprite _ida;

    public PresenceTests()
    {
        Draw(1, 1, []);
        Global.Data.SnameBrushColor = 0xFFFFFFFF;
        Global.Data.SysSetting = new SystemSettingData { HideOtherPetes = false };
        var record = Global.Data.OtherRoles[Player] = new RoleData { RoleID = Player, RoleName = "Ida", LifeV = 5, MaxLifeV = 5 };
        _ida = Scene.LoadRole(record, 350, 250, 0, 0);
        _ida.ShowObject();
        _ida.RoleLoader?.Stop();
        _spot.AddComponent(new MeshRenderer());
    }

    /// <summary>By the player's switch, or because too many others are shown.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void Nothing_shows_of_whoever_is_hidden(bool isBySwitch, bool comesLater)
    {
        if (!comesLater) Equip();
        Global.Data.SysSetting!.HideOtherRoles = isBySwitch;
        _ida.HideObject();
        if (comesLater) Equip();
        Assert.Equal("", Seen());
        Assert.Equal(isBySwitch, Nameplates.GetPriority(_ida) == Nameplates.NoPlate);
        Global.Data.SysSetting.HideOtherRoles = false;
        _ida.ShowObject();
        Assert.Equal("body lamp companion shadow click sound", Seen());
        Assert.NotEqual(Nameplates.NoPlate, Nameplates.GetPriority(_ida));
        Global.Data.SysSetting.HideOtherPetes = true;
        Scene.UpdateOtherPet();
        Assert.False(_wolf.ActiveSelf);
    }

    [Theory]
    [InlineData(GActions.Zuoxia, "M_T_zuoxia")]
    [InlineData(GActions.Shuijiao, "M_T_shuijiao")]
    [InlineData(GActions.Collect, "M_T_Collect")]
    [InlineData(GActions.Death, "M_T_Die")]
    [InlineData(GActions.Attack, "M_D_Stand")]
    public void Who_is_shown_again_is_as_he_was(GActions action, string clip)
    {
        Equip();
        (_ida.Action, _ida.VLife) = (action, action == GActions.Death ? 0 : 5);
        _ida.HideObject();
        GameLoop.Step(0.05);
        _ida.ShowObject();
        GameLoop.Step(0.05);
        Assert.Equal((clip, action == GActions.Attack ? GActions.Stand : action), (_ida.AnimatorComponent!.CurrentClip!.Name, _ida.Action));
        // He does not sit down, nor fall, once more.
        if (!_ida.AnimatorComponent.CurrentClip.Loop) Assert.InRange(_ida.AnimatorComponent.NormalizedTime, 1, 2);
    }

    [Fact]
    public void Who_rides_sits_on_his_mount_again()
    {
        Equip();
        Global.Data.OtherRoles[Player].HorseDbID = Horse;
        foreach (var isShown in new[] { true, false, true })
        {
            if (isShown) _ida.ShowObject();
            else _ida.HideObject();
            Assert.Equal(isShown, _ida.OnHorse);
        }
    }

    /// <summary>Only who gets on before others' eyes swings into the saddle. Who comes riding, or changes his clothes there, does not stand in it first.</summary>
    [Theory]
    [InlineData(true, "M_D_Stand")]
    [InlineData(false, "M_T_zuoxia")]
    public void Who_came_riding_sits(bool playAdmin, string pose)
    {
        Equip();
        GameLoop.Step(0.05);
        _ida.OnHorse = true;
        _ida.roleRideStandActionName = "M_T_zuoxia";
        var mount = new SceneObject("mount");
        mount.AddComponent(new Animator());
        new SceneObject("saddle").Transform.SetParent(mount.Transform);
        _ida.OnHorseLoadCompleted(new HorseLoadData
        {
            leader = _ida.BodyObject,
            guadian = "saddle",
            horseGoodsData = new GoodsData { GoodsID = Horse },
            playAdmin = playAdmin
        }, mount);
        Assert.Equal(pose, _ida.AnimatorComponent!.CurrentClip!.Name);
    }

    /// <summary>The mount is longer than the way at which a companion stays behind somebody on foot.</summary>
    [Fact]
    public void No_companion_stands_in_a_mount()
    {
        Equip();
        Assert.InRange(Away(), 0.5f, 1.1f);
        var mount = new SceneObject("mount");
        new SceneObject("saddle").Transform.SetParent(mount.Transform);
        _ida.OnHorse = true;
        _ida.OnHorseLoadCompleted(new HorseLoadData { leader = _ida.BodyObject, guadian = "saddle", horseGoodsData = new GoodsData { GoodsID = Horse } }, mount);
        Assert.InRange(Away(), 1.15f, 2);
        _ida.UnLoadHorse(playAdmin: false, GspriteDestory: false);
        Assert.InRange(Away(), 0.5f, 1.1f);

        float Away()
        {
            for (var i = 0; i < 100; i++) GameLoop.Step(0.05);
            return Vector3.Distance(_wolf.Transform.LocalPosition, _ida.CurrTrans!.LocalPosition);
        }
    }

    [Fact]
    public void A_wolf_that_comes_for_a_flame_does_not_stand_in_its_owner()
    {
        Equip();
        _wolf.GetComponent<PetFollow>()!.offsetY = 2;
        _wolf.Transform.LocalPosition = _ida.CurrTrans!.LocalPosition + new Vector3(0, 2, -0.3f);
        var cub = new SceneObject("cub");
        _ida.OnShouHuChongLoadCompleted(new ShouHuChongLoadData { data = new GoodsData() }, cub);
        Assert.InRange(Vector3.Distance(cub.Transform.LocalPosition, _ida.CurrTrans.LocalPosition), 0.5f, 1.1f);
    }

    /// <summary>A slow machine has put everybody into plain clothes, and the player wants to see them as they are.</summary>
    [Fact]
    public void Who_is_hidden_changes_his_clothes_with_the_settings()
    {
        Equip();
        _ida.HideObject();
        var before = _ida.RoleLoader;
        Global.Data.SysSetting!.HideGameEffect = true;
        SystemSettingManager.RestoreEffects();
        Assert.NotSame(before, _ida.RoleLoader);
        _ida.RoleLoader!.Stop();
    }

    [Fact]
    public void Wings_that_come_later_have_the_colour_of_the_poisoned()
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
        _ida.OnRoleLoadCompleted(new RoleLoaderData(), parts[0]);
        Global.Data.SysSetting!.HideGameEffect = false;
        _ida.StatusEffects.Show(poison, StatusEffects.Endless);
        _ida.OnWingsLoadCompleted(new WingsLoadData { parent = parts[0], hangPointName = "back" }, parts[1]);
        var colours = Array.ConvertAll(parts, static part => part.GetComponent<MeshRenderer>()!.SharedMaterial!.Color);
        Assert.Equal(colours[0], colours[1]);
        Assert.NotEqual(Color.White, colours[1]);
    }

    [Theory]
    [InlineData(GActions.Run, "M_D_Run_PF")]
    [InlineData(GActions.Stand, "M_D_Stand_PF")]
    public void Wings_that_come_later_beat_as_their_owner_moves(GActions action, string beat)
    {
        Equip();
        _ida.Action = action;
        var wings = new SceneObject("wings");
        var animator = new Animator { Controller = new AnimatorController("beats", [.. new[] { "M_D_Stand_PF", "M_D_Run_PF" }.Select(static clip => new AnimationClip(clip, 1, true, []))]) };
        wings.AddComponent(animator);
        new SceneObject("back").Transform.SetParent(_ida.BodyObject!.Transform);
        Global.Data.SysSetting!.HideGameEffect = false;
        _ida.OnWingsLoadCompleted(new WingsLoadData { parent = _ida.BodyObject, hangPointName = "back" }, wings);
        Assert.True(animator.GetBool(beat));
    }

    /// <summary>The first blow out of a bow, or of who sat there, was struck with an empty hand.</summary>
    [Theory]
    [InlineData(GActions.Xingli)]
    [InlineData(GActions.Zuoxia)]
    public void Who_strikes_has_his_weapon_in_hand(GActions before)
    {
        Equip();
        var sword = new SceneObject("sword");
        _ida.WeaponList = [sword];
        _ida.Action = before;
        Assert.False(sword.ActiveSelf);
        _ida.Action = GActions.Magic;
        Assert.True(sword.ActiveSelf);
    }

    /// <summary>It is still on its way when he has fallen, for those who come later and see him lie.</summary>
    [Fact]
    public void No_companion_comes_to_the_dead()
    {
        Equip();
        _ida.VLife = 0;
        _ida.Action = GActions.Death;
        for (var i = 0; i < 40; i++)
        {
            GameLoop.Step(0.1);
            _ida.OnFrameRender();
        }
        var late = new SceneObject("wolf");
        _ida.OnShouHuChongLoadCompleted(new ShouHuChongLoadData { data = new GoodsData() }, late);
        Assert.Equal((false, false), (_wolf.Exists(), late.Exists()));
    }

    /// <summary>A body, and what hangs on it.</summary>
    private void Equip()
    {
        var body = new SceneObject("body");
        body.AddComponent(new Animator
        {
            Controller = new AnimatorController("moves", [.. new[] { "M_D_Stand", "M_T_zuoxia", "M_T_shuijiao", "M_T_Collect", "M_T_Die", "M_T_sanlian1" }
            .Select(static clip => new AnimationClip(clip, 1, clip is "M_D_Stand" or "M_T_Collect", []))])
        });
        ManagedObject.Prepare(body);
        _ida.OnRoleLoadCompleted(new RoleLoaderData(), body);
        _ida.AddChild("lamp", _lamp);
        _ida.OnShouHuChongLoadCompleted(new ShouHuChongLoadData { data = new GoodsData() }, _wolf);
        ManagedObject.Prepare(_spot);
        _ida.OnFakeShadowLoadComplete(new ChildResLoaderData(), _spot);
    }

    private string Seen() => string.Join(' ', new (string Name, bool IsSeen)[]
    {
        ("body", _ida.BodyObject.OrNull()?.ActiveSelf == true), ("lamp", _lamp.ActiveSelf), ("companion", _wolf.ActiveSelf),
            ("shadow", _spot.GetComponentInChildren<Renderer>(includeInactive: true)!.Enabled),
        ("click", _ida.mRoleRoot!.collider.Enabled), ("sound", _ida.CalcSoundVolume() > 0),
    }.Where(static part => part.IsSeen).Select(static part => part.Name));
}
