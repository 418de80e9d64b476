using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What hangs over heads: where it stands, and what the kind of map and of role let it say.</summary>
public sealed class HeadPlateTests : PanelStage
{
    private const int Me = 200, Somebody = 7, OurGuild = 5;

    public HeadPlateTests()
    {
        Pack("UI/uiresources/prefabs/ui/nameplates.awb", Content("ui/Nameplates")
            .Select(static file => ("Assets/UIResources/Prefabs/UI/Nameplates/" + file.Path, file.Text.Replace("atlas=\"icons\" ", ""))));
        LangVO.ParseXMLToVO("<Config><Lang ID='10001046' Content='A stranger'/><Lang ID='5010009' Content='Capital'/></Config>", "Lang",
            "test");
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleID = Me, HangHuiID = OurGuild, WangDuGongHuiID = OurGuild };
    }

    public override void Dispose()
    {
        EngineObject.DestroyNow(HUDRootPanelMgr.Instance!.Host);
        Global.CurrentSceneUIClass = SceneUIClasses.Normal;
        GameInstance.Game.CurrentSession.roleData = null;
        Global.Data.FakeRoles.Clear();
        Preferences.ShowNames = false;
        ObjectsManager.Clear();
        Global.Data.CurrentTeamData = null;
        base.Dispose();
    }

    /// <summary>Where somebody stands or what became of him, and whether his plate is seen.</summary>
    [Theory]
    [InlineData("before", true)]
    [InlineData("behind", false)]
    [InlineData("hidden", false)]
    [InlineData("gone", false)]
    [InlineData("released", false)]
    [InlineData("looked at", true)]
    [InlineData("beside whom one looks at", false)]
    public void A_plate_is_seen_while_its_owner_is(string fate, bool isSeen)
    {
        var wolf = new SceneObject("wolf");
        wolf.Transform.Position = new Vector3(0, 0, fate == "behind" ? -10 : 10);
        var plate = Nameplates.Instance!.Get<HUDNpcInfo>(wolf, wolf.Transform, 1.7f)!;
        Assert.Same(plate, Nameplates.Instance.Get<HUDNpcInfo>(wolf, wolf.Transform, 1.7f));
        Step();
        if (fate == "hidden") wolf.SetActive(false);
        else if (fate == "gone") EngineObject.Destroy(wolf);
        else if (fate == "released") Nameplates.Instance.Release(wolf);
        else if (fate == "looked at") Global.MainCamera!.CloseUpTarget = wolf.Transform;
        else if (fate == "beside whom one looks at") Global.MainCamera!.CloseUpTarget = new SceneObject("villager").Transform;
        Step();
        Assert.Equal(isSeen, plate.Host.ActiveSelf);
        // Those that are free serve the next one.
        var boar = new SceneObject("boar");
        Assert.Equal(fate is "gone" or "released", Nameplates.Instance.Get<HUDNpcInfo>(boar, boar.Transform, 1) == plate);
    }

    /// <summary>Where somebody has fallen stands a lamp with his name.</summary>
    [Theory]
    [InlineData(GActions.Stand, Nameplates.NormalPriority, Nameplates.NoPlate)]
    [InlineData(GActions.Death, Nameplates.NoPlate, Nameplates.NormalPriority)]
    public void Either_the_fallen_or_his_lamp_has_the_name(GActions action, int own, int lamps)
    {
        var hero = ObjectsManager.SpriteList[Somebody] = new GSprite { RoleID = Somebody, SpriteType = GSpriteTypes.Other,
            VSName = "Mira" };
        var lamp = new GSprite { SpriteType = GSpriteTypes.FakeRole, FakeRoleType = FakeRoleTypes.MuBei, VSName = "Mira" };
        hero.Action = action;
        Assert.Equal((own, lamps), (Nameplates.GetPriority(hero), Nameplates.GetPriority(lamp)));
    }

    /// <summary>It would hang in the air where the head was, among the names of those who still fight.</summary>
    [Theory]
    [InlineData(MonsterTypes.Normal, GActions.Walk, Nameplates.LowPriority)]
    [InlineData(MonsterTypes.Normal, GActions.Death, Nameplates.NoPlate)]
    [InlineData(MonsterTypes.Boss, GActions.Walk, Nameplates.NormalPriority)]
    [InlineData(MonsterTypes.Boss, GActions.Death, Nameplates.NoPlate)]
    public void Who_wants_all_names_reads_none_over_the_dead(MonsterTypes type, GActions action, int weight)
    {
        Preferences.ShowNames = true;
        Assert.Equal(weight, Nameplates.GetPriority(new GSprite { SpriteType = GSpriteTypes.Monster, MonsterType = type,
            Action = action }));
    }

    [Fact]
    public void A_herb_has_a_name_while_a_quest_asks_for_it_and_nobody_has_picked_it()
    {
        const int Quest = 7, Kind = 501;
        var herb = new GSprite { SpriteType = GSpriteTypes.Monster, MonsterType = MonsterTypes.CaiJi, ExtensionID = Kind };
        Assert.Equal(Nameplates.NoPlate, Nameplates.GetPriority(herb));
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = 1, TargetNPC1 = Kind, TargetNum1 = 3 };
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Quest }];
        Assert.Equal(Nameplates.NormalPriority, Nameplates.GetPriority(herb));
        herb.Action = GActions.Death;
        Assert.Equal(Nameplates.NoPlate, Nameplates.GetPriority(herb));
        ConfigTasks.TaskXmlNodeDict.Remove(Quest);
    }

    [Theory]
    [InlineData("stands", true)]
    [InlineData("falls", false)]
    [InlineData("leaves", false)]
    public void The_dead_and_those_who_have_gone_say_nothing_any_more(string fate, bool isHeard)
    {
        var boar = new GSprite { SpriteType = GSpriteTypes.Monster };
        boar.LoadPetRoot();
        PopText.Show(HUDRootPanelMgr.Instance!.Host, new UIPopViewData { Sprite = boar, PopText = "Rush", Times = 60 });
        Step();
        var word = Assert.Single(HUDRootPanelMgr.Instance.Host.GetComponentsInChildren<PopText>());
        if (fate == "falls") boar.Action = GActions.Death;
        if (fate == "leaves") boar.Destroy();
        Step();
        Assert.Equal(isHeard, word.Exists());
        if (isHeard) word.Close();
    }

    /// <summary>What a foe announces may come later than it was said, and something else may help by then.</summary>
    [Fact]
    public void A_sign_changes_its_words_and_ends_with_what_it_warns_of()
    {
        var boar = new GSprite { SpriteType = GSpriteTypes.Monster };
        var words = "Step aside!";
        boar.SetThe3DGameObjectValue(new SceneObject("boar"));
        PopText.Show(HUDRootPanelMgr.Instance!.Host,
            new UIPopViewData { Sprite = boar, PopText = "Rush", Times = 0.01f, CurrentText = () => words });
        var sign = Assert.Single(HUDRootPanelMgr.Instance.Host.GetComponentsInChildren<PopText>());
        words = "Drink!";
        for (var i = 0; i < 5; i++) Step();
        Assert.Equal("Drink!", sign.label!.text);
        words = null!;
        Step();
        Assert.False(sign.Exists());
    }

    [Fact]
    public void Scenery_may_say_where_its_next_name_stands()
    {
        var statue = new SceneObject("statue");
        var display = statue.AddComponent(new NPCInfoDisplay { Target = statue.Transform, NPCNameText = "Mira" });
        var usual = display.NPCName!.Transform.LocalPosition;
        display.SetPostion(new Vector3(30, -12, 0));
        Assert.Equal(usual, display.NPCName.Transform.LocalPosition);
        for (var i = 0; i < 2; i++)
        {
            display.HideDisplayInfo();
            display.ShowDisplayInfo();
            Assert.Equal(("Mira", i == 0 ? new Vector3(30, -12, 0) : usual),
                (display.NPCName.text, display.NPCName.Transform.LocalPosition));
        }
    }

    [Fact]
    public void Words_in_a_crowd_never_hide_each_other_and_those_of_weight_stay()
    {
        var plates = Enumerable.Range(0, 12).Select(i =>
        {
            var one = new SceneObject("one");
            one.Transform.Position = new Vector3(0.02f * i, 0, 10);
            var plate = Nameplates.Instance!.Get<HUDNpcInfo>(one, one.Transform, 0)!;
            plate.SetName("Somebody " + i, Color.White, 24);
            plate.lookAtCamera!.Weight = i == 11 ? 1 : 0;
            return plate;
        }).ToList();
        Step(90);
        var read = plates.Where(static plate => plate.textRoot!.ActiveSelf).ToList();
        Assert.Contains(plates[11], read);
        Assert.InRange(read.Count, 2, 5);
        var heights = read.Select(static plate => plate.Transform.LocalPosition.Y).Order().ToList();
        Assert.All(heights.Zip(heights.Skip(1)), pair => Assert.True(pair.Second - pair.First >= read[0].textName!.size.Y));
    }

    /// <summary>An old lamp stands about like a villager, without a name.</summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("Old John", true)]
    public void Only_words_that_are_there_take_room(string before, bool makesWay)
    {
        var plates = new[] { before, "Village Elder" }.Select((name, i) =>
        {
            var one = new SceneObject("one");
            one.Transform.Position = new Vector3(0, -0.05f * i, 10);
            var plate = Nameplates.Instance!.Get<HUDNpcInfo>(one, one.Transform, 0)!;
            plate.SetName(name, Color.White, 24);
            plate.lookAtCamera!.Weight = 1 - i;
            return plate;
        }).ToList();
        Step(90);
        var beside = plates[1].Transform.LocalPosition.Y;
        Nameplates.Instance!.Release(plates[0].Owner!);
        Step(90);
        Assert.Equal(makesWay, beside != plates[1].Transform.LocalPosition.Y);
    }

    /// <summary>The name of a villager before whom the hero stands nearer to the top of the picture: over both of them it would be too far from its own head.</summary>
    [Theory]
    [InlineData(0.8f, false, true)]
    [InlineData(-0.8f, false, true)]
    [InlineData(0.8f, true, false)] // his life would hang over somebody else
    [InlineData(0, false, false)]
    public void A_name_goes_to_a_side_where_it_cannot_go_up(float place, bool isWounded, bool isRead)
    {
        var plates = new[] { (0f, 0.35f), (place, 0f) }.Select(static at =>
        {
            var one = new SceneObject("one");
            one.Transform.Position = new Vector3(at.Item1, at.Item2, 10);
            var plate = Nameplates.Instance!.Get<HUDMonsterInfo>(one, one.Transform, 0)!;
            plate.SetName("Village\nElder", Color.White, 24);
            return plate;
        }).ToList();
        plates[0].lookAtCamera!.Weight = 1;
        if (isWounded) plates[1].SetBars(0.5f, 0, null);
        Step(90);
        Assert.Equal(isRead, plates[1].textRoot!.ActiveSelf);
        var apart = plates[1].Transform.LocalPosition.X - plates[0].Transform.LocalPosition.X;
        if (isRead) Assert.True(MathF.Abs(apart) >= plates[0].lookAtCamera!.HalfWidth * 2 && MathF.Sign(apart) == MathF.Sign(place));
    }

    /// <summary>A pane in the middle of the screen, 100 units wide, and somebody behind it, beside it or at the edge of the picture.</summary>
    [Theory]
    [InlineData(0, true, 1, false)]
    [InlineData(0, true, 1, false, 180)] // a finger that points down
    [InlineData(0, false, 1, true)]
    [InlineData(0, true, 0, true)] // a hint that has faded
    [InlineData(1, true, 1, true)]
    [InlineData(4, true, 1, true)]
    [InlineData(10.2f, true, 1, true)]
    public void Words_stand_on_the_picture_and_before_no_pane(float place, bool isOpen, float alpha, bool isRead, float turn = 0)
    {
        var pane = new SceneObject("pane", HUDRootPanelMgr.Instance!.Host);
        pane.AddComponent(new UISprite { width = 100, height = 100, alpha = alpha });
        pane.AddComponent<NameplateObstacle>();
        pane.Transform.LocalEulerAngles = new Vector3(0, 0, turn);
        pane.SetActive(isOpen);
        var one = new SceneObject("one");
        one.Transform.Position = new Vector3(place, 0, 10);
        var plate = Nameplates.Instance!.Get<HUDMonsterInfo>(one, one.Transform, 0)!;
        plate.SetName("Mossling", Color.White, 24);
        plate.SetBars(0.5f, 0, null);
        Step(90);
        Assert.Equal((true, isRead, isRead), (plate.Host.ActiveSelf, plate.textRoot!.ActiveSelf, plate.xueTiao!.Enabled));
        var at = plate.Transform.LocalPosition.X;
        var half = plate.lookAtCamera!.HalfWidth;
        if (isRead && isOpen && alpha > 0) Assert.InRange(at, 50 + half - 1, 640 - half + 1);
    }

    /// <summary>Among panes a name that has folded looks for more room, and may find it where it could not stay.</summary>
    [Fact]
    public void A_name_between_panes_does_not_flicker()
    {
        foreach (var at in new[] { Vector3.Zero, new Vector3(-49, 78, 0) })
        {
            var pane = new SceneObject("pane", HUDRootPanelMgr.Instance!.Host);
            pane.Transform.LocalPosition = at;
            pane.AddComponent(new UISprite { width = 100, height = 60 });
            pane.AddComponent<NameplateObstacle>();
        }
        var one = new SceneObject("one");
        one.Transform.Position = new Vector3(0.91f, 0, 10);
        var plate = Nameplates.Instance!.Get<HUDNpcInfo>(one, one.Transform, 0)!;
        plate.SetName("To the Crystal Cave", Color.White, 24);
        Step(2);
        var isFolded = plate.lookAtCamera!.IsFolded;
        for (var i = 0; i < 5; i++)
        {
            Step();
            Assert.Equal(isFolded, plate.lookAtCamera.IsFolded);
        }
    }

    /// <summary>Fewer plates than monsters: whoever matters takes his from the unhurt, and from those whom nobody sees.</summary>
    [Theory]
    [InlineData(MonsterTypes.Normal, 5, true)] // wounded
    [InlineData(MonsterTypes.Rarity, 10, true)]
    [InlineData(MonsterTypes.Boss, 10, true)]
    [InlineData(MonsterTypes.Normal, 10, false)]
    public void In_a_herd_those_who_matter_have_a_plate(MonsterTypes kind, int life, bool hasPlate)
    {
        Preferences.ShowNames = true;
        MonsterInfoManager.Instance.SetHUDMonsterInfoCount(4);
        var herd = Enumerable.Range(0, 9).Select(i => Put(100 + i, MonsterTypes.Normal, new Vector3(i * 0.1f, 0, i < 4 ? -10 : 10)))
            .ToList();
        Nameplates.Instance!.UpdateAll();
        Step();
        var late = Put(150, kind, new Vector3(0, 0, 10));
        late.VLife = life;
        Nameplates.Instance.UpdateAll();
        Step();
        Nameplates.Instance.UpdateAll();
        Assert.Equal((hasPlate, hasPlate ? 3 : 4),
            (Nameplates.Instance.Find(late) != null, herd.Skip(4).Count(static one => Nameplates.Instance.Find(one) != null)));
        Preferences.ShowNames = false;
        Nameplates.Instance.UpdateAll();
        Assert.Equal(hasPlate ? 1 : 0, Nameplates.Instance.Shown.Count);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(4.1f, false)]
    public void Of_those_who_matter_alike_the_nearest_have_a_plate(float place, bool hasPlate)
    {
        Preferences.ShowNames = true;
        MonsterInfoManager.Instance.SetHUDMonsterInfoCount(4);
        var herd = Enumerable.Range(1, 4).Select(i => Put(100 + i, MonsterTypes.Normal, new Vector3(i, 0, 10))).ToList();
        Nameplates.Instance!.UpdateAll();
        Step();
        var late = Put(150, MonsterTypes.Normal, new Vector3(place, 0, 10));
        for (var i = 0; i < 3; i++)
        {
            Nameplates.Instance.UpdateAll();
            Step();
        }
        Assert.Equal((hasPlate, !hasPlate, true),
            (Nameplates.Instance.Find(late) != null, Nameplates.Instance.Find(herd[3]) != null, Nameplates.Instance.Find(herd[0]) != null));
    }

    /// <summary>Blows that only its shield has felt are seen, too.</summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(4, 0.4f)]
    public void A_common_monster_shows_its_shield_once_it_is_struck(int left, float shown)
    {
        const int Guarded = -9;
        ConfigMonsters.MonsterXmlNode[Guarded] = new MonsterVO { Moonforce = 10, ReplyTime = 10 };
        var wolf = Put(100, MonsterTypes.Normal, new Vector3(0, 0, 10));
        wolf.ExtensionID = Guarded;
        wolf.Hudun = left;
        wolf.HudunMax = 10;
        Nameplates.Instance!.UpdateAll();
        ConfigMonsters.MonsterXmlNode.Remove(Guarded);
        var plate = (HUDMonsterInfo?)Nameplates.Instance.Find(wolf);
        Assert.Equal((shown, shown > 0), (plate?.Data.hudun ?? 0, plate?.sprHudunBG!.Host.ActiveSelf ?? false));
    }

    [Fact]
    public void A_name_that_was_given_to_a_monster_stays_alone_over_it_whatever_befalls_it()
    {
        var orb = Put(100, MonsterTypes.CaiJiByTime, new Vector3(0, 0, 10));
        MonsterInfoManager.Instance.SetOtherMonsterName(orb, "Ours", "", 0, 400_000_000_000, 24);
        foreach (var life in new[] { 10, 5 })
        {
            orb.VLife = life;
            orb.MonsterNameHeight = life;
            Nameplates.Instance!.UpdateAll();
            Step();
            var plate = (HUDMonsterInfo)Nameplates.Instance.Find(orb)!;
            Assert.Equal(("Ours", false, life + 0.15f),
                (plate.Data.name, plate.xueTiaoBg!.Host.ActiveSelf, plate.lookAtCamera!.baseHeight));
        }
        MonsterInfoManager.Instance.ShowMonsterInfo(orb);
        orb.MonsterType = MonsterTypes.Normal;
        orb.VLife = 4;
        orb.MonsterName = "Theirs";
        Nameplates.Instance!.UpdateAll();
        var full = (HUDMonsterInfo)Nameplates.Instance.Find(orb)!;
        Assert.Equal(("Theirs", true), (full.textName!.text, full.xueTiaoBg!.Host.ActiveSelf));
    }

    /// <summary>What a player of our guild with everything there is shows on different maps: name, guild, then signs from left to right.</summary>
    [Theory]
    [InlineData(SceneUIClasses.Normal, "Mira|Capital•Lamplighters|zjm_duizhang gytd_10600003 zjm_gm hqrq_meng2")]
    [InlineData(SceneUIClasses.Nightmare, "Mira|Capital•Lamplighters|zjm_duizhang gytd_10600003 zjm_gm")]
    [InlineData(SceneUIClasses.Battle, "A stranger||rc_paim1 2 zjm_gm")]
    [InlineData(SceneUIClasses.PKKing, "A stranger||")]
    public void The_kind_of_map_decides_what_may_be_known_of_a_role(SceneUIClasses map, string shown)
    {
        var mira = new GSprite
        {
            SpriteType = GSpriteTypes.Other,
            RoleID = Somebody,
            ShowName = "Mira",
            GangName = "Lamplighters",
            HangHuiID = OurGuild,
            Ally = OurGuild,
            GuanYinTitleID = 3,
            GMAuth = 1,
            BiQiBattleRank = 1,
            BiQiBattleBuffer = 2,
        };
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new TeamMemberData { RoleID = Somebody }] };
        mira.TeamIcon = FlagsTypes.TeamLeader;
        Global.CurrentSceneUIClass = map;
        Assert.Equal(shown, Say(mira));
    }

    /// <summary>Whoever sees it come and go sees the same as somebody who comes later.</summary>
    [Fact]
    public void The_bar_of_a_shield_is_there_as_long_as_the_shield()
    {
        var mira = new GSprite { SpriteType = GSpriteTypes.Other, RoleID = Somebody, VLife = 10, VLifeMax = 10 };
        Say(mira);
        var plate = (HUDRoleInfo)Nameplates.Instance!.Find(mira)!;
        foreach (var (left, most) in new[] { (0, 0), (5, 10), (0, 10), (0, 0) })
        {
            mira.FHVLife = left;
            mira.FHVLifeMax = most;
            RoleInfoManager.Instance.UpdateRoleInfo(mira, plate.Display);
            RoleInfoManager.Instance.UpdateRoleHpAndFangHu(mira);
            Assert.Equal(most > 0, plate.fangHuBg!.Host.ActiveSelf);
        }
    }

    /// <summary>A grave, a body and a vein of ore tell when something becomes of them.</summary>
    [Theory]
    [InlineData(FakeRoleTypes.MuBei, 90, 0, "【Golem】刷新：01分钟30秒||")]
    [InlineData(FakeRoleTypes.MuBei, -5, 0, "Golem||")]
    [InlineData(FakeRoleTypes.DeadBody, 90, 0, "||dbqb_baoxiang3 【Golem】刷新：01分钟30秒")]
    [InlineData(FakeRoleTypes.BaoKuang, 90, 0, "Golem||kuangmai 矿脉 01:30后刷新")]
    [InlineData(FakeRoleTypes.BaoKuang, 90, 5, "Golem||")]
    public void Remains_count_down(FakeRoleTypes kind, int seconds, int row, string shown)
    {
        Global.Data.FakeRoles[9] = new FakeRoleData { FakeRoleID = 9 };
        var remains = new GSprite
        {
            SpriteType = GSpriteTypes.FakeRole,
            FakeRoleType = kind,
            FakeRoleID = 9,
            ExtensionID = row,
            ShowName = "Golem",
            GangName = "Lamplighters",
            LParam1 = TimeManager.GetCorrectDateTime().AddSeconds(seconds + 0.5).Ticks,
        };
        Assert.Equal(shown, Say(remains));
    }

    /// <summary>Its time may stand beside it, its name does not.</summary>
    [Fact]
    public void Ore_that_has_come_back_has_its_name_above_it_again()
    {
        ConfigWaKuangQuYu.Instance.DictWaKuangQuYuVOCfg[5] = new WaKuangQuYuVO { XianShiXY = "1,2,0" };
        Global.Data.FakeRoles[9] = new FakeRoleData { FakeRoleID = 9, BossID = 5 };
        var ore = new GSprite { SpriteType = GSpriteTypes.FakeRole, FakeRoleType = FakeRoleTypes.BaoKuang, FakeRoleID = 9,
            ShowName = "Ore", LParam1 = long.MaxValue };
        Say(ore);
        var plate = (HUDRoleInfo)Nameplates.Instance!.Find(ore)!;
        Assert.Equal(new Vector3(1, 2, 0), plate.lookAtCamera!.Shift);
        plate.Display.targetTicks = 1;
        RoleInfoManager.Instance.UpdateRoleInfo(ore, plate.Display);
        Assert.Equal(Vector3.Zero, plate.lookAtCamera.Shift);
    }

    [Theory]
    [InlineData("Mira", 50, false)]
    [InlineData("Mira", 130, true)]
    [InlineData("Sol", 50, true)]
    public void A_lamp_needs_no_name_while_its_owner_stands_in_it(string owner, int away, bool isNamed)
    {
        var lamp = new GSprite { RoleID = 9, SpriteType = GSpriteTypes.FakeRole, FakeRoleType = FakeRoleTypes.MuBei, VSName = "Mira",
            Coordinate = new Point(500, 500) };
        ObjectsManager.Add(lamp);
        ObjectsManager.Add(new GSprite { RoleID = Somebody, SpriteType = GSpriteTypes.Other, VSName = owner,
            Coordinate = new Point(500 + away, 500) });
        Assert.Equal(isNamed, Nameplates.GetPriority(lamp) > Nameplates.NoPlate);
    }

    private static GSprite Put(int id, MonsterTypes kind, Vector3 place)
    {
        var monster = new GSprite { Name = "Role_" + id, RoleID = id, SpriteType = GSpriteTypes.Monster, MonsterType = kind, VLife = 10,
            VLifeMax = 10 };
        monster.SetThe3DGameObjectValue(new SceneObject("body"));
        monster.CurrTrans!.Position = place;
        ObjectsManager.Add(monster);
        return monster;
    }

    private static string Say(GSprite sprite)
    {
        sprite.SetThe3DGameObjectValue(new SceneObject("body"));
        RoleInfoManager.Instance.ShowRoleInfo(sprite);
        var plate = (HUDRoleInfo)Nameplates.Instance!.Find(sprite)!;
        var activity = plate.tempObject!.GetComponentInChildren<ActivityNameplate>();
        return $"{plate.textName!.text}|{plate.textHangHuiName!.text}|{string.Join(' ', plate.textRoot!.GetComponentsInChildren<BatchesSprite>().Select(static sign => sign.sprite?.Data.name))}" + (activity == null ? "" : " " + activity.textName!.text);
    }
}
