using Dawnmere.Engine;
using Server.Data;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What the scene shows of its map and of those on it, and what is left of a map that was left.</summary>
public sealed class SceneTests : MapStage
{
    private static byte[,] Ground => Global.CurrentMapData!.fixedObstruction!;

    [Fact]
    public void Curtains_bar_a_line_while_they_are_shown()
    {
        Draw(1, 1, ["", "", "", "", "", "...#"]);
        var light = new SceneObject("light", new SceneObject("gates"));
        GGuangMuData Curtain(int id, int x) => Global.CurrentMapData!.GuangMuDict[id] =
            new GGuangMuData { ID = id, Path = "gates/light", ZuDangs = [new Point(x, 3), new Point(x, 8)] };
        Curtain(1, 3);
        Scene.SetGuangMuState(1, 1, mapCode: 9);
        Assert.Equal(1, Ground[3, 3]);
        Scene.SetGuangMuState(1, 1, mapCode: -1);
        Scene.SetGuangMuState(1, 1, mapCode: 1);
        Assert.Equal(13, Enumerable.Range(0, 15 * 15).Count(static cell => Ground[cell % 15, cell / 15] == 0));
        Assert.True(light.ActiveSelf);
        // One that shares cells stays shut when the other opens.
        Curtain(2, 4);
        Scene.SetGuangMuState(2, 1, -1);
        Scene.SetGuangMuState(1, 0, -1);
        Assert.Equal((1, 0, 0), (Ground[3, 4], Ground[4, 4], Ground[3, 5]));
        Scene.SetGuangMuStateAll(0);
        Assert.Equal((1, 0, false), (Ground[4, 4], Ground[3, 5], light.ActiveSelf));
        // A curtain whose light is not there bars nothing.
        Curtain(3, 6).Path = "gates/lost";
        Scene.SetGuangMuState(3, 1, -1);
        Assert.Equal(1, Ground[6, 4]);
    }

    [Fact]
    public void Villagers_are_there_while_the_leader_is_near()
    {
        Draw(1, 1, ["S"]);
        ConfigNPCs.NPCVODict[30] = new NPCInfoVO { ID = 30, IsSafe = 1 };
        ConfigNPCs.NPCVODict[31] = new NPCInfoVO { ID = 31, TaskList = [8, 9] };
        foreach (var (id, x) in new[] { (30, 150), (31, 550), (32, 650) }) Global.CurrentMapData!.AddNPC(new NPCRole { NpcID = id, PosX = x, PosY = 150, MapCode = 1 });
        Scene.RefreshNPCs(false);
        Assert.True(Shows(30));
        Assert.False(Shows(31) || Shows(32));
        // Around some nobody is hurt.
        Assert.Equal((255, 254, 1), (Terrain(0, 0), Terrain(3, 3), Terrain(4, 1)));
        Leader.TaskDataList!.Add(new TaskData { DoingTaskID = 9 });
        (Hero.LockSpriteChangePosition, Hero.Coordinate) = (true, new Point(150, 1750));
        Scene.RefreshNPCs(true);
        Assert.True(Shows(30));
        Hero.Coordinate = new Point(150, 1960);
        Scene.RefreshNPCs(false);
        Assert.False(Shows(30));
        Assert.Equal((255, 0), (Terrain(0, 0), Terrain(3, 3)));
        // In a wide window he is in the picture.
        var width = Screen.WindowWidth;
        var height = Screen.WindowHeight;
        Screen.SetWindowSize(2560, 1080);
        Scene.RefreshNPCs(false);
        Screen.SetWindowSize(width, height);
        Assert.True(Shows(30));

        static bool Shows(int villager) => ObjectsManager.FindSprite(GScene.FirstNpcID + villager) != null;

        static int Terrain(int x, int y) => Global.CurrentMapData!.TerrainWithTeleports![x, y];
    }

