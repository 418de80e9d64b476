using System.Numerics;
using System.Text;
using Dawnmere.Engine;
using Server.Data;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Other players, monsters, NPCs and pets: how they appear, change and disappear.</summary>
public sealed class RemoteSpriteTests : MapTestBase
{
    private const int Monster = 50, Player = 60;

    public RemoteSpriteTests()
    {
        LoadMap(1, 1, ["", "", "", "", "", "", ".....####"]);
        Global.Data.SnameBrushColor = 0xFFFFFFFF;
    }

    [Theory]
    [InlineData(101, "1", 4, "狼Lv.4", "BB1F20")]
    [InlineData(1601, "5:3", 4, "狼Lv.4(2)", "76e446")]
    [InlineData(1601, "5:4", 4, "狼Lv.4", "76e446")]
    public void Monster_name_and_colour_come_from_its_table_row(int kind, string tag, int level, string name, string colour)
    {
        var wolf = LoadMonster(new MonsterVO { MonsterType = kind, SName = "狼", ShowLevel = "Lv.{0}", Level = level, ConstDir = 6 },
            new MonsterData { Tag = tag });
        Assert.Equal((name, colour, level, 9d, 6), (wolf.MonsterName, wolf.MonsterNameColor, wolf.VLevel, wolf.VLifeMax, wolf.Direction));
        Assert.Equal((350, 250), (wolf.cx, wolf.cy));
    }

    [Theory]
    [InlineData(1003, 0, "Anna(b)\n狼")]
    [InlineData(1003, (int)SceneUIClasses.Battle, "")]
    [InlineData(250, (int)SceneUIClasses.Battle, "Anna(b)\n狼")]
    public void Summoned_monster_shows_its_owner_except_in_battles(int kind, int scene, string name)
    {
        Global.CurrentSceneUIClass = (SceneUIClasses)scene;
        var row = new MonsterVO { MonsterType = kind, SName = "狼", ConstDir = -1 };
        var wolf = LoadMonster(row, new MonsterData { RoleName = "Anna[b]", MasterRoleID = Player });
        wolf.UpdateMonsterName();
        Assert.Equal(name, wolf.MonsterName);
        // The player changes the language.
        row.SName = "Wolf";
        Scene.RenameMonsters();
        Global.CurrentSceneUIClass = SceneUIClasses.Normal;
        Assert.Equal(name.Replace("狼", "Wolf"), wolf.MonsterName);
    }

    /// <summary>Regression: when the full nameplate came back, it showed the name in the old language.</summary>
    [Fact]
    public void Monster_with_an_assigned_nameplate_is_renamed_after_a_change_of_the_language()
    {
        var row = new MonsterVO { MonsterType = (int)MonsterTypes.Normal, SName = "狼", ConstDir = -1 };
        var wolf = LoadMonster(row, new MonsterData());
        MonsterInfoManager.Instance.SetOtherMonsterName(wolf, "Ours", "", 0, 0, 24);
        row.SName = "Wolf";
        Scene.RenameMonsters();
        Assert.Equal(("Wolf", "Ours"), (wolf.MonsterName, wolf.NameOnlyPlate?.Name));
    }

    [Fact]
    public void Sleeping_monster_is_visible()
    {
        var wolf = LoadMonster(new MonsterVO { ConstDir = -1 }, new MonsterData { Tag = "0" });
        var body = new SceneObject("wolf");
        body.AddComponent<Animator>();
        body.SetActive(false);
        wolf.OnMonsterLoadCompleted(new MonsterNPCLoaderData(), body);
        Assert.Equal((GActions.Sleep, true, true), (wolf.Action, body.ActiveInHierarchy, wolf.AnimatorComponent.Exists()));
    }

