/*
 * Places scene objects or sprites before the camera, lets Nameplates hand out plates for them, and
 * checks who gets a plate, where it stands and what it says. Some tests ask GetPriority alone;
 * others call UpdateAll, which assigns plates by priority, or take a plate with Get and run frames
 * so that the layout can move, fold or hide it. Two helpers at the end create monsters and turn a
 * role's plate into one comparable string. The managers, tables and preferences are static, so the
 * constructor fills what the tests share and Dispose resets it after each case. A plate's Host can
 * stay active while the layout hides only its textRoot, so the tests distinguish the two.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Position, visibility and content of nameplates.</summary>
public sealed class NameplateTests : PanelTestBase
{
    private const int PlayerId = 200, OtherPlayerId = 7, PlayerGuildId = 5;

    /// <summary>
    /// xUnit creates a new instance for each test case, so this setup and Dispose run once per data
    /// row.
    /// </summary>
    public NameplateTests()
    {
        Pack("UI/uiresources/prefabs/ui/nameplates.awb", Content("ui/Nameplates")
            .Select(static file => ("Assets/UIResources/Prefabs/UI/Nameplates/" + file.Path, file.Text.Replace("atlas=\"icons\" ", ""))));
        // The first text replaces a player's name on maps that conceal it, the second stands
        // before the name of the guild that holds the capital. Both appear in the expected strings
        // of the map test.
        LangVO.ParseXMLToVO("<Config><Lang ID='10001046' Content='A stranger'/><Lang ID='5010009' Content='Capital'/></Config>", "Lang",
            "test");
        // The player's guild is also the one in WangDuGongHuiID. A role with the same guild
        // therefore shows "Capital•" before its guild name.
        GameInstance.Game.CurrentSession.roleData =
            new RoleData { RoleID = PlayerId, HangHuiID = PlayerGuildId, WangDuGongHuiID = PlayerGuildId };
    }

    public override void Dispose()
    {
        // The HUD root goes first, while the data that its plates refer to still exists; the base
        // class cleans up last.
        EngineObject.DestroyNow(HUDRootPanelMgr.Instance!.Host);
        Global.CurrentSceneUIClass = SceneUIClasses.Normal;
        GameInstance.Game.CurrentSession.roleData = null;
        Global.Data.FakeRoles.Clear();
        Preferences.ShowNames = false;
        ObjectsManager.Clear();
        Global.Data.CurrentTeamData = null;
        base.Dispose();
    }

    /// <summary>The state of a monster, and whether its nameplate is visible.</summary>
    [Theory]
    [InlineData("in front", true)]
    [InlineData("behind", false)]
    [InlineData("hidden", false)]
    [InlineData("destroyed", false)]
    [InlineData("released", false)]
    [InlineData("close-up target", true)]
    [InlineData("beside the close-up target", false)]
    public void Nameplate_is_visible_only_with_its_owner(string state, bool isVisible)
    {
        var wolf = new SceneObject("wolf");
        wolf.Transform.Position = new Vector3(0, 0, state == "behind" ? -10 : 10);
        // Get creates the plate on the first call and must return the same one for the same owner
        // afterwards, otherwise a caller asking in each frame would pile up plates.
        var plate = Nameplates.Instance!.Get<HUDNpcInfo>(wolf, wolf.Transform, 1.7f)!;
        Assert.Same(plate, Nameplates.Instance.Get<HUDNpcInfo>(wolf, wolf.Transform, 1.7f));
        Step();
        // The row "in front" matches none of these branches and serves as the control case.
        if (state == "hidden") wolf.SetActive(false);
        else if (state == "destroyed") EngineObject.Destroy(wolf);
        else if (state == "released") Nameplates.Instance.Release(wolf);
        else if (state == "close-up target") Global.MainCamera!.CloseUpTarget = wolf.Transform;
        else if (state == "beside the close-up target") Global.MainCamera!.CloseUpTarget = new SceneObject("npc").Transform;
        // The plate follows its owner's state during a frame, so the change above can be checked
        // only after this step.
        Step();
        Assert.Equal(isVisible, plate.Host.ActiveSelf);
        // Only the nameplate of a destroyed or released object is reused.
        var boar = new SceneObject("boar");
        Assert.Equal(state is "destroyed" or "released", Nameplates.Instance.Get<HUDNpcInfo>(boar, boar.Transform, 1) == plate);
    }

    /// <summary>
    /// Exactly one of the two carries the name. Neither has a Coordinate, so they share the default
    /// place, and the common VSName links them: while the hero lives the tombstone is silent, and
    /// once he is dead they swap.
    /// </summary>
    [Theory]
    [InlineData(GActions.Stand, Nameplates.NormalPriority, Nameplates.NoPlate)]
    [InlineData(GActions.Death, Nameplates.NoPlate, Nameplates.NormalPriority)]
    public void Name_of_a_dead_player_is_shown_by_the_tombstone(GActions action, int playerPriority, int tombstonePriority)
    {
        var hero = ObjectsManager.SpriteList[OtherPlayerId] = new GSprite
        {
            RoleID = OtherPlayerId,
            SpriteType = GSpriteTypes.Other,
            VSName = "Mira"
        };
        var tombstone = new GSprite { SpriteType = GSpriteTypes.FakeRole, FakeRoleType = FakeRoleTypes.MuBei, VSName = "Mira" };
        hero.Action = action;
        Assert.Equal((playerPriority, tombstonePriority), (Nameplates.GetPriority(hero), Nameplates.GetPriority(tombstone)));
    }

    /// <summary>Regression: the name of a dead monster stayed in the air above the corpse, among the names of living monsters.</summary>
    [Theory]
    [InlineData(MonsterTypes.Normal, GActions.Walk, Nameplates.LowPriority)]
    [InlineData(MonsterTypes.Normal, GActions.Death, Nameplates.NoPlate)]
    [InlineData(MonsterTypes.Boss, GActions.Walk, Nameplates.NormalPriority)]
    [InlineData(MonsterTypes.Boss, GActions.Death, Nameplates.NoPlate)]
    public void Dead_monster_has_no_name_even_if_all_names_are_shown(MonsterTypes type, GActions action, int priority)
    {
        // With this preference on, a living normal monster gets LowPriority, so NoPlate in the
        // other rows can come only from its death. Bosses rank higher while alive and are treated
        // the same when dead.
        Preferences.ShowNames = true;
        Assert.Equal(priority, Nameplates.GetPriority(new GSprite
        {
            SpriteType = GSpriteTypes.Monster,
            MonsterType = type,
            Action = action
        }));
    }

    /// <summary>
    /// The priority follows the quest log and then the herb's own state: without a matching quest
    /// there is no plate, with one it is normal, and a gathered herb (Action is Death) loses it
    /// although the quest is still open.
    /// </summary>
    [Fact]
    public void Herb_has_a_name_only_while_a_quest_needs_it()
    {
        const int Quest = 7, HerbType = 501;
        var herb = new GSprite { SpriteType = GSpriteTypes.Monster, MonsterType = MonsterTypes.CaiJi, ExtensionID = HerbType };
        Assert.Equal(Nameplates.NoPlate, Nameplates.GetPriority(herb));
        // The quest must be known in two places: the table says that it needs three of type 501,
        // and the role data below says that the player is doing it.
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = 1, TargetNPC1 = HerbType, TargetNum1 = 3 };
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Quest }];
        Assert.Equal(Nameplates.NormalPriority, Nameplates.GetPriority(herb));
        herb.Action = GActions.Death;
        Assert.Equal(Nameplates.NoPlate, Nameplates.GetPriority(herb));
        // The table is static, so the entry is taken out again for the tests that follow.
        ConfigTasks.TaskXmlNodeDict.Remove(Quest);
    }

    /// <summary>
    /// Times is far longer than the two steps taken here, so a speech that is gone has ended
    /// because of its speaker and not because its time was up.
    /// </summary>
    [Theory]
    [InlineData("alive", true)]
    [InlineData("dead", false)]
    [InlineData("removed", false)]
    public void Speech_ends_when_its_speaker_dies_or_leaves(string state, bool isVisible)
    {
        var boar = new GSprite { SpriteType = GSpriteTypes.Monster };
        boar.LoadPetRoot();
        PopText.Show(HUDRootPanelMgr.Instance!.Host, new UIPopViewData { Sprite = boar, PopText = "Rush", Times = 60 });
        Step();
        var speech = Assert.Single(HUDRootPanelMgr.Instance.Host.GetComponentsInChildren<PopText>());
        if (state == "dead") boar.Action = GActions.Death;
        if (state == "removed") boar.Destroy();
        Step();
        Assert.Equal(isVisible, speech.Exists());
        // The surviving speech would otherwise stay open with most of its time left.
        if (isVisible) speech.Close();
    }

    /// <summary>The advice in a warning may change while the warning is visible.</summary>
    [Fact]
    public void Warning_updates_its_text_and_ends_with_its_cause()
    {
        var boar = new GSprite { SpriteType = GSpriteTypes.Monster };
        var text = "Dodge!";
        boar.SetThe3DGameObjectValue(new SceneObject("boar"));
        // CurrentText captures the local variable, so each later assignment to it reaches the
        // warning. While the function returns a text, it replaces PopText and keeps the warning
        // alive beyond its tiny Times.
        PopText.Show(HUDRootPanelMgr.Instance!.Host,
            new UIPopViewData { Sprite = boar, PopText = "Rush", Times = 0.01f, CurrentText = () => text });
        var warning = Assert.Single(HUDRootPanelMgr.Instance.Host.GetComponentsInChildren<PopText>());
        text = "Drink!";
        for (var i = 0; i < 5; i++) Step();
        Assert.Equal("Drink!", warning.label!.text);
        // Null from CurrentText means that the cause is over, and the warning ends in the next
        // step.
        text = null!;
        Step();
        Assert.False(warning.Exists());
    }

    /// <summary>
    /// A position that is set while the name is visible waits for the next ShowDisplayInfo and is
    /// used up by it. The first round of the loop therefore shows the name at (30, -12, 0), the
    /// second at the default position again.
    /// </summary>
    [Fact]
    public void Position_of_a_scenery_name_applies_once_when_shown_again()
    {
        var statue = new SceneObject("statue");
        var nameDisplay = statue.AddComponent(new NPCInfoDisplay { Target = statue.Transform, NPCNameText = "Mira" });
        var defaultPosition = nameDisplay.NPCName!.Transform.LocalPosition;
        nameDisplay.SetPostion(new Vector3(30, -12, 0));
        Assert.Equal(defaultPosition, nameDisplay.NPCName.Transform.LocalPosition);
        for (var i = 0; i < 2; i++)
        {
            nameDisplay.HideDisplayInfo();
            nameDisplay.ShowDisplayInfo();
            Assert.Equal(("Mira", i == 0 ? new Vector3(30, -12, 0) : defaultPosition),
                (nameDisplay.NPCName.text, nameDisplay.NPCName.Transform.LocalPosition));
        }
    }

    [Fact]
    public void Names_in_a_crowd_do_not_overlap_and_the_important_one_stays()
    {
        // ToList is needed here: Select is lazy, and each later enumeration would otherwise create
        // twelve more owners. The owners stand within 0.22 units of each other, so their names
        // compete for the same space.
        var plates = Enumerable.Range(0, 12).Select(i =>
        {
            var owner = new SceneObject("npc");
            owner.Transform.Position = new Vector3(0.02f * i, 0, 10);
            var plate = Nameplates.Instance!.Get<HUDNpcInfo>(owner, owner.Transform, 0)!;
            plate.SetName("Resident " + i, Color.White, 24);
            // Only the last one is important. It is also the last to be created, so it cannot win
            // by order alone.
            plate.lookAtCamera!.Weight = i == 11 ? 1 : 0;
            return plate;
        }).ToList();
        // The layout moves plates over several frames, so the test waits until they have settled.
        Step(90);
        var visible = plates.Where(static plate => plate.textRoot!.ActiveSelf).ToList();
        Assert.Contains(plates[11], visible);
        Assert.InRange(visible.Count, 2, 5);
        var heights = visible.Select(static plate => plate.Transform.LocalPosition.Y).Order().ToList();
        // The heights are sorted, so comparing neighbours is enough. All names have one line in
        // the same font size, so the height of the first visible one serves for each pair.
        Assert.All(heights.Zip(heights.Skip(1)), pair => Assert.True(pair.Second - pair.First >= visible[0].textName!.size.Y));
    }

    /// <summary>An NPC can have an empty name.</summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("Old John", true)]
    public void Empty_name_takes_no_space(string firstName, bool isMoved)
    {
        // The first owner stands slightly higher and has the greater weight, so its name keeps its
        // place and the second one has to give way, provided that the first name takes up any
        // space.
        var plates = new[] { firstName, "Village Elder" }.Select((name, i) =>
        {
            var owner = new SceneObject("npc");
            owner.Transform.Position = new Vector3(0, -0.05f * i, 10);
            var plate = Nameplates.Instance!.Get<HUDNpcInfo>(owner, owner.Transform, 0)!;
            plate.SetName(name, Color.White, 24);
            plate.lookAtCamera!.Weight = 1 - i;
            return plate;
        }).ToList();
        Step(90);
        var oldY = plates[1].Transform.LocalPosition.Y;
        // Releasing the first plate frees its space. The second plate returns to its own place if
        // it had been pushed away; with the empty name its height must stay exactly the same,
        // hence the comparison without tolerance.
        Nameplates.Instance!.Release(plates[0].Owner!);
        Step(90);
        Assert.Equal(isMoved, oldY != plates[1].Transform.LocalPosition.Y);
    }

    /// <summary>Two characters, one above the other on the screen. If the lower one's name moved above both, it would be too far from its
    /// head.</summary>
    [Theory]
    [InlineData(0.8f, false, true)]
    [InlineData(-0.8f, false, true)]
    [InlineData(0.8f, true, false)] // the life bar would be above the other character
    [InlineData(0, false, false)]
    public void Name_without_space_above_moves_sideways(float x, bool isWounded, bool isVisible)
    {
        // The first character stands 0.35 higher, just where the two-line name of the second one
        // would go. The second stands to the right, to the left or, with x = 0, straight below.
        var plates = new[] { (0f, 0.35f), (x, 0f) }.Select(static position =>
        {
            var owner = new SceneObject("npc");
            owner.Transform.Position = new Vector3(position.Item1, position.Item2, 10);
            var plate = Nameplates.Instance!.Get<HUDMonsterInfo>(owner, owner.Transform, 0)!;
            plate.SetName("Village\nElder", Color.White, 24);
            return plate;
        }).ToList();
        // The upper name keeps its place, so only the lower one has to look for another.
        plates[0].lookAtCamera!.Weight = 1;
        // Half of the life is gone, which brings up the life bar and makes the plate harder to
        // place than its name alone.
        if (isWounded) plates[1].SetBars(0.5f, 0, null);
        Step(90);
        Assert.Equal(isVisible, plates[1].textRoot!.ActiveSelf);
        var distance = plates[1].Transform.LocalPosition.X - plates[0].Transform.LocalPosition.X;
        // Both plates have the same text and so the same width: two half widths between the
        // centres mean that they do not overlap. The sign shows that the name moved to the side on
        // which its own character stands.
        if (isVisible) Assert.True(MathF.Abs(distance) >= plates[0].lookAtCamera!.HalfWidth * 2 && MathF.Sign(distance) == MathF.Sign(x));
    }

    /// <summary>A panel of 100 units in the centre of the screen, and a monster behind it, beside it or at the edge of the
    /// screen.</summary>
    [Theory]
    [InlineData(0, true, 1, false)]
    [InlineData(0, true, 1, false, 180)] // rotated like an arrow that points down
    [InlineData(0, false, 1, true)]
    [InlineData(0, true, 0, true)] // faded out
    [InlineData(1, true, 1, true)]
    [InlineData(4, true, 1, true)]
    [InlineData(10.2f, true, 1, true)]
    public void Nameplate_avoids_open_panels_and_the_screen_edge(float x, bool isOpen, float alpha, bool isVisible, float angle = 0)
    {
        var panel = new SceneObject("panel", HUDRootPanelMgr.Instance!.Host);
        // The obstacle takes its area from this sprite, and its alpha counts as well: at 0 the
        // panel is open but hides nothing.
        panel.AddComponent(new UISprite { width = 100, height = 100, alpha = alpha });
        panel.AddComponent<NameplateObstacle>();
        panel.Transform.LocalEulerAngles = new Vector3(0, 0, angle);
        panel.SetActive(isOpen);
        var owner = new SceneObject("npc");
        owner.Transform.Position = new Vector3(x, 0, 10);
        var plate = Nameplates.Instance!.Get<HUDMonsterInfo>(owner, owner.Transform, 0)!;
        plate.SetName("Mossling", Color.White, 24);
        plate.SetBars(0.5f, 0, null);
        Step(90);
        // The plate itself remains active in each row. Only the text and the life bar are
        // switched, and they must go together.
        Assert.Equal((true, isVisible, isVisible), (plate.Host.ActiveSelf, plate.textRoot!.ActiveSelf, plate.xueTiao!.Enabled));
        var position = plate.Transform.LocalPosition.X;
        var halfWidth = plate.lookAtCamera!.HalfWidth;
        // The panel reaches 50 units to the right of the centre and the screen 640, so the whole
        // plate must lie between them, with one unit of tolerance. With x = 10.2 the plate has to
        // be pushed back inwards. Closed or transparent panels are left out, because the plate may
        // then stand over them.
        if (isVisible && isOpen && alpha > 0) Assert.InRange(position, 50 + halfWidth - 1, 640 - halfWidth + 1);
    }

    /// <summary>Regression: a name between two panels switched between one and two lines in each frame.</summary>
    [Fact]
    public void Name_between_panels_does_not_flicker()
    {
        // The first panel covers heights from -30 to 30 and the second from 48 to 108, which
        // leaves a gap of 18 units. The second reaches only to x = 1, so a name beside the gap
        // fits or not depending on its width and number of lines.
        foreach (var position in new[] { Vector3.Zero, new Vector3(-49, 78, 0) })
        {
            var panel = new SceneObject("panel", HUDRootPanelMgr.Instance!.Host);
            panel.Transform.LocalPosition = position;
            panel.AddComponent(new UISprite { width = 100, height = 60 });
            panel.AddComponent<NameplateObstacle>();
        }
        var owner = new SceneObject("npc");
        owner.Transform.Position = new Vector3(0.91f, 0, 10);
        var plate = Nameplates.Instance!.Get<HUDNpcInfo>(owner, owner.Transform, 0)!;
        plate.SetName("To the Crystal Cave", Color.White, 24);
        // After two steps the layout has made its choice. Which one it is does not matter, only
        // that the next five frames keep it.
        Step(2);
        var isFolded = plate.lookAtCamera!.IsFolded;
        for (var i = 0; i < 5; i++)
        {
            Step();
            Assert.Equal(isFolded, plate.lookAtCamera.IsFolded);
        }
    }

    /// <summary>With fewer nameplates than monsters, an important monster takes one from an unhurt monster or from one behind the
    /// camera.</summary>
    [Theory]
    [InlineData(MonsterTypes.Normal, 5, true)] // wounded
    [InlineData(MonsterTypes.Rarity, 10, true)]
    [InlineData(MonsterTypes.Boss, 10, true)]
    [InlineData(MonsterTypes.Normal, 10, false)]
    public void Important_monster_gets_a_nameplate_in_a_crowd(MonsterTypes type, int life, bool hasPlate)
    {
        Preferences.ShowNames = true;
        // Four plates for ten monsters in the end. The first four of the others stand behind the
        // camera, the remaining five in front of it, so there are too few plates even for those in
        // view.
        MonsterInfoManager.Instance.SetHUDMonsterInfoCount(4);
        var others = Enumerable.Range(0, 9)
            .Select(i => AddMonster(100 + i, MonsterTypes.Normal, new Vector3(i * 0.1f, 0, i < 4 ? -10 : 10)))
            .ToList();
        Nameplates.Instance!.UpdateAll();
        Step();
        var newMonster = AddMonster(150, type, new Vector3(0, 0, 10));
        // AddMonster gives full life of 10, so 5 makes the monster wounded and 10 leaves it
        // unhurt.
        newMonster.VLife = life;
        // The result is checked after two updates with a frame between them, so a plate may change
        // hands over more than one pass.
        Nameplates.Instance.UpdateAll();
        Step();
        Nameplates.Instance.UpdateAll();
        // All four plates must be in front of the camera: three with the others and one with the
        // new monster, or all four with the others if the new one is not important.
        Assert.Equal((hasPlate, hasPlate ? 3 : 4),
            (Nameplates.Instance.Find(newMonster) != null, others.Skip(4).Count(static owner => Nameplates.Instance.Find(owner) != null)));
        Preferences.ShowNames = false;
        // Without the preference unhurt normal monsters lose their plates, so only the wounded,
        // rare or boss monster can remain.
        Nameplates.Instance.UpdateAll();
        Assert.Equal(hasPlate ? 1 : 0, Nameplates.Instance.Shown.Count);
    }

    /// <summary>
    /// Monsters at x = 1 to 4 use up all four plates. A newcomer at 0 is nearer than each of them
    /// and takes the plate of the farthest, at 4; one at 4.1 is farther than that and gets none.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(4.1f, false)]
    public void Nearest_of_equally_important_monsters_have_nameplates(float x, bool hasPlate)
    {
        Preferences.ShowNames = true;
        MonsterInfoManager.Instance.SetHUDMonsterInfoCount(4);
        var others = Enumerable.Range(1, 4).Select(i => AddMonster(100 + i, MonsterTypes.Normal, new Vector3(i, 0, 10))).ToList();
        Nameplates.Instance!.UpdateAll();
        Step();
        var newMonster = AddMonster(150, MonsterTypes.Normal, new Vector3(x, 0, 10));
        // Several rounds show that the outcome is stable and that the plate does not wander back.
        for (var i = 0; i < 3; i++)
        {
            Nameplates.Instance.UpdateAll();
            Step();
        }
        Assert.Equal((hasPlate, !hasPlate, true),
            (HasNameplate(newMonster), HasNameplate(others[3]), HasNameplate(others[0])));

        static bool HasNameplate(GSprite monster) => Nameplates.Instance!.Find(monster) != null;
    }

    /// <summary>The shield is also shown if it has absorbed all hits so far.</summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(4, 0.4f)]
    public void Normal_monster_shows_its_shield_after_a_hit(int remaining, float expected)
    {
        const int Guarded = -9;
        // The entry is needed only while UpdateAll runs. It is removed before the assertion, so a
        // failing test leaves nothing in the static table.
        ConfigMonsters.MonsterXmlNode[Guarded] = new MonsterVO { Moonforce = 10, ReplyTime = 10 };
        var wolf = AddMonster(100, MonsterTypes.Normal, new Vector3(0, 0, 10));
        wolf.ExtensionID = Guarded;
        // VLife stays at its maximum, so only the loss of shield can bring up the plate: 4 of 10
        // gives 0.4, while a full shield shows nothing.
        wolf.Hudun = remaining;
        wolf.HudunMax = 10;
        Nameplates.Instance!.UpdateAll();
        ConfigMonsters.MonsterXmlNode.Remove(Guarded);
        var plate = (HUDMonsterInfo?)Nameplates.Instance.Find(wolf);
        // An unhurt monster may have no plate at all, which counts as no shield here.
        Assert.Equal((expected, expected > 0), (plate?.Data.hudun ?? 0, plate?.sprHudunBG!.Host.ActiveSelf ?? false));
    }

    [Fact]
    public void Assigned_monster_name_is_shown_without_a_life_bar()
    {
        // This type with an assigned name shows that name instead of its own, and no life bar even
        // when wounded.
        var orb = AddMonster(100, MonsterTypes.CaiJiByTime, new Vector3(0, 0, 10));
        orb.MonsterName = "Theirs";
        MonsterInfoManager.Instance.SetOtherMonsterName(orb, "Ours", "", 0, 400_000_000_000, 24);
        foreach (var life in new[] { 10, 5 })
        {
            orb.VLife = life;
            // The life doubles as a height here, so that each round has a different one: the plate
            // must follow to 10.15 and then to 5.15.
            orb.MonsterNameHeight = life;
            Nameplates.Instance!.UpdateAll();
            Step();
            var plate = (HUDMonsterInfo)Nameplates.Instance.Find(orb)!;
            Assert.Equal(("Ours", false, life + 0.15f),
                (plate.Data.name, plate.xueTiaoBg!.Host.ActiveSelf, plate.lookAtCamera!.baseHeight));
        }
        // After this call and the change to a normal type, the wounded monster is shown like any
        // other, with its own name and a life bar. It may get a plate that was used without a bar
        // before, so both have to be set anew.
        MonsterInfoManager.Instance.ShowMonsterInfo(orb);
        orb.MonsterType = MonsterTypes.Normal;
        orb.VLife = 4;
        Nameplates.Instance!.UpdateAll();
        var full = (HUDMonsterInfo)Nameplates.Instance.Find(orb)!;
        Assert.Equal(("Theirs", true), (full.textName!.text, full.xueTiaoBg!.Host.ActiveSelf));
    }

    /// <summary>What a member of the player's guild with all titles and icons shows on different maps: name, guild, then the icons from
    /// left to right.</summary>
    [Theory]
    [InlineData(SceneUIClasses.Normal, "Mira|Capital•Lamplighters|zjm_duizhang gytd_10600003 zjm_gm hqrq_meng2")]
    [InlineData(SceneUIClasses.Nightmare, "Mira|Capital•Lamplighters|zjm_duizhang gytd_10600003 zjm_gm")]
    [InlineData(SceneUIClasses.Battle, "A stranger||rc_paim1 2 zjm_gm")]
    [InlineData(SceneUIClasses.PKKing, "A stranger||")]
    public void Map_type_determines_the_visible_details_of_a_player(SceneUIClasses map, string expected)
    {
        // Mira has a value for each detail at once, so whatever is absent from an expected string
        // was left out because of the map. The two BiQiBattle values appear only in the Battle
        // row, as the icons rc_paim1 and 2.
        var mira = new GSprite
        {
            SpriteType = GSpriteTypes.Other,
            RoleID = OtherPlayerId,
            ShowName = "Mira",
            GangName = "Lamplighters",
            HangHuiID = PlayerGuildId,
            Ally = PlayerGuildId,
            GuanYinTitleID = 3,
            GMAuth = 1,
            BiQiBattleRank = 1,
            BiQiBattleBuffer = 2,
        };
        // The team must list her, and her TeamIcon must name her as leader, before the plate is
        // filled.
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new TeamMemberData { RoleID = OtherPlayerId }] };
        mira.TeamIcon = FlagsTypes.TeamLeader;
        // The map has to be set before the plate is filled, since its type selects the details.
        Global.CurrentSceneUIClass = map;
        Assert.Equal(expected, ShowAndDescribe(mira));
    }

    /// <summary>The shield changes while the nameplate is visible, and its bar must follow.</summary>
    [Fact]
    public void Shield_bar_is_shown_while_there_is_a_shield()
    {
        var mira = new GSprite { SpriteType = GSpriteTypes.Other, RoleID = OtherPlayerId, VLife = 10, VLifeMax = 10 };
        // Called only to create the plate; the description is not used.
        ShowAndDescribe(mira);
        var plate = (HUDRoleInfo)Nameplates.Instance!.Find(mira)!;
        // The maximum decides, not the rest: at 5 of 10 the bar appears, at 0 of 10 it stays as an
        // empty bar, and it goes only when the maximum is 0 too.
        foreach (var (remaining, maximum) in new[] { (0, 0), (5, 10), (0, 10), (0, 0) })
        {
            mira.FHVLife = remaining;
            mira.FHVLifeMax = maximum;
            RoleInfoManager.Instance.UpdateRoleInfo(mira, plate.Display);
            RoleInfoManager.Instance.UpdateRoleHpAndFangHu(mira);
            Assert.Equal(maximum > 0, plate.fangHuBg!.Host.ActiveSelf);
        }
    }

    /// <summary>Tombstones, corpses and ore veins show the time until the respawn.</summary>
    [Theory]
    [InlineData(FakeRoleTypes.MuBei, 90, 0, "【Golem】刷新：01分钟30秒||")]
    [InlineData(FakeRoleTypes.MuBei, -5, 0, "Golem||")]
    [InlineData(FakeRoleTypes.DeadBody, 90, 0, "||dbqb_baoxiang3 【Golem】刷新：01分钟30秒")]
    [InlineData(FakeRoleTypes.BaoKuang, 90, 0, "Golem||kuangmai 矿脉 01:30后刷新")]
    [InlineData(FakeRoleTypes.BaoKuang, 90, 5, "Golem||")]
    public void Fake_roles_show_their_respawn_time(FakeRoleTypes type, int seconds, int row, string expected)
    {
        // The sprite refers to this entry by its FakeRoleID. GangName is set as well, but the
        // guild part of each expected string is empty: fake roles show no guild.
        Global.Data.FakeRoles[9] = new FakeRoleData { FakeRoleID = 9 };
        var remains = new GSprite
        {
            SpriteType = GSpriteTypes.FakeRole,
            FakeRoleType = type,
            FakeRoleID = 9,
            ExtensionID = row,
            ShowName = "Golem",
            GangName = "Lamplighters",
            LParam1 = TimeManager.GetCorrectDateTime().AddSeconds(seconds + 0.5).Ticks,
        };
        Assert.Equal(expected, ShowAndDescribe(remains));
    }

    /// <summary>The configured offset applies only while the countdown to the respawn is shown.</summary>
    [Fact]
    public void Respawned_ore_has_its_name_at_the_default_position()
    {
        // BossID 5 in the fake role leads to this entry, whose text "1,2,0" becomes the shift of
        // the plate.
        ConfigWaKuangQuYu.Instance.DictWaKuangQuYuVOCfg[5] = new WaKuangQuYuVO { XianShiXY = "1,2,0" };
        Global.Data.FakeRoles[9] = new FakeRoleData { FakeRoleID = 9, BossID = 5 };
        var oreVein = new GSprite
        {
            SpriteType = GSpriteTypes.FakeRole,
            FakeRoleType = FakeRoleTypes.BaoKuang,
            FakeRoleID = 9,
            ShowName = "Ore",
            LParam1 = long.MaxValue
        };
        ShowAndDescribe(oreVein);
        var plate = (HUDRoleInfo)Nameplates.Instance!.Find(oreVein)!;
        Assert.Equal(new Vector3(1, 2, 0), plate.lookAtCamera!.Shift);
        // One tick lies far in the past, so the countdown is over and the next update must take
        // the shift back.
        plate.Display.targetTicks = 1;
        RoleInfoManager.Instance.UpdateRoleInfo(oreVein, plate.Display);
        Assert.Equal(Vector3.Zero, plate.lookAtCamera.Shift);
    }

    /// <summary>
    /// The name must match and the owner must be near: at 50 he hides the tombstone's name, at 130
    /// he no longer does, and a player with another name does not count.
    /// </summary>
    [Theory]
    [InlineData("Mira", 50, false)]
    [InlineData("Mira", 130, true)]
    [InlineData("Sol", 50, true)]
    public void Tombstone_has_no_name_while_its_owner_stands_there(string owner, int distance, bool isNamed)
    {
        var tombstone = new GSprite
        {
            RoleID = 9,
            SpriteType = GSpriteTypes.FakeRole,
            FakeRoleType = FakeRoleTypes.MuBei,
            VSName = "Mira",
            Coordinate = new Point(500, 500)
        };
        // GetPriority receives only the tombstone, so the owner can be found only if he is
        // registered in ObjectsManager.
        ObjectsManager.Add(tombstone);
        ObjectsManager.Add(new GSprite
        {
            RoleID = OtherPlayerId,
            SpriteType = GSpriteTypes.Other,
            VSName = owner,
            Coordinate = new Point(500 + distance, 500)
        });
        Assert.Equal(isNamed, Nameplates.GetPriority(tombstone) > Nameplates.NoPlate);
    }

    /// <summary>
    /// Creates an unhurt monster and registers it, so that UpdateAll finds it. Tests that need a
    /// wounded one lower VLife afterwards.
    /// </summary>
    private static GSprite AddMonster(int id, MonsterTypes type, Vector3 position)
    {
        var monster = new GSprite
        {
            Name = "Role_" + id,
            RoleID = id,
            SpriteType = GSpriteTypes.Monster,
            MonsterType = type,
            VLife = 10,
            VLifeMax = 10
        };
        // The body comes first, because CurrTrans, used in the next line, belongs to it.
        monster.SetThe3DGameObjectValue(new SceneObject("body"));
        monster.CurrTrans!.Position = position;
        ObjectsManager.Add(monster);
        return monster;
    }

    /// <summary>
    /// Fills the plate of a sprite and returns "name|guild|icons". The text of an activity
    /// nameplate follows the icons after a space, if there is one. An unset text yields an empty
    /// part, so the two separators are present in each result.
    /// </summary>
    private static string ShowAndDescribe(GSprite sprite)
    {
        // The plate is attached to the body, so the sprite needs one before ShowRoleInfo.
        sprite.SetThe3DGameObjectValue(new SceneObject("body"));
        RoleInfoManager.Instance.ShowRoleInfo(sprite);
        var plate = (HUDRoleInfo)Nameplates.Instance!.Find(sprite)!;
        var activity = plate.tempObject!.GetComponentInChildren<ActivityNameplate>();
        var icons = plate.textRoot!.GetComponentsInChildren<BatchesSprite>().Select(static icon => icon.sprite?.Data.name);
        var activityText = activity == null ? "" : " " + activity.textName!.text;
        return $"{plate.textName!.text}|{plate.textHangHuiName!.text}|{string.Join(' ', icons)}{activityText}";
    }
}