    [Fact]
    public void Others_show_up_to_a_number_and_one_a_frame()
    {
        Draw(1, 1, []);
        Global.Data.SysSetting = new SystemSettingData { HideOtherRoles = false };
        (var before, QdQualityManager.MaxVisiblePlayer) = (QdQualityManager.MaxVisiblePlayer, 2);
        try
        {
            for (var id = 10; id < 14; id++) Scene.ToLoadOtherRole(new RoleData { RoleID = id, LifeV = 5, MaxLifeV = 5 }, 250, 250, 0, 0);
            Assert.Equal(5, ObjectsManager.SpriteList.Count);
            Frames(1);
            Assert.Equal([10], Seen());
            Frames(20);
            Assert.Equal(2, Seen().Length);
            Scene.ServerRoleLeave(Seen()[0]);
            Frames(20);
            Assert.Equal((2, 2), (Seen().Length, GScene.mVisibleOtherRoleCount));
            Global.Data.SysSetting.HideOtherRoles = true;
            Frames(10);
            Assert.Empty(Seen());
            Global.Data.SysSetting.HideOtherRoles = false;
            Frames(20);
            Assert.Equal(2, Seen().Length);
            Scene.ClearScene();
            Assert.Equal(0, GScene.mVisibleOtherRoleCount);
        }
        finally
        {
            QdQualityManager.MaxVisiblePlayer = before;
        }

        static int[] Seen() => [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite is { SpriteType: GSpriteTypes.Other, OtherRoleVisiable: true })
            .Select(static sprite => sprite.RoleID)];
    }

    [Fact]
    public void No_pet_runs_about_without_its_master()
    {
        const int master = 10, pet = 80;
        Draw(1, 1, []);
        Global.Data.SysSetting = new SystemSettingData { HideOtherRoles = true, HideOtherPetes = false };
        Scene.PetCommond(new PetData { PetId = pet, State = 1, OwnerRoleID = master, X = 250, Y = 250, MoveSpeed = 1 });
        Scene.ToLoadOtherRole(new RoleData { RoleID = master, LifeV = 5, MaxLifeV = 5 }, 250, 250, 0, 0);
        foreach (var isHidden in new[] { true, false, true, false })
        {
            Global.Data.SysSetting.HideOtherRoles = isHidden;
            Frames(40);
            Assert.Equal((!isHidden, !isHidden), (ObjectsManager.FindSprite(master)!.Visiblity, ObjectsManager.FindSprite(pet)!.Visiblity));
        }
    }

    [Fact]
    public void Players_go_before_the_pets_of_others()
    {
        Draw(1, 1, []);
        Global.Data.SysSetting = new SystemSettingData { HideOtherRoles = false, HideOtherPetes = false };
        (var before, QdQualityManager.MaxVisiblePlayer) = (QdQualityManager.MaxVisiblePlayer, 4);
        try
        {
            foreach (var master in new[] { 10, 11 }) Come(master);
            Frames(40);
            Assert.Equal([10, 11, 80, 81], Seen());
            Come(12);
            Frames(40);
            Assert.Equal([10, 11, 12], Seen().Where(static id => id < 80));
            Assert.Equal(4, GScene.mVisibleOtherRoleCount);
            // Fewer fit in, and nobody is away for a moment because of it.
            QdQualityManager.MaxVisiblePlayer = 3;
            Scene.ForceRefreshUpdateOtherRole();
            for (var frame = 0; frame < 40; frame++)
            {
                Frames(1);
                Assert.Equal([10, 11, 12], Seen().Where(static id => id < 80));
            }
            Assert.Equal(3, GScene.mVisibleOtherRoleCount);
            // Whoever waits takes the place of one who goes, and no pet is seen in between.
            Come(13);
            Frames(20);
            foreach (var sprite in ObjectsManager.SpriteList.Values.Where(static sprite => sprite.SpriteType == GSpriteTypes.Pet))
                sprite.BodyObject = new SceneObject("body", sprite.The3DGameObject);
            Scene.ServerRoleLeave(10);
            for (var frame = 0; frame < 40; frame++)
            {
                Frames(1);
                Assert.DoesNotContain(Seen(), static id => id >= 80);
            }
            Assert.Equal([11, 12, 13], Seen());
        }
        finally
        {
            QdQualityManager.MaxVisiblePlayer = before;
        }

        void Come(int master)
        {
            Scene.ToLoadOtherRole(new RoleData { RoleID = master, LifeV = 5, MaxLifeV = 5 }, 250, 250, 0, 0);
            Scene.PetCommond(new PetData { PetId = master + 70, State = 1, OwnerRoleID = master, X = 250, Y = 250, MoveSpeed = 1 });
        }

        static int[] Seen() => [.. ObjectsManager.SpriteList.Values.Where(static sprite =>
            sprite is { SpriteType: GSpriteTypes.Other or GSpriteTypes.Pet, Visiblity: true }).Select(static sprite => sprite.RoleID).Order()];
    }

    [Fact]
    public void Slowness_counts_when_it_lasts()
    {
        var watch = new FrameRateMonitor(25, 2);
        Assert.DoesNotContain(true, Enumerable.Range(0, 100).Select(_ => watch.Add(1 / 30f)));
        Assert.Equal(1, Enumerable.Range(0, 42).Count(_ => watch.Add(1 / 20f)));
        Assert.DoesNotContain(true, Enumerable.Range(0, 100).Select(frame => watch.Add(frame % 2 == 0 ? 1 / 20f : 1 / 30f)));
    }

    [Fact]
    public void A_hundred_changes_of_the_map_leave_as_much_as_one()
    {
        Draw(1, 1, [], "<Teleport Code='1' Key='10' X='850' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        ConfigMonsters.MonsterXmlNode[1] = new MonsterVO { ID = 1, ConstDir = -1 };
        var after = new List<(int, int, int, int)>();
        for (var change = 0; change < 100; change++)
        {
            Scene.ToLoadMonster(new MonsterData { RoleID = 50 + change, LifeV = 5, MaxLifeV = 5, ExtensionID = 1 }, 250, 250, 0);
            Scene.ToLoadOtherRole(new RoleData { RoleID = 500 + change, LifeV = 5, MaxLifeV = 5 }, 350, 250, 0, 0);
            Scene.LinearMove(Hero, Cell(9, 9), GActions.Run);
            Frames(3);
            Scene.ClearScene();
            Scene.LoadScene(1, 150, 150, 0, false);
            Frames(3);
            if (change is 0 or 99)
                after.Add((World.FindAll<Transform>(includeInactive: true).Count, RenderManager._IObjectsDict.Count,
                ObjectsManager.ObjectDict.Count, GScene.mVisibleOtherRoleCount));
        }
        Assert.Equal(after[0], after[1]);
    }

    [Fact]
    public void A_film_that_cannot_be_had_keeps_nobody_waiting()
    {
        Draw(1, 1, []);
        var isOver = false;
        Scene.PlayCG(1, 150, 150, () => isOver = true);
        Assert.True(UIManager.Instance.Suppression.Has(SuppressedParts.Joystick));
        while (QdResourceManager.mLoaderWaitingQueue.Count + QdResourceManager.DownloadingWWWs.Count > 0) GameLoop.Step(0.01);
        Assert.True(isOver);
        Assert.False(UIManager.Instance.Suppression.Has(SuppressedParts.Joystick));
    }

    [Fact]
    public void A_damaged_map_is_not_entered()
    {
        UIManager.Instance.Init(new SceneObject("interface"));
        Draw(1, 1, []);
        Global.CurrentMapLoader = Bundle.Open(BundleWriter.Write([("obs.bytes", new byte[20])]), "damaged");
        Scene.LoadScene(1, 150, 150, 0, false);
        Assert.False(Scene.EnableChangMap);
        Assert.Null(Scene.Leader);
        // The player gets back to the login in the next frame.
        GameLoop.Step(1 / 60.0);
        Assert.Null(GameInstance.Game.CurrentSession.roleData);
    }

    private void Frames(int count)
    {
        for (; count > 0; count--)
        {
            GameLoop.Step(1 / 60.0);
            Scene.onRenderScene();
            RenderManager.ProcessRenderObject();
        }
    }
}