    [Fact]
    public void Monster_loaded_while_frozen_gets_its_own_colours_afterwards()
    {
        var wolf = LoadMonster(new MonsterVO { MonsterType = (int)MonsterTypes.Normal, ConstDir = -1 }, new MonsterData());
        var body = new SceneObject("wolf");
        var fur = body.AddComponent(new SkinnedMeshRenderer { SharedMaterial = new Material("Artist/NPCCharacter") });
        body.AddComponent<ManagedObject>();
        wolf.RoleID = 51; // an id whose variation is warmer than the original
        wolf.StatusEffects.Show(GScene.FrostEffect, StatusEffects.Endless);
        wolf.OnMonsterLoadCompleted(new MonsterNPCLoaderData(), body);
        Assert.True(fur.SharedMaterial!.Color is var frozen && frozen.R < frozen.B);
        wolf.StatusEffects.End(GScene.FrostEffect);
        Assert.True(fur.SharedMaterial!.Color is var thawed && thawed.R > thawed.B);
    }

    [Fact]
    public void Monster_is_loaded_once_and_again_after_its_death()
    {
        var first = LoadMonster(new MonsterVO { ConstDir = -1 }, new MonsterData());
        Assert.Same(first, LoadMonster(null, new MonsterData()));
        first.ExternalDeath();
        first.VLife = 0;
        Scene.SelectedTargetID = Monster;
        Assert.NotSame(first, LoadMonster(null, new MonsterData()));
        Scene.ToLoadMonster(new MonsterData { RoleID = 51, LifeV = 5, ExtensionID = 404 }, 0, 0, 0);
        Scene.ToLoadMonster(new MonsterData { RoleID = 52, ExtensionID = 1 }, 0, 0, 0);
        Assert.Equal([7, Monster], ObjectsManager.SpriteList.Keys.Order());
    }

    [Fact]
    public void Monster_loaded_while_moving_continues_its_path()
    {
        var wolf = LoadMonster(new MonsterVO { ConstDir = -1 }, new MonsterData { MoveData = "5,2", MoveSpeed = 1000 });
        RunMovements(2);
        Assert.Equal(Cell(5, 2), wolf.Coordinate);
    }

    [Fact]
    public void Sleeping_monster_uses_another_table_row()
    {
        ConfigMonsters.MonsterXmlNode[1] = new MonsterVO { ID = 1, Sleep = 2, WakeUp = 0 };
        foreach (var (tag, row) in new[] { ("0", 2), ("1", 1), ("5:3", 1) })
        {
            var record = new MonsterData { ExtensionID = 1, Tag = tag };
            GScene.ChangedExtensionID(record);
            Assert.Equal(row, record.ExtensionID);
        }
    }

    [Fact]
    public void Player_appears_with_his_guild_and_current_action()
    {
        var record =
            new RoleData
            {
                RoleID = Player,
                RoleName = "Ida",
                LifeV = 5,
                MaxLifeV = 8,
                Level = 3,
                BHName = "Owls",
                BHZhiWu = 2,
                HangHuiID = 9,
                CurrentAction = (int)GActions.CollectDig,
                FangHuZhi = 4,
                MaxFangHuZhi = 10
            };
        Global.Data.OtherRoles[Player] = record;
        var player = Scene.LoadRole(record, 350.9, 250, 2, 0);
        Assert.Equal(("Role_60", "Ida", "Owls•副会长", 8d, GActions.CollectDig, 0),
            (player.Name, player.ShowName, player.HangHuiName, player.VLifeMax, player.currAction, record.CurrentAction));
        Assert.Equal((350, 3, 2, 4d, 10d), (player.cx, player.OldGridX, player.OldGridY, player.FHVLife, player.FHVLifeMax));
        // The player stands up before his body is loaded.
        player.Action = GActions.Stand;
        Assert.Equal((GActions.Stand, GActions.Stand), (player.currAction, Scene.LoadRole(record, 350, 250, 2, 0).currAction));
    }

    [Fact]
    public void Dead_player_is_loaded_dead()
    {
        Scene.ToLoadOtherRole(new RoleData { RoleID = Player, MaxLifeV = 8 }, 350, 250, 2, 0);
        Assert.Equal(0, ObjectsManager.FindSprite(Player)?.VLife);
    }

    [Fact]
    public void Hidden_player_stays_hidden_after_a_change_of_clothes()
    {
        Global.Data.SysSetting = new SystemSettingData { HideOtherRoles = true };
        var player = LoadPlayer(new RoleData()).Sprite;
        Scene.onRenderScene();
        GScene.ChangeBodyCode(player);
        Assert.Equal((false, 0), (player.OtherRoleVisiable, GScene.mVisibleOtherRoleCount));
    }

