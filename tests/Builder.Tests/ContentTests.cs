using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Realms.World;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The game's own content, read with the code of the client and the server.</summary>
public sealed class ContentTests
{
    public ContentTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void Every_text_has_an_English_translation() => Assert.Empty(MissingTranslations.Find(GamePackage.Content));

    [Fact]
    public void Tables_for_entering_the_world_have_rows()
    {
        Assert.NotEmpty(ConfigMonsters.MonsterXmlNode);
        Assert.NotEmpty(ConfigTasks.TaskXmlNodeDict);
        Assert.NotEmpty(ConfigTasks.TaskZhangJieXmlNodeDict);
        Assert.NotEmpty(ConfigNPCs.NPCVODict);
        Assert.NotEmpty(ConfigGoods.GoodsXmlNodeDict);
        Assert.NotEmpty(ConfigSettings.GetSettingsMapVODict());
        Assert.All([0, 1, 2],
            static occupation => Assert.InRange(ConfigMagicInfos.GetMaigcInfoVODict().Values.Count(row => row.ToOcuupation == occupation),
                5, int.MaxValue));
        Assert.NotNull(ConfigDecoration.GetDecorationVOByCode(72));
        Assert.NotNull(ConfigCWInFo.Instance.GetCWInFoVODataById(1));
        Assert.Single(ConfigSheZhiGoods.Instance.ListSheZhiGoodsVOCfg!);
        Assert.Equal(7, ConfigFuBen.GetFuMapCodeByFBID(7));
        Assert.NotEmpty(ConfigChengJiu.GetChengJiuTabVOList());
        Assert.NotEmpty(ConfigChengJiu.GetChengJiuVOListByID(1)!);
        Assert.Equal(Global.GetLang("背包已满"), LangVO.GetContent(100014));
    }

    /// <summary>Without some of these values, heroes do not move or find no enemies.</summary>
    [Theory]
    [InlineData("MoveSpeedPer TongYongSkill MoRenWuQi SJDecoration ZBShiQuCategoriy EquipStarMax FaBuCD LowPowerTime")]
    [InlineData("AutoGuaJi TurnZhanDou JiNengFanWei JiNengTongXin TingDunTime ShiQuTime DingDianShiQu QuanPingShiQu QuanDiTuShiQu")]
    [InlineData("GuaJiDingDian GuaJiQuanPing GuaJiDiTu YaoGanBanJing MapLiKaiQueRen FirstMainTaskID WeiYiSkill BackWeiYiSkill")]
    public void Parameters_for_movement_and_combat_have_values(string names) =>
        Assert.All(names.Split(' '), static name => Assert.False(string.IsNullOrEmpty(ConfigSystemParam.GetSystemParamByName(name)), name));

    /// <summary>Recycled items are lost, so a filter must match exactly the items that its label names.</summary>
    [Theory]
    [InlineData("普通", 0)]
    [InlineData("优秀", 1)]
    [InlineData("精良", 2)]
    [InlineData("史诗", 3)]
    public void Recycling_filter_matches_exactly_the_gear_of_its_quality(string filterName, int quality)
    {
        var filters = new SVSettingData(1);
        filters.Init(HuiShouSettingType.BagSetting);
        foreach (var row in ConfigBeiBaoHuiShouShaiXuan.Instance.GetBeiBaoHuiShouShaiXuanVODataById(1)!
            .Where(static row => row.Type == FilterOptionRow.GradeFilter))
            filters.jieDic[row.CanShu] = row.Name == filterName;
        var gear = ConfigGoods.GoodsXmlNodeDict.Values.Where(static row =>
            ConfigSystemParam.IsConfigByPZTypeCategoriys(ConfigSystemParam.ZBShiQuCategoriy, row.Categoriy)).ToList();
        Assert.All(gear, row => Assert.Equal(row.GoodsQuality == quality, new LocalAutoFightData()
            .GetIsHuiShouData(new GoodsData(), row, new() { [1] = filters }, (int)HuiShouSettingType.BagSetting)));
        Assert.Contains(gear, row => row.GoodsQuality == quality);
    }

