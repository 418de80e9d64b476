/*
 * Checks which object a click on the map picks when several lie under the pointer, and whether the
 * cursor shows beforehand what will happen. Most tests place monsters, players, NPCs or loot at
 * chosen distances along the camera's view, so that one covers another, and then call HitIObject
 * with a pixel or feed real button input. The result is read from the scene's selection, the
 * auto-attack state and the arrival action of the auto-travel. Objects are often handed straight
 * to the client as if the server had sent them. Positions therefore depend on where the hero
 * stands, and tests stop him where he would walk off.
 */
using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Clicks on the map, and the cursor that announces them.</summary>
public sealed class ClickTests(GamePackage package) : EncounterTestBase(package)
{
    /// <summary>A click on a plant that no quest needs goes to the ground behind it.</summary>
    [Fact]
    public void Plant_is_selectable_only_if_a_quest_needs_it()
    {
        const int Herb = 501, HerbQuest = 1006, Grave = 403;
        LogIn("bert");
        SendGmCommand("moveto 2 1250 3850");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = HerbQuest }];
        GSprite? herb = null;
        // The condition clicks again in each frame until a herb with a loaded body is selected.
        // From then on herb is set, and Click aims at this very plant.
        Until(() => (herb = Click(Herb)) is { ExtensionID: Herb, BodyObject: not null });
        var bones = herb!.BodyObject!.GetComponentInChildren<Skeleton>()!;
        // -1 means that no bone is hidden. While the quest needs the plant, its glint is visible.
        Assert.Equal(-1, bones.HiddenBone);
        Global.Data.roleData.TaskDataList.Clear();
        Assert.Null(Click(Herb));
        Step();
        // HiddenBone is an index into the names of the rig. Without the quest it must point to the
        // glint.
        Assert.Equal("Glint", bones.Rig!.Names[bones.HiddenBone]);

        // Another player on the plant can only be selected while no quest needs it.
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OTHER_ROLE, new SVSocketConnectEventArgs
        {
            objectData = new RoleDataMini
            {
                RoleID = 8,
                RoleName = "Mira",
                MapCode = 2,
                PosX = herb.cx,
                PosY = herb.cy,
                LifeV = 1,
                MaxLifeV = 1
            }
        });
        // Click still aims at the herb. Getting role 8 means that the plant lets the click through
        // to the player standing in it.
        Until(() => Click(Herb)?.RoleID == 8);
        Global.Data.roleData.TaskDataList.Add(new TaskData { DoingTaskID = HerbQuest });
        // The player has not moved. Only the quest is back, and it gives the plant priority over
        // him.
        Assert.Equal(Herb, Click(Herb)?.ExtensionID);

        // A click on the grave of another player goes to the ground behind it, because the grave has no text.
        var hero = Global.Data.GameScene!.Leader!;
        Global.Data.roleData.TaskDataList.Clear();
        ObjectsManager.RemoveSprite(8, isDestroy: true);
        // Delivered through the client's own message handler, 300 units beside the hero, so no
        // second client is needed.
        var grave = new FakeRoleData
        {
            FakeRoleID = 9,
            FakeRoleType = (int)FakeRoleTypes.MuBei,
            ToExtensionID = Grave,
            isFirst = 1,
            MyRoleDataMini = new RoleDataMini
            {
                RoleID = 9,
                RoleName = "Mira",
                PosX = hero.cx + 300,
                PosY = hero.cy,
                LifeV = 1,
                MaxLifeV = 1,
                MapCode = 2
            },
        };
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NEWFAKEROLE,
            new SVSocketConnectEventArgs { objectData = grave });
        Until(static () => ObjectsManager.FindSprite(9)?.The3DGameObject != null);
        // The object exists now; the frames let it settle in the scene before the click.
        Step(30);
        Assert.Null(Click(Grave));

        // Keep the first plant, because another one may be closer by now.
        GSprite? Click(int spriteKind)
        {
            var scene = Global.Data.GameScene!;
            var target = herb?.ExtensionID == spriteKind ? herb
                : ObjectsManager.SpriteList.Values.Where(sprite => sprite.ExtensionID == spriteKind && sprite.CurrTrans != null)
                    .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, scene.Leader!.Coordinate));
            if (target == null)
                return null;
            // Aims a little above the sprite's origin, so that the ray goes through the body and
            // not along the ground.
            var at = Global.MainCamera!.WorldToScreen(target.CurrTrans!.Position + Vector3.UnitY * 0.4f);
            scene.HitIObject(new Vector2(at.X, at.Y));
            return scene.SelectedSprite;
        }
    }

    /// <summary>Regression: corpses lie for some seconds and blocked the click on the next enemy or on loot, so that the hero only walked
    /// there.</summary>
    [Fact]
    public void Corpse_or_plant_does_not_block_a_click_on_what_is_behind_it()
    {
        const int Herb = 501, Ore = 4001;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        Global.Data.roleData!.TaskDataList = [];
        // Both wolves stand in one line from the camera, at 3.3 and 2. A click aimed at the
        // farther one therefore meets the nearer first, which the next assertion confirms.
        var behind = PlaceMonster(9001, Wolf, 3.3f);
        var front = PlaceMonster(9002, Wolf, 2);
        Assert.Equal(front, Click(behind.CurrTrans!));
        // The sprite is dead but stays in the scene, so it still lies in the way.
        front.VLife = 0;
        Assert.Equal(behind, Click(behind.CurrTrans!));
        Global.RemoveObject(front, true);
        // The quest list is empty, so at 2.3 this plant stands before the wolf but must not catch
        // the click.
        PlaceMonster(9003, Herb, 2.3f);
        Assert.Equal(behind, Click(behind.CurrTrans!));
        behind.VLife = 0;
        // The loot is dropped exactly where the second wolf now lies dead, so its corpse covers
        // it.
        scene.ServerNewGoodsPack(new GoodsPackData_Protocal
        {
            autoID = 3,
            goodsID = Ore,
            toX = behind.cx,
            toY = behind.cy,
            productTicks = Global.GetCorrectLocalTime()
        });
        // Loot is not a sprite: the selected sprite must be null, and the choice shows in
        // SelectedGoodsPack.
        Assert.Null(Click(scene.Goods.Find(3)!.The3DGameObject!.Transform));
        Assert.Equal(3, scene.SelectedGoodsPack?.AutoID);

        GSprite? Click(Transform target)
        {
            Step();
            scene.HitIObject(ToPixel(target));
            return scene.SelectedSprite;
        }
    }

    /// <summary>Regression: the first enemy was attacked as soon as the hero was free.</summary>
    [Fact]
    public void Stunned_hero_can_select_another_enemy()
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var near = PlaceMonster(9001, Wolf, 1);
        var far = PlaceMonster(9002, Wolf, 4);
        // The first click meets a free hero, the other two a frozen one. The last uses the left
        // button and goes back to the first enemy.
        foreach (var (button, enemy) in new[] { (Right, near), (Right, far), (Left, near) })
        {
            // The tuple is evaluated from left to right, so the click has happened before
            // AutoAttack is read.
            Assert.Equal((enemy, AutoAttack.AutoAttackMonster), (Click(button, enemy), scene.AttackController.AutoAttack));
            scene.ServerRoleStatusChanged(scene.Leader!.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        }
    }

    /// <summary>Regression: a click on the current enemy stopped the fight, and a second one did nothing.</summary>
    [Fact]
    public void First_click_selects_an_enemy_and_the_second_attacks()
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var near = PlaceMonster(9001, Wolf, 1);
        var far = PlaceMonster(9002, Wolf, 4);
        // The first click only selects, the second starts the attack, and the third must leave it
        // running.
        foreach (var (enemy, autoAttack) in new[] { (near, AutoAttack.None), (near, AutoAttack.AutoAttackMonster),
            (near, AutoAttack.AutoAttackMonster) })
            Assert.Equal((enemy, autoAttack), (Click(Left, enemy), scene.AttackController.AutoAttack));
        // During a fight there is no need for a second click: the first one on another enemy
        // attacks at once.
        scene.Leader!.FightState = 1;
        Assert.Equal((far, AutoAttack.AutoAttackMonster), (Click(Left, far), scene.AttackController.AutoAttack));
    }

    /// <summary>Regression: the click selected the team mate, and the hero did not attack.</summary>
    [Fact]
    public void Attack_click_goes_through_a_team_mate_to_the_enemy()
    {
        const int Mira = 8;
        LogIn("anna");
        var hero = Global.Data.GameScene!.Leader!;
        // The other player stands at 2 and the enemy at 3.5 in the same direction, so he is
        // between the camera and the enemy. X goes to the x of the map and Z to its y.
        var away = AwayFromCamera(2);
        var enemy = PlaceMonster(9001, Wolf, 3.5f);
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OTHER_ROLE, new SVSocketConnectEventArgs
        {
            objectData = new RoleDataMini
            {
                RoleID = Mira,
                RoleName = "Mira",
                MapCode = Global.Data.roleData!.MapCode,
                PosX = hero.cx + (int)away.X,
                PosY = hero.cy + (int)away.Z,
                LifeV = 1,
                MaxLifeV = 1
            }
        });
        Until(static () => ObjectsManager.FindSprite(Mira)?.CurrTrans != null);
        // The left button still selects the player in front. Only the right one, which attacks,
        // passes through him.
        Assert.Equal(Mira, Click(Left, enemy)?.RoleID);
        Assert.Equal(enemy, Click(Right, enemy));
    }

    [Fact]
    public void Cursor_announces_the_action_of_a_click()
    {
        const int Herb = 501, HerbQuest = 1006, Ore = 4001, NpcID = 208, Far = 6, OtherPlayer = 77;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        role.TaskDataList = [];
        // Far enough away that the hero would have to walk, so that an action for the arrival can
        // be seen.
        var enemy = PlaceMonster(9001, Wolf, Far);
        Assert.Equal((CursorKind.Attack, ExtActionTypes.EXTACTION_NONE), PointAndClick(enemy.CurrTrans!));
        Assert.Equal(enemy, scene.SelectedSprite);
        // Clicks on sprites do nothing during a cutscene.
        scene.SelectedSprite = null;
        // The test object itself is the key of the suppression, and the same key must be given to
        // Release, or the clicks below would stay without effect.
        UIManager.Instance.Suppression.Suppress(this, SuppressedParts.Joystick);
        Assert.Equal((CursorKind.Arrow, ExtActionTypes.EXTACTION_NONE), PointAndClick(enemy.CurrTrans!));
        Assert.Null(scene.SelectedSprite);
        UIManager.Instance.Suppression.Release(this);
        // The pointer is not moved. The cursor has to change because the enemy under it died.
        enemy.VLife = 0;
        Step(2);
        Assert.Equal(CursorKind.Arrow, CursorPicker.Current);
        Global.RemoveObject(enemy, true);

        var offset = AwayFromCamera(Far);
        var row = ConfigNPCs.GetNPCVOByID(NpcID)!;
        scene.AddNewNPC(row, scene.Leader!.cx + (int)offset.X, scene.Leader.cy + (int)offset.Z, scene.MapCode, 0, row.SName);
        // Sprites of NPCs get the ID FirstNpcID plus the number of the NPC.
        var npc = ObjectsManager.FindSprite(GScene.FirstNpcID + NpcID)!;
        Step(2);
        Assert.Equal((CursorKind.Talk, ExtActionTypes.EXTACTION_NPCDLG), PointAndClick(npc.CurrTrans!));
        Global.RemoveObject(npc, true);

        Assert.Equal((CursorKind.Take, ExtActionTypes.EXTACTION_GETGOODSPACK), PointAndClick(Drop(1, role.RoleID)));
        // Loot of somebody else shows the forbidden cursor, and the click must not send the hero
        // there for it.
        Assert.Equal((CursorKind.Forbidden, ExtActionTypes.EXTACTION_NONE), PointAndClick(Drop(2, OtherPlayer)));

        // Drop only removes the pack before its own, so the second one has to be taken away here,
        // or it would lie where the herb is placed.
        scene.ServerDelGoodsPack(2, 0);
        var herb = PlaceMonster(9002, Herb, Far);
        Assert.Equal((CursorKind.Arrow, ExtActionTypes.EXTACTION_NONE), PointAndClick(herb.CurrTrans!));
        role.TaskDataList.Add(new TaskData { DoingTaskID = HerbQuest });
        // The same plant, now needed by a quest: both the cursor and the action on arrival change.
        Assert.Equal((CursorKind.Hand, ExtActionTypes.EXTACTION_CAIJI), PointAndClick(herb.CurrTrans!));

        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        var window = Wait<HeroPart>();
        Step(30);
        // A button in a window is seen by the UI camera, so its pixel must be computed with that
        // one and not with the main camera.
        var at = Global.UICamera!.WorldToScreen(window.AllStatsBtn.Transform.Position);
        Input.FeedPointer(new Vector2(at.X, at.Y));
        Step(2);
        Assert.Equal(CursorKind.Hand, CursorPicker.Current);

        Transform Drop(int id, int owner)
        {
            // Removes the previous pack, which lay at the same place: Drop(2, ...) deletes pack 1.
            scene.ServerDelGoodsPack(id - 1, 0);
            // Computed anew for each pack, from where the hero and the camera are now.
            var place = AwayFromCamera(Far);
            scene.ServerNewGoodsPack(new GoodsPackData_Protocal
            {
                autoID = id,
                goodsID = Ore,
                ownerRoleID = owner,
                toX = scene.Leader!.cx + (int)place.X,
                toY = scene.Leader.cy + (int)place.Z,
                productTicks = Global.GetCorrectLocalTime()
            });
            return scene.Goods.Find(id)!.The3DGameObject!.Transform;
        }

        /// <summary>Returns the cursor over the object and the action on arrival after a click.</summary>
        (CursorKind, ExtActionTypes) PointAndClick(Transform target)
        {
            // Ends what an earlier click began, so that cursor and arrival action can only come
            // from this one.
            scene.StopAutomaticActions();
            Global.Data.AutoTravel.End();
            Input.FeedPointer(ToPixel(target));
            Step(2);
            // Read before the button goes down, because the cursor must announce the click and not
            // follow it.
            var cursor = CursorPicker.Current;
            Input.FeedButton(Left, true);
            Step();
            Input.FeedButton(Left, false);
            var arrivalAction = Global.Data.AutoTravel.ArrivalAction.Action;
            Step();
            // The hero may have set off for the target. He is stopped, so that the next object is
            // placed from nearly the same spot.
            scene.StopMoving(scene.Leader!);
            return (cursor, arrivalAction);
        }
    }

    /// <summary>Regression: the hero walked past the NPC.</summary>
    [Fact]
    public void Click_on_the_name_or_quest_icon_of_an_NPC_selects_him()
    {
        const int NpcID = 208, QuestToHandIn = 1013;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        // With this value the quest counts as done and can be handed in, so a quest icon appears
        // over the NPC, which the wait below relies on.
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = QuestToHandIn, DoingTaskVal1 = 1 }];
        var npc = PlaceNpc(NpcID, 0);
        Until(() => Nameplates.Instance!.Find(npc) is HUDNpcInfo { questIcon.Host.ActiveSelf: true });
        Step(30);
        var nameplate = (HUDNpcInfo)Nameplates.Instance!.Find(npc)!;
        var icon = Global.UICamera!.WorldToScreen(nameplate.questIcon!.Transform.Position).AsVector2();
        // Moved by 8 pixels from the anchor of the text, so that the pointer is on the letters.
        var name = Global.UICamera.WorldToScreen(nameplate.textName!.Transform.Position).AsVector2() + new Vector2(0, 8);
        foreach (var pixel in new[] { icon, name })
        {
            Input.FeedPointer(pixel);
            Step(2);
            // The cursor is read first and the click follows, so the cursor is the one shown while
            // merely pointing.
            Assert.Equal((CursorKind.Talk, npc), (CursorPicker.Current, ClickAt(pixel)));
        }
        // 30 pixels beside the icon nothing may be selected, or the plate would catch clicks meant
        // for the ground.
        Assert.Null(ClickAt(icon with { X = icon.X + 30 }));

        // An enemy behind the name can still be attacked. One in front of it hides the name.
        var enemy = PlaceMonster(9001, Wolf, 4);
        Step(2);
        // At 1.1 times the distance of the NPC the wolf is just behind the name, so a plain click
        // selects the NPC.
        MoveUnderName(enemy, name, npc, 1.1f);
        Assert.Equal(npc, ClickAt(name));
        // While the right button is held, the click is an attack and passes through the name to
        // the wolf.
        Input.FeedButton(Right, true);
        Step();
        // A frame has run since the wolf was placed and may have moved it, so it is put back
        // before the click.
        MoveUnderName(enemy, name, npc, 1.1f);
        Assert.Equal(enemy, ClickAt(name));
        Input.FeedButton(Right, false);
        Step();
        // At half the distance the wolf is in front of the name, and no button is needed to select
        // it.
        MoveUnderName(enemy, name, npc, 0.5f);
        Assert.Equal(enemy, ClickAt(name));

        GSprite? ClickAt(Vector2 pixel)
        {
            scene.HitIObject(pixel);
            return scene.SelectedSprite;
        }
    }

    /// <summary>Regression: the hero ran to the ground behind the name. An enemy there can still be attacked.</summary>
    [Theory]
    [InlineData(8, true)]
    [InlineData(5, false)]
    public void Press_on_the_name_of_a_gate_leads_into_it(int level, bool isOpen)
    {
        const int Meadow = 2, Well = 7;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} {level}");
        SendGmCommand($"moveto {Meadow} 3850 4750");
        Until(static () => Global.Data is { PlayGame: true, GameScene.MapCode: Meadow }
            && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        // Single throws unless exactly one gate of this map leads to the well.
        var gate = Global.CurrentMapData!.CurretMapTeleport.Values.Single(static gate => gate.To == Well);
        Until(() => Nameplates.Instance!.Find(gate) != null);
        Step(60);
        var name = Global.UICamera!.WorldToScreen(Nameplates.Instance!.Find(gate)!.textName!.Transform.Position).AsVector2()
            + new Vector2(0, 8);
        var enemy = PlaceMonster(9001, Wolf, 4);
        Input.FeedPointer(name);
        Step(2);
        MoveUnderName(enemy, name, gate, 1.1f);
        var scene = Global.Data.GameScene!;
        // Without a held button HitIObject picks the enemy behind the gate's name, unlike the NPC,
        // whose name wins in that position.
        scene.HitIObject(name);
        Assert.Equal(enemy, scene.SelectedSprite);
        Global.RemoveObject(enemy, true);
        // The gate must also work for a hero who is fighting.
        scene.Leader!.FightState = 1;
        Input.FeedButton(Left, true);
        Step();
        Assert.Equal((CursorKind.Arrow, null), (CursorPicker.Current, scene.SelectedSprite));
        // The button stays down all the while. A hero of level 8 ends up on the other map; one of
        // level 5 reaches the gate but stays, and is told that he needs level 6.
        Until(() => isOpen ? Global.Data.GameScene is { MapCode: Well } : scene.GateAtLeader == gate
            && World.FindAll<UILabel>().Any(static label => label.text == "You need level 6 to pass"));
        Input.FeedButton(Left, false);
    }

    /// <summary>Puts the enemy's body where the name is on the screen.</summary>
    /// <param name="shareOfDistance">Its distance to the camera, compared with that of the name's owner.</param>
    private static void MoveUnderName(GSprite enemy, Vector2 name, IObject owner, float shareOfDistance)
    {
        var ray = Global.MainCamera!.ScreenRay(name);
        // With an owner 10 units from the camera, a share of 1.1 puts the enemy at 11, behind the
        // name, and 0.5 puts it at 5, in front.
        var distance = Vector3.Distance(ray.Origin, owner.The3DGameObject!.Transform.Position) * shareOfDistance;
        // Lowered by 0.4, so that the ray passes through the body above the sprite's origin and
        // not through its feet.
        enemy.CurrTrans!.Position = ray.Origin + Vector3.Normalize(ray.Direction) * distance - Vector3.UnitY * 0.4f;
    }

    /// <summary>Pointing at a name must not give it priority over the others, or two names would keep changing places under the
    /// mouse.</summary>
    [Fact]
    public void Overlapping_names_keep_their_places_under_the_mouse()
    {
        const int Front = 208, Back = 209;
        LogIn("anna");
        // The second NPC stands only 30 cm behind the first, so their names overlap.
        GSprite[] npcs = [PlaceNpc(Front, 0), PlaceNpc(Back, 30)];
        Until(() => npcs.All(static npc => Nameplates.Instance!.Find(npc) != null));
        Step(60);
        foreach (var npc in npcs)
        {
            var name = Nameplates.Instance!.Find(npc)!.textName!;
            // Noted before the pointer arrives. The name must still be there in each of the 60
            // frames, and its owner must remain the hovered one.
            var place = ToScreen(name);
            Input.FeedPointer(place + new Vector2(0, 8));
            for (var frame = 0; frame < 60; frame++)
            {
                Step();
                Assert.Equal((npc.VSName, place), (Global.Data.GameScene!.Hovered?.VSName, ToScreen(name)));
            }
        }

        static Vector2 ToScreen(BatchesText name) => Global.UICamera!.WorldToScreen(name.Transform.Position).AsVector2();
    }

    /// <summary>Places an NPC beside the hero, where no banner covers the name.</summary>
    /// <param name="fartherAway">In cm.</param>
    private static GSprite PlaceNpc(int id, int fartherAway)
    {
        var scene = Global.Data.GameScene!;
        var away = AwayFromCamera(3);
        var row = ConfigNPCs.GetNPCVOByID(id)!;
        // Swapping X and Z with one sign changed turns the direction by a right angle: away = (0,
        // 0, 300) becomes (300, 0, 0), beside the hero. A fartherAway of 30 then adds (0, 0, 30).
        var offset = new Vector3(away.Z, 0, -away.X) + Vector3.Normalize(away) * fartherAway;
        scene.AddNewNPC(row, scene.Leader!.cx + (int)offset.X, scene.Leader.cy + (int)offset.Z, scene.MapCode, 0, row.SName);
        return ObjectsManager.FindSprite(GScene.FirstNpcID + id)!;
    }

    [Fact]
    public void Change_of_language_renames_nameplates_and_map()
    {
        LogIn("anna");
        // The language is shared by the whole program, so it is restored in the finally block even
        // if an assertion fails; other tests would run in the wrong one otherwise.
        var language = Global.Language;
        var map = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<Minimap>()!;
        try
        {
            var scene = Global.Data.GameScene!;
            var lamp = ConfigNPCs.GetNPCVOByID(301)!;
            scene.AddNewNPC(lamp, scene.Leader!.cx + 200, scene.Leader.cy, scene.MapCode, 0, lamp.SName);
            Step();
            var oldNames = ReadNames();
            Assert.Contains("", oldNames);
            UIManager.Instance.OpenUI(UIDefine.eCharactor);
            Step();
            Global.Language = "zh";
            Step(2);
            // The intersection holds texts that are shown both before and after the change. Apart
            // from the excepted one, a single survivor is a plate or map name that was not
            // renamed.
            Assert.Empty(ReadNames().Intersect(oldNames).Except([""]));
            // An open window would keep its texts in the old language.
            Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eCharactor));
        }
        finally
        {
            Global.Language = language;
        }

        // Each call reads the plates anew and copies their texts into a list, so the names from
        // before the change are not altered by it.
        List<string> ReadNames() => [.. Nameplates.Instance!.Shown.Where(static plate => plate is HUDNpcInfo)
            .Select(static plate => plate.textName!.text), map.MapName.text];
    }
}