    /// <summary>The file may be missing, or the file server may be unreachable for a moment.</summary>
    [Fact]
    public void Player_whose_new_body_is_missing_keeps_the_old_one()
    {
        var player = LoadPlayer(new RoleData()).Sprite;
        var old = new SceneObject("old");
        player.ShowObject();
        FinishLoading();
        player.OnRoleLoadCompleted(new RoleLoaderData(), old);
        GScene.ChangeBodyCode(player);
        FinishLoading();
        Assert.Same(old, player.BodyObject);
        CreateModel("T_M_000", "new");
        Assert.StartsWith("new", player.BodyObject!.Name);
        RemovePlayer("T_M_000");
    }

    [Fact]
    public void Missing_wings_and_weapons_are_requested_again()
    {
        const int axe = 5;
        AddItemRows($"ID='{axe}' Categoriy='19' HandType='1' ActionType='1' ResName='axe'");
        var player = LoadPlayer(new RoleData()).Sprite;
        var body = new SceneObject("body");
        player.ShowObject();
        player.RoleLoader!.Stop();
        foreach (var place in new[] { "wing", "youshou" }) new SceneObject(place).Transform.SetParent(body.Transform);
        player.OnRoleLoadCompleted(new RoleLoaderData
        {
            goodsDataList = [new GoodsData { GoodsID = axe, Using = 1 }],
            wingData = new WingData { WingResouce = "cape" }
        }, body);
        FinishLoading();
        Assert.Equal((false, false), (player.Wings.Exists(), player.WeaponList is { Count: > 0 }));
        CreateModel("cape", "cape");
        CreateModel("axe", "axe");
        Assert.Equal((true, 1, "axe"), (player.Wings.Exists(), GScene.VisibleOtherWings, player.WeaponList?[0]?.Name[..3]));
        RemovePlayer("cape", "axe");
        Assert.Equal(0, GScene.VisibleOtherWings);
    }

    /// <summary>After a change of clothes the companion stays where it is.</summary>
    [Fact]
    public void Missing_mount_and_companion_are_requested_again()
    {
        const int wolf = 5, pony = 6;
        AddItemRows($"ID='{wolf}' Categoriy='9' ResName='wolf'", $"ID='{pony}' Categoriy='450' ResName='pony'");
        var player = LoadPlayer(new RoleData { HorseDbID = pony }).Sprite;
        player.ShowObject();
        player.RoleLoader!.Stop();
        Dress();
        Assert.Equal((false, false), (Companion().Exists(), player.mHorseObject.Exists()));
        CreateModel("wolf", "wolf");
        CreateModel("pony", "pony", "Horse");
        Assert.Equal((true, true), (Companion().Exists(), player.mHorseObject.Exists()));
        var before = Companion();
        var (place, turn) = (before!.Transform.LocalPosition, before.Transform.LocalRotation) =
            (player.CurrTrans!.LocalPosition + new Vector3(-0.3f, 2, 0.2f), Angles.FromEuler(0, 70, 0));
        Dress();
        Assert.NotSame(before, Companion());
        Assert.InRange(Vector3.Distance(place, Companion()!.Transform.LocalPosition), 0, 0.1f);
        Assert.InRange(Quaternion.Dot(turn, Companion()!.Transform.LocalRotation), 0.999f, 1.001f);
        RemovePlayer("wolf");
        QdResourceManager.Instance.ForceRemoveCache("Horse/pony");

        SceneObject? Companion() => player.shouHuChongController.OrNull()?.GameObjectInstance;

        void Dress()
        {
            player.OnRoleLoadCompleted(new RoleLoaderData { goodsDataList = [new GoodsData { GoodsID = wolf, Using = 1 }] },
                new SceneObject("body"));
            FinishLoading();
        }
    }

