using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Realms.World;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The game's own content: it builds without a complaint, and the client finds in it what it asks for.</summary>
public sealed class ContentTests
{
    public ContentTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void Whoever_plays_in_English_meets_no_other_language() => Assert.Empty(MissingTranslations.Find(GamePackage.Content));

    [Fact]
    public void Every_table_of_the_road_into_the_world_is_there()
    {
        Assert.NotEmpty(ConfigMonsters.MonsterXmlNode);
        Assert.NotEmpty(ConfigTasks.TaskXmlNodeDict);
        Assert.NotEmpty(ConfigTasks.TaskZhangJieXmlNodeDict);
        Assert.NotEmpty(ConfigNPCs.NPCVODict);
        Assert.NotEmpty(ConfigGoods.GoodsXmlNodeDict);
        Assert.NotEmpty(ConfigSettings.GetSettingsMapVODict());
        Assert.All([0, 1, 2], static occupation => Assert.InRange(ConfigMagicInfos.GetMaigcInfoVODict().Values.Count(row => row.ToOcuupation == occupation), 5, int.MaxValue));
        Assert.NotNull(ConfigDecoration.GetDecorationVOByCode(72));
        Assert.NotNull(ConfigCWInFo.Instance.GetCWInFoVODataById(1));
        Assert.Single(ConfigSheZhiGoods.Instance.ListSheZhiGoodsVOCfg!);
        Assert.Equal(7, ConfigFuBen.GetFuMapCodeByFBID(7));
        Assert.NotEmpty(ConfigChengJiu.GetChengJiuTabVOList());
        Assert.NotEmpty(ConfigChengJiu.GetChengJiuVOListByID(1)!);
        Assert.Equal(Global.GetLang("背包已满"), LangVO.GetContent(100014));
    }

    /// <summary>These hurt when they are missing: who walks stands still, who fights finds nobody.</summary>
    [Theory]
    [InlineData("MoveSpeedPer TongYongSkill MoRenWuQi SJDecoration ZBShiQuCategoriy EquipStarMax FaBuCD LowPowerTime")]
    [InlineData("AutoGuaJi TurnZhanDou JiNengFanWei JiNengTongXin TingDunTime ShiQuTime DingDianShiQu QuanPingShiQu QuanDiTuShiQu")]
    [InlineData("GuaJiDingDian GuaJiQuanPing GuaJiDiTu YaoGanBanJing MapLiKaiQueRen FirstMainTaskID WeiYiSkill BackWeiYiSkill")]
    public void Parameters_have_values(string names) =>
        Assert.All(names.Split(' '), static name => Assert.False(string.IsNullOrEmpty(ConfigSystemParam.GetSystemParamByName(name)), name));

    /// <summary>What is recycled is gone, so a filter must name exactly the gear that its label says.</summary>
    [Theory]
    [InlineData("普通", 0)]
    [InlineData("优秀", 1)]
    [InlineData("精良", 2)]
    [InlineData("史诗", 3)]
    public void A_ticked_grade_recycles_all_gear_of_that_colour_and_no_other(string label, int quality)
    {
        var filters = new SVSettingData(1);
        filters.Init(HuiShouSettingType.BagSetting);
        foreach (var row in ConfigBeiBaoHuiShouShaiXuan.Instance.GetBeiBaoHuiShouShaiXuanVODataById(1)!.Where(static row => row.Type == FilterOptionRow.GradeFilter))
            filters.jieDic[row.CanShu] = row.Name == label;
        var gear = ConfigGoods.GoodsXmlNodeDict.Values.Where(static row =>
            ConfigSystemParam.IsConfigByPZTypeCategoriys(ConfigSystemParam.ZBShiQuCategoriy, row.Categoriy)).ToList();
        Assert.All(gear, row => Assert.Equal(row.GoodsQuality == quality, new LocalAutoFightData()
            .GetIsHuiShouData(new GoodsData(), row, new() { [1] = filters }, (int)HuiShouSettingType.BagSetting)));
        Assert.Contains(gear, row => row.GoodsQuality == quality);
    }