    [Theory]
    [InlineData(0, "M")]
    [InlineData(1, "W")]
    public void Hero_has_an_animation_for_every_skill(int sex, string sexPrefix)
    {
        var root = Resources.Load<SceneObject>("Prefabs/SpriteRoot")!;
        Assert.Equal((0, true, true),
            (root.Transform.ChildCount, root.GetComponent<BoxCollider>() != null, root.GetComponent<OwnerTypeManager>() != null));
        var controller = Resources.Load<AnimatorController>($"Skeleton/Anim/{sex}/0/Controller")!;
        Assert.Equal((sexPrefix + "_D_Stand", true), (controller.Clips[0].Name, controller.Clips[0].Loop));
        var skills = ConfigMagicInfos.GetMaigcInfoVODict().Values
            .Where(static skill => skill is { ToOcuupation: 0 or 1 or 2, SkillAction: not (null or "") });
        Assert.All(skills, skill => Assert.NotNull(controller.Find($"{sexPrefix}_T_{skill.SkillAction}")));
    }

    /// <summary>The rings under a target, and the glow of healing, poison and a new level.</summary>
    [Theory]
    [InlineData(25)]
    [InlineData(26)]
    [InlineData(30)]
    [InlineData(31)]
    [InlineData(72)]
    public void Ground_effect_moves_with_its_sprite(int effect)
    {
        var name = ConfigDecoration.GetDecorationVOByCode(effect)!.ResName;
        var bundle = KyAssetBundleLoader.Open($"Decoration/{name}.awb")!;
        Assert.All(bundle.Load<SceneObject>(name)!.GetComponentsInChildren<ParticleSystem>(includeInactive: true),
            static particles => Assert.True(particles.IsLocal || particles.Facing != ParticleFacing.Ground));
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>Regression: the ring under the target flashed once a second, and its arrows jumped, because a new particle appeared before
    /// the last one was gone.</summary>
    [Fact]
    public void Particle_that_overlaps_its_successor_fades_in_and_out()
    {
        foreach (var file in Directory.GetFiles(Device.StreamingAssetsPath + "/Decoration", "*.awb"))
        {
            var bundle = Bundle.Open(file)!;
            Assert.All(bundle.LoadAll<SceneObject>()
                .SelectMany(static effect => effect.GetComponentsInChildren<ParticleSystem>(includeInactive: true)), particles =>
                Assert.True(!particles.Loop || particles.Rate > 0 || particles.StartLife.Y <= particles.Duration
                    || particles.Colors is [{ A: 0 }, .., { A: 0 }], $"{bundle.Name}/{particles.Host.Name}"));
            bundle.Unload(withLoadedAssets: true);
        }
    }

    /// <summary>Regression: the hand of a saluting guard jumped from his chest to his chin. In one frame, a hand turns by less than
    /// 45°.</summary>
    [Fact]
    public void Hands_of_NPCs_do_not_jump_during_gestures()
    {
        const float FrameTime = 1 / 60f;
        var minCosine = MathF.Cos(MathF.PI / 4);
        var jumps = new List<string>();
        foreach (var file in Directory.GetFiles(Device.StreamingAssetsPath + "/NPC", "*.awb"))
        {
            var bundle = Bundle.Open(file)!;
            var model = bundle.Load<Model>("body.glb")!;
            var skeleton = SceneObject.Instantiate(model.Prototype).GetComponentInChildren<Skeleton>(includeInactive: true)!;
            var rig = skeleton.Rig!;
            foreach (var clip in model.Clips)
                foreach (var side in rig.IndexOf("fingers_l") < 0 ? [] : new[] { "_l", "_r" })
                {
                    Vector3? lastDirection = null;
                    for (var time = 0f; time < clip.Length; time += FrameTime)
                    {
                        skeleton.ResetPose();
                        clip.Sample(time, rig, skeleton.Pose);
                        skeleton.Apply();
                        var direction = Vector3.Normalize(PlaceOf("fingers" + side) - PlaceOf("hand" + side));
                        if (lastDirection is { } last && Vector3.Dot(last, direction) < minCosine)
                            jumps.Add($"{bundle.Name} {clip.Name}{side} at {time:0.00}: {Vector3.Dot(last, direction):0.00}");
                        lastDirection = direction;
                    }
                }
            bundle.Unload(withLoadedAssets: true);

            Vector3 PlaceOf(string bone)
            {
                var joint = Array.FindIndex(rig.Joints, joint => rig.Names[joint] == bone);
                Assert.True(Matrix4x4.Invert(rig.Bindings[joint], out var rest));
                return Vector3.Transform(rest.Translation, skeleton.Palette[joint]);
            }
        }
        Assert.True(jumps.Count == 0, string.Join('\n', jumps));
    }

    [Fact]
    public void GM_tools_have_markers_for_cells()
    {
        Assert.NotNull(Resources.Load<SceneObject>("Test/TestRedCube"));
        Assert.NotNull(Resources.Load<SceneObject>("Test/TestCude")!.Transform.GetChild(0).Host.GetComponent<BatchesText>());
    }

    [Fact]
    public void Gear_has_a_slot_named_attributes_and_a_star_rating()
    {
        var gear = ConfigGoods.GoodsXmlNodeDict.Values.Where(static row => Global.IsEquip(row.ID)).ToList();
        Assert.All(gear, static row => Assert.InRange(Global.GetEquipPositionMySelf(new GoodsData { GoodsID = row.ID }), 0, 12));
        Assert.All(gear, static row => Assert.All(ExtPropIndexes.GetPropTexts(row.EquipProps, 1, row.ToOccupation),
            static text => Assert.Matches("^\\[\\w+\\][^:]+:", text)));
        Assert.All([1, 2, 3, 4, 5], static group => Assert.InRange(Super.GetEquipStar(new GoodsData { ExcellenceInfo = group }), 1, 5));
    }

    /// <summary>Auto-fight casts skills with AutouUseType 0 to 2 at enemies. The others need a team mate or a special moment. The cooldown
    /// of potions is in seconds.</summary>
    [Fact]
    public void Auto_fight_casts_no_support_skill_at_enemies()
    {
        Assert.All(ConfigMagicInfos.GetMaigcInfoVODict().Values
            .Where(static row => row.TargetType == 2), static row => Assert.InRange(row.AutouUseType, 3, 4));
        Assert.All(ConfigGoods.GoodsXmlNodeDict.Values
            .Where(static row => row.PickUpType == 4), static row => Assert.InRange(row.CDTime, 1, 60));
    }

    [Fact]
    public void Crafted_item_can_be_used_at_the_level_of_its_recipe()
    {
        var gameData = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        Assert.All(gameData.Recipes.Values,
            recipe => Assert.True(recipe.MinLevel >= gameData.Items[recipe.Result.ItemID].RequiredLevel, $"recipe {recipe.ID}"));
    }

    /// <summary>A player must not sell a product for more than he pays for all its materials. Gathered materials may bring a
    /// profit.</summary>
    [Fact]
    public void Crafting_from_bought_materials_makes_no_profit()
    {
        var gameData = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        var cheapestPrices = gameData.ShopItems.Values.GroupBy(static offer => offer.Stack.ItemID)
            .ToDictionary(static offers => offers.Key, static offers => offers
                .Min(static offer => (double)offer.Price / offer.Stack.Count));
        // The product of one recipe may be the material of another, so this is repeated until all prices are known.
        foreach (var recipe in Enumerable.Repeat(gameData.Recipes.Values, gameData.Recipes.Count).SelectMany(static recipes => recipes))
        {
            List<ItemStack> materials = recipe.ReplacedGear == 0
                ? recipe.Materials
                : [.. recipe.Materials, new ItemStack(recipe.ReplacedGear, 1, 0)];
            if (!materials.Exists(material => cheapestPrices.ContainsKey(material.ItemID)))
                continue;
            var cost = recipe.Coins + materials
                .Sum(material => material.Count * cheapestPrices.GetValueOrDefault(material.ItemID,
                    gameData.Items[material.ItemID].SellPrice));
            Assert.True(cost >= gameData.Items[recipe.Result.ItemID].SellPrice * recipe.Result.Count, $"recipe {recipe.ID} costs {cost}");
            cheapestPrices[recipe.Result.ItemID] = Math.Min(cost, cheapestPrices.GetValueOrDefault(recipe.Result.ItemID, cost));
        }
        Assert.All(gameData.ShopItems.Values,
            offer => Assert.True(offer.Price >= gameData.Items[offer.Stack.ItemID].SellPrice * offer.Stack.Count, $"offer {offer.ID}"));
    }

    /// <summary>Players may be reading their next quest, waiting for a team mate or reviving when they arrive.</summary>
    [Fact]
    public void Monsters_do_not_attack_heroes_who_have_just_arrived()
    {
        var gameData = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        foreach (var gate in gameData.Maps.Values.SelectMany(static map => map.Gates.Values))
            foreach (var spawn in gameData.Maps[gate.TargetMap].Spawns)
                Assert.True(gameData.Monsters[spawn.MonsterID].AggroRadius == 0
                    || gate.Arrival.DistanceTo(spawn.Position) > spawn.Radius + gameData.Monsters[spawn.MonsterID].AggroRadius,
                    $"monster {spawn.MonsterID} attacks heroes who arrive on map {gate.TargetMap}");
    }

    /// <summary>Otherwise the player would complete the quest before he has read it, or die at its goal.</summary>
    [Fact]
    public void Place_to_find_is_away_from_its_NPCs_and_from_bosses()
    {
        var gameData = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        foreach (var quest in gameData.Quests.Values.Where(static quest => quest.FirstGoal.Kind == Goal.Find))
        {
            var goal = quest.FirstGoal;
            var map = gameData.Maps[quest.FirstGoal.MapCode];
            int[] questNpcs = [quest.GiverNpc, gameData.Quests.GetValueOrDefault(quest.PreviousQuest)?.EnderNpc ?? 0];
            Assert.All(map.Npcs.Where(one => questNpcs.Contains(one.ID)),
                one => Assert.True(one.Position.DistanceTo(goal.Position) > goal.Radius + ArrivalAction.InteractionRange,
                    $"the goal of quest {quest.ID} is beside the NPC {one.ID}"));
            Assert.All(map.Spawns.Where(spawn => gameData.Monsters[spawn.MonsterID] is { IsEliteOrBoss: true, AggroRadius: > 0 }),
                spawn => Assert.True(
                    spawn.Position.DistanceTo(goal.Position) > spawn.Radius + gameData.Monsters[spawn.MonsterID].AggroRadius,
                    $"monster {spawn.MonsterID} attacks heroes at the goal of quest {quest.ID}"));
        }
    }

    /// <summary>Regression: the Spider Queen followed players to Vero and killed them while they talked to him.</summary>
    [Fact]
    public void Elites_and_bosses_do_not_follow_heroes_to_NPCs_with_quests()
    {
        var gameData = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        var people = gameData.Quests.Values.SelectMany(static quest => new[] { quest.GiverNpc, quest.EnderNpc }).ToHashSet();
        foreach (var map in gameData.Maps.Values)
            foreach (var spawn in map.Spawns.Where(spawn => gameData.Monsters[spawn.MonsterID].IsEliteOrBoss))
            {
                var leash = new LeashArea(gameData.Monsters[spawn.MonsterID], new(map, static () => 0, gameData.FindDungeon(map.Code)),
                    spawn);
                Assert.All(map.Npcs.Where(npc => people.Contains(npc.ID)), npc =>
                    Assert.True(leash.DistanceToEdge(npc.Position) < -ArrivalAction.TalkRange, $"{spawn.MonsterID} comes to {npc.ID}"));
            }
    }

    /// <summary>Regression: an errand across three maps gave as much experience as one monster.</summary>
    [Fact]
    public void Errands_to_other_maps_give_at_least_the_experience_of_three_monsters()
    {
        var gameData = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        var common = gameData.Monsters.Values.Where(static monster => monster is { CanFight: true, IsEliteOrBoss: false }).ToList();
        foreach (var quest in gameData.Quests.Values
            .Where(static quest => quest is { FirstGoal.Kind: Goal.Talk or Goal.Find, SecondGoal.Count: 0 }))
        {
            var maps = gameData.Maps.Values.Where(map => map.Npcs.Exists(npc => npc.ID == quest.GiverNpc || npc.ID == quest.EnderNpc)
                || quest.FirstGoal.MapCode == map.Code);
            if (maps.Count() < 2)
                continue;
            var monster = common.Where(monster => monster.Level <= quest.MinLevel).MaxBy(static monster => monster.Level)!;
            Assert.True(quest.Experience >= 3 * monster.Experience,
                $"{quest.ID} gives {quest.Experience}, one {monster.ID} {monster.Experience}");
        }
    }

    [Fact]
    public void Every_map_has_its_files_and_gates_in_both_directions()
    {
        var gates = ConfigMapTeleports.Instance.ListMapTeleportsVOCfg!;
        Assert.All(gates, gate => Assert.Contains(gates, back => back.MapCode == gate.To && back.To == gate.MapCode));
        foreach (var map in ConfigSettings.GetSettingsMapVODict().Values)
        {
            var grid = Bundle.Open($"{Device.StreamingAssetsPath}/MapConfig/MapConfig{map.PicCode}.awb")!;
            var cells = grid.Load<TextAsset>("obs.bytes")!.Bytes;
            Assert.Equal(9 + BitConverter.ToInt32(cells) * BitConverter.ToInt32(cells, 4), cells.Length);
            grid.Unload(withLoadedAssets: true);
            Assert.NotEmpty(XmlManager.GetGameMapSettingsXml(map.Code, "teleports.xml")!.ElementEx("Teleports")!.Elements());
            var scenery = Bundle.Open($"{Device.StreamingAssetsPath}/Map/{map.ResName}")!;
            Assert.NotNull(scenery.Load<SceneObject>(Path.GetFileNameWithoutExtension(map.ResName)));
            scenery.Unload(withLoadedAssets: true);
        }
        foreach (var image in ConfigSettings.GetSettingsMapVODict().Keys.Append(0).Select(ConfigSettings.GetLoadingImage))
        {
            var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/{PathUtils.GetImageAssetBnudleName(image)}")!;
            Assert.Equal(1600, bundle.Load<Texture2D>(PathUtils.GetImageAssetBundleName(image))!.Width);
            bundle.Unload(withLoadedAssets: true);
        }
    }

    [Fact]
    public void Every_map_change_error_has_a_message()
    {
        foreach (var reason in typeof(GameServer.Logic.MapChangeErrorCode).GetFields()
            .Select(static field => (int)field.GetRawConstantValue()!))
            Assert.True(GameServer.Logic.MapChangeErrorCode.GetErrMsg(reason).Length > 0, $"{reason}");
    }

    [Theory]
    [InlineData("man", "M_T_")]
    [InlineData("woman", "W_T_")]
    public void Table_of_clip_lengths_matches_the_hero_models(string body, string prefix)
    {
        var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/Equip/{body}.awb")!;
        var clips = bundle.Load<Model>("body.glb")!.Clips.ToDictionary(static clip => clip.Name, static clip => clip.Length);
        ConfigAnimationClip.GetClipLength("");
        var rows = ConfigAnimationClip.AnimClipList.FindAll(row => row.AnimName.StartsWith(prefix, StringComparison.Ordinal));
        Assert.NotEmpty(rows);
        Assert.All(rows, row => Assert.Equal(clips[row.AnimName], row.Length, 0.01f));
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>Regression: the wings went on flapping after the hero had died while running.</summary>
    [Theory]
    [InlineData("Run", GActions.Run, "Run")]
    [InlineData("Die", GActions.Death, "Stand")]
    [InlineData("zuoxia", GActions.Zuoxia, "Stand")]
    public void Wings_follow_the_animation_of_their_wearer(string clipName, GActions action, string expectedClip)
    {
        var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/Equip/wings_feather.awb")!;
        var wingsModel = SceneObject.Instantiate(bundle.Load<SceneObject>("wings_feather.prefab")!);
        var animator = wingsModel.GetComponentInChildren<Animator>()!;
        var control = wingsModel.AddComponent<RoleWingAnimationController>();
        control.Init(new GSprite());
        control.PlayAnimation("Run", GActions.Run);
        animator.Evaluate(1);
        control.PlayAnimation(clipName, action);
        animator.Evaluate(1);
        Assert.Equal(animator.Controller!.Find(expectedClip)!.Length, animator.CurrentClip!.Length);
        EngineObject.DestroyNow(wingsModel);
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>In front of a red back with a white mane, neither the red name nor the health bar below it could be read.</summary>
    [Fact]
    public void Nameplate_is_above_the_back_of_its_monster() =>
        Assert.All(ConfigMonsters.MonsterXmlNode.Values.Where(static row => row.MonsterType is 101 or 301 or 401), static row =>
        {
            var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/Monster/{row.ResName}.awb")!;
            var body = SceneObject.Instantiate(bundle.Load<Model>("body.glb")!.Prototype);
            var backHeight = body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true)
                .SelectMany(static renderer => renderer.Mesh!.Positions)
                .Where(static point => new Vector2(point.X, point.Z).Length() < 0.25f)
                    .Max(static point => point.Y) * (row.Scale > 0 ? row.Scale : 1);
            SceneObject.DestroyNow(body);
            bundle.Unload(withLoadedAssets: true);
            var name = Nameplates.GetHeight(new GSprite { SpriteType = GSpriteTypes.Monster, MonsterNameHeight = row.Height });
            Assert.True(name > backHeight + 0.1,
                $"the nameplate of monster {row.ID} is at {name:0.00} m, but its back at {backHeight:0.00} m");
        });

    /// <summary>If the target is in a dungeon, the route ends at the gate of the dungeon.</summary>
    [Fact]
    public void Route_of_every_quest_ends_at_its_target_or_dungeon_gate()
    {
        var gates = ConfigMapTeleports.Instance.ListMapTeleportsVOCfg!;
        Assert.All(ConfigTasks.GetTaskVOList(), quest =>
        {
            Super.GetTaskTargetID(quest, 1, out _, out var map, out _, out _, out _, true, out _, out _);
            Assert.True(map == quest.TargetMapCode1
                || gates.Exists(gate => gate.MapCode == map && gate.To == quest.TargetMapCode1), $"{quest.ID} leads to map {map}");
        });
    }
}