    [Fact]
    public void Revived_player_appears_at_his_new_position()
    {
        var record = Global.Data.OtherRoles[Player] = new RoleData { RoleID = Player, LifeV = 5, MaxLifeV = 8 };
        Scene.ToLoadOtherRole(record, 350, 250, 2, 0);
        Scene.ServerRealive(Player, 550, 250, 0, 1);
        var player = ObjectsManager.FindSprite(Player)!;
        Scene.ServerRunAction(Player, 1, 2, (int)GActions.Wenhao, 550, 250, 50, 50, 90, -1);
        Assert.Equal((Cell(5, 2), 90), (player.Coordinate, player.YAngle));
    }

    /// <summary>The leader has guild 1 and team 4.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0, "FFFFFF", "FFFFFF")]
    [InlineData(1, 1, 4, 0, "FF882D", "FFFFFF")]
    [InlineData(2, 1, 0, 0, "6ECAEC", "6ECAEC")]
    [InlineData(2, 2, 0, 1, "6ECAEC", "6ECAEC")]
    [InlineData(2, 2, 4, 0, "FF882D", "6ECAEC")]
    [InlineData(3, 1, 4, 0, "5AAC46", "5AAC46")]
    [InlineData(3, 1, 0, 0, "FF882D", "5AAC46")]
    public void Name_colour_depends_on_pk_mode_guild_and_team(int mode, int guild, int team, int ally, string theirs, string own)
    {
        (Leader.HangHuiID, Leader.TeamID, LeaderSprite.PKMode) = (1, 4, (GPKModes)mode);
        var (sprite, role) = LoadPlayer(new RoleData { HangHuiID = guild, TeamID = team });
        sprite.Ally = ally;
        Scene.UpdateNameColor(sprite, role);
        Assert.Equal((Colors.GetWithColor(theirs), Colors.GetWithColor(own)), (sprite.NameColor, LeaderSprite.NameColor));
        Global.Data.OtherIDList = [Player];
        LeaderSprite.PKMode = GPKModes.Normal;
        Scene.UpdateNameColor(sprite, role);
        Assert.Equal(Colors.GetWithColor("FF882D"), sprite.NameColor);
    }

    [Fact]
    public void Player_changes_guild_rank_and_level()
    {
        var (sprite, role) = LoadPlayer(new RoleData { Level = 5 });
        sprite.VLevel = 5;
        Scene.ServerChangeBangHuiInfo(Player, 3, "Owls", 0);
        Assert.Equal(("Owls", 3), (sprite.GangName, sprite.HangHuiID));
        Scene.ServerChangeBHZhiWu(Player, 4, 1);
        Scene.ServerChangeBHZhiWu(Player, 3, 3);
        Assert.Equal(("Owls·长老", 3), (sprite.GangName, role.BHZhiWu));
        Scene.NotifyOtherLevelUpSprite(Player, 0, 4);
        Assert.Equal((4, 5), (role.Level, sprite.VLevel));
        Scene.NotifyOtherLevelUpSprite(Player, 2, 6);
        Assert.Equal((2, 6), (role.ChangeLifeCount, sprite.VLevel));
        Scene.ServerUpdateRoleData(Player, 90, 80, 70, 60);
        Assert.Equal((90, 80, 70, 60, 70d, 90d), (role.MaxLifeV, role.MaxMagicV, role.LifeV, role.MagicV, sprite.VLife, sprite.VLifeMax));
        // Messages that arrive during a map change are ignored.
        Scene.ClearScene();
        Scene.ServerChangeBangHuiInfo(7, 3, "Owls", 0);
        Assert.Equal(0, Leader.HangHuiID);
    }

    [Fact]
    public void Experience_gain_is_shown_and_applied()
    {
        (Leader.Level, var texts) = (1, new List<string>());
        Scene.ServerExpChange(7, 4000, 1, 2500, 1, 0, texts.Add);
        Super.AutoSystemChatItemsArray = ["for beginners"];
        Scene.ServerExpChange(7, 50, 1, 10, 1, 3, texts.Add);
        Assert.NotNull(Super.AutoSystemChatItemsArray);
        Scene.ServerExpChange(7, 60, 2, 10, 0, 0, texts.Add);
        Assert.Equal(["经验 +2,500", "经验 +10(月 +3)"], texts);
        Assert.Equal((60L, 2, 2), (Leader.Experience, Leader.Level, LeaderSprite.VLevel));
        Assert.Null(Super.AutoSystemChatItemsArray);
    }