    [Theory]
    [InlineData(0, "M")]
    [InlineData(1, "W")]
    public void Whoever_comes_onto_a_map_finds_a_root_and_a_movement_for_each_skill(int sex, string letter)
    {
        var root = Resources.Load<SceneObject>("Prefabs/SpriteRoot")!;
        Assert.Equal((0, true, true), (root.Transform.ChildCount, root.GetComponent<BoxCollider>() != null, root.GetComponent<OwnerTypeManager>() != null));
        var moves = Resources.Load<AnimatorController>($"Skeleton/Anim/{sex}/0/Controller")!;
        Assert.Equal((letter + "_D_Stand", true), (moves.Clips[0].Name, moves.Clips[0].Loop));
        var skills = ConfigMagicInfos.GetMaigcInfoVODict().Values.Where(static skill => skill is { ToOcuupation: 0 or 1 or 2, SkillAction: not (null or "") });
        Assert.All(skills, skill => Assert.NotNull(moves.Find($"{letter}_T_{skill.SkillAction}")));
    }

    /// <summary>Rings of the chosen, and the light of life, poison and a new level: who runs on takes them along.</summary>
    [Theory]
    [InlineData(25)]
    [InlineData(26)]
    [InlineData(30)]
    [InlineData(31)]
    [InlineData(72)]
    public void What_lies_under_somebody_goes_with_him(int effect)
    {
        var name = ConfigDecoration.GetDecorationVOByCode(effect)!.ResName;
        var bundle = KyAssetBundleLoader.Open($"Decoration/{name}.awb")!;
        Assert.All(bundle.Load<SceneObject>(name)!.GetComponentsInChildren<ParticleSystem>(includeInactive: true),
            static part => Assert.True(part.IsLocal || part.Facing != ParticleFacing.Ground));
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>The ring under the chosen foe flashed once a second, and its arrows jumped back: a new one had come while the old one was there.</summary>
    [Fact]
    public void What_is_shown_anew_over_itself_fades_in_and_out()
    {
        foreach (var file in Directory.GetFiles(Device.StreamingAssetsPath + "/Decoration", "*.awb"))
        {
            var bundle = Bundle.Open(file)!;
            Assert.All(bundle.LoadAll<SceneObject>().SelectMany(static effect => effect.GetComponentsInChildren<ParticleSystem>(includeInactive: true)), part =>
                Assert.True(!part.Loop || part.Rate > 0 || part.StartLife.Y <= part.Duration || part.Colors is [{ A: 0 }, .., { A: 0 }], $"{bundle.Name}/{part.Host.Name}"));
            bundle.Unload(withLoadedAssets: true);
        }
    }

    /// <summary>The guard saluted, and his fist leapt from his chest to his chin: in one picture a hand turns by less than half a right angle.</summary>
    [Fact]
    public void Villagers_hands_do_not_leap_in_a_gesture()
    {
        const float Moment = 1 / 60f;
        var leap = MathF.Cos(MathF.PI / 4);
        var leaps = new List<string>();
        foreach (var file in Directory.GetFiles(Device.StreamingAssetsPath + "/NPC", "*.awb"))
        {
            var bundle = Bundle.Open(file)!;
            var model = bundle.Load<Model>("body.glb")!;
            var skeleton = SceneObject.Instantiate(model.Prototype).GetComponentInChildren<Skeleton>(includeInactive: true)!;
            var rig = skeleton.Rig!;
            foreach (var clip in model.Clips)
                foreach (var side in rig.IndexOf("fingers_l") < 0 ? [] : new[] { "_l", "_r" })
                {
                    Vector3? before = null;
                    for (var at = 0f; at < clip.Length; at += Moment)
                    {
                        skeleton.ResetPose();
                        clip.Sample(at, rig, skeleton.Pose);
                        skeleton.Apply();
                        var points = Vector3.Normalize(PlaceOf("fingers" + side) - PlaceOf("hand" + side));
                        if (before is { } last && Vector3.Dot(last, points) < leap) leaps.Add($"{bundle.Name} {clip.Name}{side} at {at:0.00}: {Vector3.Dot(last, points):0.00}");
                        before = points;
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
        Assert.True(leaps.Count == 0, string.Join('\n', leaps));
    }

    [Fact]
    public void Masters_see_marks_over_cells_and_a_number_on_those_that_are_free()
    {
        Assert.NotNull(Resources.Load<SceneObject>("Test/TestRedCube"));
        Assert.NotNull(Resources.Load<SceneObject>("Test/TestCude")!.Transform.GetChild(0).Host.GetComponent<BatchesText>());
    }

    [Fact]
    public void Gear_has_a_place_in_the_grid_named_attributes_and_stars_to_be_had()
    {
        var gear = ConfigGoods.GoodsXmlNodeDict.Values.Where(static row => Global.IsEquip(row.ID)).ToList();
        Assert.All(gear, static row => Assert.InRange(Global.GetEquipPositionMySelf(new GoodsData { GoodsID = row.ID }), 0, 12));
        Assert.All(gear, static row => Assert.All(ExtPropIndexes.GetPropTexts(row.EquipProps, 1, row.ToOccupation), static text => Assert.Matches("^\\[\\w+\\][^:]+:", text)));
        Assert.All([1, 2, 3, 4, 5], static group => Assert.InRange(Super.GetEquipStar(new GoodsData { ExcellenceInfo = group }), 1, 5));
    }

    /// <summary>Automatic play throws skills of the kinds 0 to 2 at monsters; the others wait for a friend in need or for their time.</summary>
    [Fact]
    public void What_helps_a_friend_is_not_thrown_at_foes_and_potions_come_back_within_seconds()
    {
        Assert.All(ConfigMagicInfos.GetMaigcInfoVODict().Values.Where(static row => row.TargetType == 2), static row => Assert.InRange(row.AutouUseType, 3, 4));
        Assert.All(ConfigGoods.GoodsXmlNodeDict.Values.Where(static row => row.PickUpType == 4), static row => Assert.InRange(row.CDTime, 1, 60));
    }

    [Fact]
    public void Whoever_has_something_made_can_wear_it_at_once()
    {
        var atlas = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        Assert.All(atlas.Recipes.Values, recipe => Assert.True(recipe.MinLevel >= atlas.Items[recipe.Result.ItemID].RequiredLevel, $"recipe {recipe.ID}"));
    }

    /// <summary>Who buys things and has something made of them never sells it for more. What lies in the woods may earn him something.</summary>
    [Fact]
    public void No_craftsman_makes_money_out_of_what_villagers_sell()
    {
        var atlas = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        var bought = atlas.ShopItems.Values.GroupBy(static offer => offer.Stack.ItemID)
            .ToDictionary(static offers => offers.Key, static offers => offers.Min(static offer => (double)offer.Price / offer.Stack.Count));
        // What is made of bought things goes into other things in turn.
        foreach (var recipe in Enumerable.Repeat(atlas.Recipes.Values, atlas.Recipes.Count).SelectMany(static recipes => recipes))
        {
            List<ItemStack> parts = recipe.ReplacedGear == 0 ? recipe.Materials : [.. recipe.Materials, new ItemStack(recipe.ReplacedGear, 1, 0)];
            if (!parts.Exists(part => bought.ContainsKey(part.ItemID)))
                continue;
            var cost = recipe.Coins + parts.Sum(part => part.Count * bought.GetValueOrDefault(part.ItemID, atlas.Items[part.ItemID].SellPrice));
            Assert.True(cost >= atlas.Items[recipe.Result.ItemID].SellPrice * recipe.Result.Count, $"recipe {recipe.ID} costs {cost}");
            bought[recipe.Result.ItemID] = Math.Min(cost, bought.GetValueOrDefault(recipe.Result.ItemID, cost));
        }
        Assert.All(atlas.ShopItems.Values, offer => Assert.True(offer.Price >= atlas.Items[offer.Stack.ItemID].SellPrice * offer.Stack.Count, $"offer {offer.ID}"));
    }

    /// <summary>He may read what is to do there, wait for a friend, or have fallen and wake there.</summary>
    [Fact]
    public void Whoever_arrives_in_a_land_is_not_hunted_before_he_takes_a_step()
    {
        var atlas = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        foreach (var gate in atlas.Maps.Values.SelectMany(static land => land.Gates.Values))
            foreach (var camp in atlas.Maps[gate.TargetMap].Spawns)
                Assert.True(atlas.Monsters[camp.MonsterID].AggroRadius == 0
                    || gate.Arrival.DistanceTo(camp.Position) > camp.Radius + atlas.Monsters[camp.MonsterID].AggroRadius, $"{camp.MonsterID} hunts whoever comes to land {gate.TargetMap}");
    }

    /// <summary>Else he has found it before he reads of it, or pays for a look with his life.</summary>
    [Fact]
    public void Whoever_is_sent_to_look_at_something_has_to_go_there_and_is_not_hunted_by_a_great_foe()
    {
        var atlas = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        foreach (var quest in atlas.Quests.Values.Where(static quest => quest.FirstGoal.Kind == Goal.Find))
        {
            var goal = quest.FirstGoal;
            var land = atlas.Maps[quest.FirstGoal.MapCode];
            int[] tellers = [quest.GiverNpc, atlas.Quests.GetValueOrDefault(quest.PreviousQuest)?.EnderNpc ?? 0];
            Assert.All(land.Npcs.Where(one => tellers.Contains(one.ID)),
                one => Assert.True(one.Position.DistanceTo(goal.Position) > goal.Radius + ArrivalAction.InteractionRange, $"{quest.ID} is done where {one.ID} tells of it"));
            Assert.All(land.Spawns.Where(camp => atlas.Monsters[camp.MonsterID] is { IsEliteOrBoss: true, AggroRadius: > 0 }),
                camp => Assert.True(camp.Position.DistanceTo(goal.Position) > camp.Radius + atlas.Monsters[camp.MonsterID].AggroRadius, $"{camp.MonsterID} hunts whoever does {quest.ID}"));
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
                var leash = new LeashArea(gameData.Monsters[spawn.MonsterID], new(map, static () => 0, gameData.FindDungeon(map.Code)), spawn);
                Assert.All(map.Npcs.Where(npc => people.Contains(npc.ID)), npc =>
                    Assert.True(leash.DistanceToEdge(npc.Position) < -ArrivalAction.TalkRange, $"{spawn.MonsterID} comes to {npc.ID}"));
            }
    }

    /// <summary>Regression: an errand across three maps gave as much experience as one monster.</summary>
    [Fact]
    public void Errands_to_other_maps_pay_at_least_as_much_as_three_monsters()
    {
        var gameData = GameData.Load(Path.Combine(Device.StreamingAssetsPath, "realm.awb"));
        var common = gameData.Monsters.Values.Where(static monster => monster is { CanFight: true, IsEliteOrBoss: false }).ToList();
        foreach (var quest in gameData.Quests.Values.Where(static quest => quest is { FirstGoal.Kind: Goal.Talk or Goal.Find, SecondGoal.Count: 0 }))
        {
            var maps = gameData.Maps.Values.Where(map => map.Npcs.Exists(npc => npc.ID == quest.GiverNpc || npc.ID == quest.EnderNpc)
                || quest.FirstGoal.MapCode == map.Code);
            if (maps.Count() < 2)
                continue;
            var monster = common.Where(monster => monster.Level <= quest.MinLevel).MaxBy(static monster => monster.Level)!;
            Assert.True(quest.Experience >= 3 * monster.Experience, $"{quest.ID} gives {quest.Experience}, one {monster.ID} {monster.Experience}");
        }
    }

    [Fact]
    public void Every_map_has_its_files_and_gates_lead_both_ways()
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
        foreach (var picture in ConfigSettings.GetSettingsMapVODict().Keys.Append(0).Select(ConfigSettings.GetLoadingImage))
        {
            var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/{PathUtils.GetImageAssetBnudleName(picture)}")!;
            Assert.Equal(1600, bundle.Load<Texture2D>(PathUtils.GetImageAssetBundleName(picture))!.Width);
            bundle.Unload(withLoadedAssets: true);
        }
    }

    [Fact]
    public void Whoever_may_not_go_somewhere_is_told_why()
    {
        foreach (var reason in typeof(GameServer.Logic.MapChangeErrorCode).GetFields().Select(static field => (int)field.GetRawConstantValue()!))
            Assert.True(GameServer.Logic.MapChangeErrorCode.GetErrMsg(reason).Length > 0, $"{reason}");
    }

    [Theory]
    [InlineData("man", "M_T_")]
    [InlineData("woman", "W_T_")]
    public void Actions_are_known_to_last_as_long_as_their_clips(string body, string prefix)
    {
        var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/Equip/{body}.awb")!;
        var clips = bundle.Load<Model>("body.glb")!.Clips.ToDictionary(static clip => clip.Name, static clip => clip.Length);
        ConfigAnimationClip.GetClipLength("");
        var told = ConfigAnimationClip.AnimClipList.FindAll(row => row.AnimName.StartsWith(prefix, StringComparison.Ordinal));
        Assert.NotEmpty(told);
        Assert.All(told, row => Assert.Equal(clips[row.AnimName], row.Length, 0.01f));
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>Who fell on the run lay there with wings that flew on.</summary>
    [Theory]
    [InlineData("Run", GActions.Run, "Run")]
    [InlineData("Die", GActions.Death, "Stand")]
    [InlineData("zuoxia", GActions.Zuoxia, "Stand")]
    public void Wings_come_to_rest_with_who_wears_them(string move, GActions action, string beat)
    {
        var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/Equip/wings_feather.awb")!;
        var wings = SceneObject.Instantiate(bundle.Load<SceneObject>("wings_feather.prefab")!);
        var animator = wings.GetComponentInChildren<Animator>()!;
        var control = wings.AddComponent<RoleWingAnimationController>();
        control.Init(new GSprite());
        control.PlayAnimation("Run", GActions.Run);
        animator.Evaluate(1);
        control.PlayAnimation(move, action);
        animator.Evaluate(1);
        Assert.Equal(animator.Controller!.Find(beat)!.Length, animator.CurrentClip!.Length);
        EngineObject.DestroyNow(wings);
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>Red words on a red back with a white mane are not read, nor the bar of life below them.</summary>
    [Fact]
    public void Names_hang_over_their_monsters_and_not_on_them() =>
        Assert.All(ConfigMonsters.MonsterXmlNode.Values.Where(static row => row.MonsterType is 101 or 301 or 401), static row =>
        {
            var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/Monster/{row.ResName}.awb")!;
            var body = SceneObject.Instantiate(bundle.Load<Model>("body.glb")!.Prototype);
            var back = body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true).SelectMany(static part => part.Mesh!.Positions)
                .Where(static point => new Vector2(point.X, point.Z).Length() < 0.25f).Max(static point => point.Y) * (row.Scale > 0 ? row.Scale : 1);
            SceneObject.DestroyNow(body);
            bundle.Unload(withLoadedAssets: true);
            var name = Nameplates.GetHeight(new GSprite { SpriteType = GSpriteTypes.Monster, MonsterNameHeight = row.Height });
            Assert.True(name > back + 0.1, $"the name of {row.ID} hangs at {name:0.00} m, and it is {back:0.00} m high");
        });

    /// <summary>The route to a dungeon's target ends with somebody at its gate, not on the other side of the world.</summary>
    [Fact]
    public void Every_quest_leads_to_its_target_or_to_the_gate_before_it()
    {
        var gates = ConfigMapTeleports.Instance.ListMapTeleportsVOCfg!;
        Assert.All(ConfigTasks.GetTaskVOList(), quest =>
        {
            Super.GetTaskTargetID(quest, 1, out _, out var map, out _, out _, out _, true, out _, out _);
            Assert.True(map == quest.TargetMapCode1 || gates.Exists(gate => gate.MapCode == map && gate.To == quest.TargetMapCode1), $"{quest.ID} leads to map {map}");
        });
    }
}