    [Fact]
    public void Status_effects_stop_their_targets_and_end()
    {
        var now = Global.GetCorrectLocalTime();
        var (sprite, role) = LoadPlayer(new RoleData());
        var wolf = LoadMonster(new MonsterVO { ConstDir = -1 }, new MonsterData());
        Scene.ServerRoleStatusChanged(Player, 2, now, 0, 0);
        Assert.Equal(0, role.DongJieStart);
        sprite.Action = GActions.Run;
        Scene.ServerRoleStatusChanged(Player, 2, now, 3, 0);
        Assert.Equal((now, 3000, GActions.Stand, true), (role.DongJieStart, role.DongJieMills, sprite.Action, sprite.GetBuffIs(10)));
        // A web roots the player for longer, and replaces the frost.
        AddXmlTable("Magics", "<Magic ID='9' DelayDecoration='1'/>");
        Scene.ServerRoleStatusChanged(Player, 2, now, 5, 9);
        Assert.Equal((false, true), (sprite.GetBuffIs(10), sprite.GetBuffIs(1)));
        // Another hit by the web does not shorten the effect.
        Scene.AddPoolingHitDecoration(Player, 9, Quaternion.Identity, Monster);
        Assert.True(sprite.GetBuffIs(1));
        // When the server ends the effect, the player can move at once.
        Scene.ServerRoleStatusChanged(Player, 3, now, 0, 0);
        sprite.Action = GActions.Run;
        Assert.Equal((false, GActions.Run), (sprite.GetBuffIs(1), sprite.Action));
        Scene.ServerRoleStatusChanged(Monster, 1, now, 8, 0);
        Assert.Equal((now, true), (Global.Data.SystemMonsters[Monster].ZhongDuStart, wolf.GetBuffIs(43)));
        Scene.ServerRoleStatusChanged(Monster, 4, now, 2, 0.5);
        Assert.Equal((2000, 0.5), (wolf.MovingSpeedMills, wolf.MoveSpeed));
        Scene.ServerRoleStatusChanged(Monster, 8, now, 4, 1);
        wolf.Action = GActions.Walk;
        Assert.Equal((now + 4000, GActions.Stand), (wolf.DingShenEndTime, wolf.Action));
        // A transformed monster stays at its position and keeps its record.
        wolf.Coordinate = Cell(8, 8);
        Scene.ServerRoleStatusChanged(Monster, 14, now, 1, 0);
        var changed = ObjectsManager.FindSprite(Monster)!;
        Assert.Equal((true, Cell(8, 8), 1),
            (changed != wolf, changed.Coordinate, Global.Data.SystemMonsters.GetValueOrDefault(Monster)?.ShenShouStatus));
    }

    [Fact]
    public void Broken_monster_shield_stores_the_time_of_its_return()
    {
        var wolf = LoadMonster(new MonsterVO { ConstDir = -1, Moonforce = 5 }, new MonsterData { Hudun = 5 });
        Assert.Equal((5, 5, true), (wolf.Hudun, wolf.HudunMax, wolf.GetBuffIs(13)));
        Scene.ServerUpdateMonsterHuDun(Monster, 0, 77);
        Assert.Equal((0, 77L), (wolf.Hudun, wolf.NextHudunFullTick));
    }

    [Theory]
    [InlineData(4, 0, false)]
    [InlineData(4, 1, true)]
    [InlineData(6, 0, true)]
    public void Fake_role_appears_only_if_it_is_new_or_ore(int kind, int isFirst, bool isLoaded)
    {
        Scene.ServerNewFakeRole(new FakeRoleData
        {
            FakeRoleID = 70,
            FakeRoleType = kind,
            isFirst = isFirst,
            MyRoleDataMini = new RoleDataMini { RoleName = "Ida", LifeV = 5, PosX = 350, PosY = 250 }
        });
        Assert.Equal(isLoaded, ObjectsManager.FindSprite(70) != null);
        Scene.ServerFakeRoleChageLife(70, 3);
        Assert.Equal(3, Global.Data.FakeRoles[70].MyRoleDataMini!.LifeV);
        Assert.Equal(isLoaded ? 3d : null, ObjectsManager.FindSprite(70)?.VLife);
        Scene.ServerHideFakeRole(70);
        Assert.Null(ObjectsManager.FindSprite(70));
    }

    /// <summary>Monsters cut corners by up to half a cell. Regression: one that was killed there jumped up and fell through the
    /// ground.</summary>
    [Theory]
    [InlineData(330, false)]
    [InlineData(450, true)]
    public void Monster_killed_at_the_edge_of_a_rock_stays_on_the_ground(int x, bool isFalling)
    {
        LoadMap(1, 1, ["", "...###", "...###", "...###"]);
        var monster = AddSprite(GSpriteTypes.Monster, 9, 1, 2);
        monster.SetThe3DGameObjectValue(new SceneObject("monster"));
        monster.Coordinate = new Point(x, 250);
        var height = monster.CurrTrans!.Position.Y;
        monster.Action = GActions.Death;
        for (var frame = 0; frame < 5; frame++)
        {
            GameLoop.Step(0.05);
            monster.OnFrameRender();
        }
        Assert.Equal(isFalling, monster.CurrTrans!.Position.Y > height + 0.5f);
    }

    /// <summary>The remains of a boss appear some seconds after its death. If the player has left by then, nothing would ever remove
    /// them.</summary>
    [Fact]
    public void Boss_remains_out_of_sight_do_not_appear()
    {
        Scene.ServerNewFakeRole(new FakeRoleData
        {
            FakeRoleID = 70,
            FakeRoleType = (int)FakeRoleTypes.DeadBody,
            BossID = 110,
            MyRoleDataMini = new RoleDataMini { RoleID = 70, LifeV = 1, PosX = 350, PosY = 250 }
        });
        DeathManaged.AddBody(70, 0.4f, 0);
        Scene.ServerRoleLeave(70);
        for (var frame = 0; frame < 20; frame++)
        {
            GameLoop.Step(0.05);
            DeathManaged.Update();
        }
        Assert.Null(ObjectsManager.FindSprite(70));
    }

    /// <summary>The remains replace the boss's body while the player watches.</summary>
    [Fact]
    public void Boss_remains_keep_its_rotation()
    {
        var fell = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.3f);
        Scene.ServerNewFakeRole(new FakeRoleData
        {
            FakeRoleID = 70,
            FakeRoleType = (int)FakeRoleTypes.DeadBody,
            BossID = 110,
            MyRoleDataMini = new RoleDataMini { RoleID = 70, LifeV = 1, PosX = 350, PosY = 250 }
        });
        DeathManaged.AddBody(70, 0, 0, fell);
        for (var frame = 0; frame < 20; frame++)
        {
            GameLoop.Step(0.05);
            DeathManaged.Update();
            ObjectsManager.FindSprite(70)?.OnFrameRender();
        }
        Assert.InRange(Angles.Between(fell, ObjectsManager.FindSprite(70)!.The3DGameObject!.Transform.Rotation), 0, 0.1f);
    }

    /// <summary>On a slow computer the remains take longer to load than the body is visible. Regression: nothing was visible for a
    /// moment.</summary>
    [Fact]
    public void Dead_boss_stays_until_its_remains_are_loaded()
    {
        var file = $"{Device.StreamingAssetsPath}/NPC/stones.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleWriter.Write([("stones.prefab", "<Object name='stones'/>"u8.ToArray())]));
        ConfigNPCs.NPCVODict[401] = new NPCInfoVO { ID = 401, ResName = "stones" };
        Scene.ServerNewFakeRole(new FakeRoleData
        {
            FakeRoleID = 70,
            FakeRoleType = (int)FakeRoleTypes.DeadBody,
            ToExtensionID = 401,
            BossID = 110,
            MyRoleDataMini = new RoleDataMini { RoleID = 70, LifeV = 1, PosX = 350, PosY = 250 }
        });
        var boss = new SceneObject("boss");
        DeathManaged.Add(boss, fallSpeed: 5, duration: 0.4f, deathActionTime: 0, sinks: false, next: 70);
        DeathManaged.AddBody(70, 0.2f, 0);
        GameLoop.Step(1);
        for (var tries = 0; boss.Exists(); tries++, GameLoop.Step(0.01))
        {
            Assert.True(tries < 5000, "the body was not removed");
            Thread.Sleep(1);
            DeathManaged.Update();
            Assert.True(boss.Exists() || ObjectsManager.FindSprite(70)!.BodyObject.Exists());
        }
    }

    /// <summary>Sprites reuse root objects, so the effect would appear on the next sprite.</summary>
    [Fact]
    public void Effect_loaded_after_its_owner_has_left_is_dropped()
    {
        var file = $"{Device.StreamingAssetsPath}/Decoration/gate.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleWriter.Write([("gate.prefab", "<Object name='light'><FxPlayController/></Object>"u8.ToArray())]));
        var place = LoadMonster(Player);
        Scene.AddRoleDeco(ObjectsManager.FindSprite(Player), 1, isDestroy: false, default, null);
        Scene.ServerRoleLeave(Player);
        Assert.Same(place, LoadMonster(Player + 1));
        while (QdResourceManager.mLoaderWaitingQueue.Count + QdResourceManager.DownloadingWWWs.Count > 0) GameLoop.Step(0.01);
        Assert.DoesNotContain(place.GetComponentsInChildren<Transform>(),
            static part => part.Host.Name.StartsWith("light", StringComparison.Ordinal));
        QdResourceManager.Instance.ForceRemoveCache("Decoration/gate");

        SceneObject LoadMonster(int id) =>
            Scene.LoadRole(Global.Data.OtherRoles[id] = new RoleData { RoleID = id, LifeV = 5, MaxLifeV = 5 }, 350, 250, 0,
                0).The3DGameObject!;
    }

    [Fact]
    public void Pet_appears_and_disappears_on_command()
    {
        var call = new PetData { PetId = 80, State = 1, OwnerRoleID = 7, X = 350, Y = 250, FashionPetCode = 4, MoveSpeed = 1.5 };
        Scene.PetCommond(call);
        var first = LeaderSprite.Pet;
        Scene.PetCommond(call);
        Assert.True(first!.mDestroyed);
        Assert.Equal((80, 7, 1.5, 4),
            (LeaderSprite.Pet!.RoleID, LeaderSprite.Pet.MasterRoleID, LeaderSprite.Pet.MoveSpeed, LeaderSprite.Pet.EquipmentBody));
        AddBinaryTable(new ListCWInFoVO(), "<ChongWu ID='1' ChongWuGenSuiJuLi='2' LaHuiJuLi='9' ShiQuOpenType='2' ShiQuGoods='' />");
        Scene.ProcessPetTrackingLeader();
        Assert.Equal(GActions.Stand, LeaderSprite.Pet.Action);
        (LeaderSprite.LockSpriteChangePosition, LeaderSprite.Coordinate) = (true, Cell(1, 8));
        Scene.ProcessPetTrackingLeader();
        Assert.Equal(GActions.Walk, LeaderSprite.Pet.Action);
        RunMovements(20);
        Assert.InRange(LeaderSprite.Pet.cy, 550, 1050);
        call.State = 0;
        Scene.PetCommond(call);
        Assert.Null(LeaderSprite.Pet);
        Assert.False(Scene.RemoveWaitingLoadPet(80));
    }

    [Fact]
    public void Npc_disappears_after_its_quest()
    {
        var row = new NPCInfoVO { ID = 30, SName = "Rowan", Function = "Elder", NameShow = 1, GatherCondition = "100,0" };
        (ConfigNPCs.NPCVODict[30], Leader.CompletedMainTaskID) = (row, 99);
        Assert.False(Scene.AddNewNPC(row, 350, 250, 2, 0, "Rowan"));
        Assert.True(Scene.AddNewNPC(row, 350, 250, 1, 0, "Rowan"));
        var npc = ObjectsManager.FindSprite(GScene.FirstNpcID + 30)!;
        Assert.Equal(("Elder\nRowan", "Rowan"), (npc.ShowName, npc.VSName));
        Leader.IsFlashPlayer = 1;
        Assert.False(Scene.DelNpc(30, 1));
        Leader.IsFlashPlayer = 0;
        Assert.True(Scene.DelNpc(30, 1));
        Leader.CompletedMainTaskID = 100;
        Assert.False(Scene.AddNewNPC(row, 350, 250, 1, 0, "Rowan"));
        row.GatherCondition = "100,2";
        Assert.True(Scene.AddNewNPC(row, 350, 250, 1, 0, "Rowan"));
        Assert.True(ObjectsManager.FindSprite(GScene.FirstNpcID + 30)!.IsGatherStateModel);
    }

    [Fact]
    public void Gather_prompt_follows_the_nearest_object()
    {
        var offers = new List<(bool, int?, CaijiTypes)>();
        PlayZoneFacade.ShowCaiJiHanderBtn = (show, sprite, kind) => offers.Add((show, sprite?.RoleID, kind));
        try
        {
            Scene.ShowPackUpHanderAraoundCaiJi();
            var herb = LoadMonster(new MonsterVO { MonsterType = 1101, ConstDir = -1 }, new MonsterData());
            Scene.ShowPackUpHanderAraoundCaiJi();
            herb.Coordinate = Cell(12, 12);
            Global.Data.CangBaoTuPoint = new RoadItem { MapID = 1, ToPos = Cell(2, 2) };
            Scene.ShowPackUpHanderAraoundCaiJi();
            Assert.Equal([(false, null, CaijiTypes.None), (true, Monster, CaijiTypes.None), (true, null, CaijiTypes.XunBao)], offers);
        }
        finally
        {
            PlayZoneFacade.ShowCaiJiHanderBtn = null;
        }
    }

    [Fact]
    public void Head_icons_change_only_with_their_content()
    {
        var boxes = new List<int> { 3, 1 };
        Scene.UpdateMyHeadBox(boxes);
        Scene.UpdateMyHeadBox([1, 3]);
        Assert.Same(boxes, LeaderSprite.ListHeadBox);
        Scene.UpdateMyHeadBox(null);
        Assert.Empty(LeaderSprite.ListHeadBox);
    }

    private GSprite LoadMonster(MonsterVO? row, MonsterData record)
    {
        if (row != null) (row.ID, ConfigMonsters.MonsterXmlNode[1]) = (1, row);
        record.RoleID = Monster;
        record.ExtensionID = 1;
        record.LifeV = 5;
        record.MaxLifeV = 9;
        Global.Data.SystemMonsters[Monster] = record;
        Scene.ToLoadMonster(record, 350, 250, 3);
        return ObjectsManager.FindSprite(Monster)!;
    }

    /// <summary>Creates a missing model file, and lets time pass until it is requested again.</summary>
    private static void CreateModel(string model, string name, string folder = "Equip")
    {
        var file = $"{Device.StreamingAssetsPath}/{folder}/{model}.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleWriter.Write([(model + ".prefab",
            Encoding.UTF8.GetBytes($"<Object name='{name}'><Object name='zuoqi'/></Object>"))]));
        for (var frame = 0; frame < 250; frame++)
        {
            GameLoop.Step(0.05);
            DispatcherTimerDriver.ExecuteTimers();
        }
        FinishLoading();
    }

    private static void FinishLoading()
    {
        while (QdResourceManager.mLoaderWaitingQueue.Count + QdResourceManager.DownloadingWWWs.Count > 0) GameLoop.Step(0.01);
    }

    private void RemovePlayer(params string[] models)
    {
        Scene.ServerRoleLeave(Player);
        foreach (var model in models) QdResourceManager.Instance.ForceRemoveCache("Equip/" + model);
    }

    private (GSprite Sprite, RoleData Role) LoadPlayer(RoleData role)
    {
        role.RoleID = Player;
        role.LifeV = 5;
        role.MaxLifeV = 5;
        Global.Data.OtherRoles[Player] = role;
        Scene.ToLoadOtherRole(role, 350, 250, 0, 0);
        return (ObjectsManager.FindSprite(Player)!, role);
    }
}
