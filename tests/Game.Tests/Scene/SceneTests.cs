using Dawnmere.Engine;
using Server.Data;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The scene: barriers, NPCs, the number of visible players, and cleaning up after a map change.</summary>
public sealed class SceneTests : MapTestBase
{
    private static byte[,] Ground => Global.CurrentMapData!.fixedObstruction!;

    [Fact]
    public void Barrier_blocks_its_line_while_shown()
    {
        LoadMap(1, 1, ["", "", "", "", "", "...#"]);
        var light = new SceneObject("light", new SceneObject("gates"));
        GGuangMuData AddBarrier(int id, int x) => Global.CurrentMapData!.GuangMuDict[id] =
            new GGuangMuData { ID = id, Path = "gates/light", ZuDangs = [new Point(x, 3), new Point(x, 8)] };
        AddBarrier(1, 3);
        Scene.SetGuangMuState(1, 1, mapCode: 9);
        Assert.Equal(1, Ground[3, 3]);
        Scene.SetGuangMuState(1, 1, mapCode: -1);
        Scene.SetGuangMuState(1, 1, mapCode: 1);
        Assert.Equal(13, Enumerable.Range(0, 15 * 15).Count(static cell => Ground[cell % 15, cell / 15] == 0));
        Assert.True(light.ActiveSelf);
        // A barrier that shares cells with another one stays closed when the other one opens.
        AddBarrier(2, 4);
        Scene.SetGuangMuState(2, 1, -1);
        Scene.SetGuangMuState(1, 0, -1);
        Assert.Equal((1, 0, 0), (Ground[3, 4], Ground[4, 4], Ground[3, 5]));
        Scene.SetGuangMuStateAll(0);
        Assert.Equal((1, 0, false), (Ground[4, 4], Ground[3, 5], light.ActiveSelf));
        // A barrier without its light effect does not block anything.
        AddBarrier(3, 6).Path = "gates/lost";
        Scene.SetGuangMuState(3, 1, -1);
        Assert.Equal(1, Ground[6, 4]);
    }

    [Fact]
    public void Npcs_exist_only_near_the_leader()
    {
        LoadMap(1, 1, ["S"]);
        ConfigNPCs.NPCVODict[30] = new NPCInfoVO { ID = 30, IsSafe = 1 };
        ConfigNPCs.NPCVODict[31] = new NPCInfoVO { ID = 31, TaskList = [8, 9] };
        foreach (var (id, x) in new[] { (30, 150), (31, 550), (32, 650) })
            Global.CurrentMapData!.AddNPC(new NPCRole { NpcID = id, PosX = x, PosY = 150, MapCode = 1 });
        Scene.RefreshNPCs(false);
        Assert.True(Shows(30));
        Assert.False(Shows(31) || Shows(32));
        // The cells around some NPCs are safe.
        Assert.Equal((255, 254, 1), (Terrain(0, 0), Terrain(3, 3), Terrain(4, 1)));
        Leader.TaskDataList!.Add(new TaskData { DoingTaskID = 9 });
        (LeaderSprite.LockSpriteChangePosition, LeaderSprite.Coordinate) = (true, new Point(150, 1750));
        Scene.RefreshNPCs(true);
        Assert.True(Shows(30));
        LeaderSprite.Coordinate = new Point(150, 1960);
        Scene.RefreshNPCs(false);
        Assert.False(Shows(30));
        Assert.Equal((255, 0), (Terrain(0, 0), Terrain(3, 3)));
        // A wide window shows more of the map, so the NPC appears.
        var width = Screen.WindowWidth;
        var height = Screen.WindowHeight;
        Screen.SetWindowSize(2560, 1080);
        Scene.RefreshNPCs(false);
        Screen.SetWindowSize(width, height);
        Assert.True(Shows(30));

        static bool Shows(int npcID) => ObjectsManager.FindSprite(GScene.FirstNpcID + npcID) != null;

        static int Terrain(int x, int y) => Global.CurrentMapData!.TerrainWithTeleports![x, y];
    }

    [Fact]
    public void Other_players_appear_one_per_frame_up_to_the_limit()
    {
        LoadMap(1, 1, []);
        Global.Data.SysSetting = new SystemSettingData { HideOtherRoles = false };
        (var before, QdQualityManager.MaxVisiblePlayer) = (QdQualityManager.MaxVisiblePlayer, 2);
        try
        {
            for (var id = 10; id < 14; id++) Scene.ToLoadOtherRole(new RoleData { RoleID = id, LifeV = 5, MaxLifeV = 5 }, 250, 250, 0, 0);
            Assert.Equal(5, ObjectsManager.SpriteList.Count);
            RunFrames(1);
            Assert.Equal([10], Seen());
            RunFrames(20);
            Assert.Equal(2, Seen().Length);
            Scene.ServerRoleLeave(Seen()[0]);
            RunFrames(20);
            Assert.Equal((2, 2), (Seen().Length, GScene.mVisibleOtherRoleCount));
            Global.Data.SysSetting.HideOtherRoles = true;
            RunFrames(10);
            Assert.Empty(Seen());
            Global.Data.SysSetting.HideOtherRoles = false;
            RunFrames(20);
            Assert.Equal(2, Seen().Length);
            Scene.ClearScene();
            Assert.Equal(0, GScene.mVisibleOtherRoleCount);
        }
        finally
        {
            QdQualityManager.MaxVisiblePlayer = before;
        }

        static int[] Seen() => [.. ObjectsManager.SpriteList.Values
            .Where(static sprite => sprite is { SpriteType: GSpriteTypes.Other, OtherRoleVisiable: true })
            .Select(static sprite => sprite.RoleID)];
    }

    [Fact]
    public void Pet_of_a_hidden_player_is_hidden()
    {
        const int master = 10, pet = 80;
        LoadMap(1, 1, []);
        Global.Data.SysSetting = new SystemSettingData { HideOtherRoles = true, HideOtherPetes = false };
        Scene.PetCommond(new PetData { PetId = pet, State = 1, OwnerRoleID = master, X = 250, Y = 250, MoveSpeed = 1 });
        Scene.ToLoadOtherRole(new RoleData { RoleID = master, LifeV = 5, MaxLifeV = 5 }, 250, 250, 0, 0);
        foreach (var isHidden in new[] { true, false, true, false })
        {
            Global.Data.SysSetting.HideOtherRoles = isHidden;
            RunFrames(40);
            Assert.Equal((!isHidden, !isHidden), (ObjectsManager.FindSprite(master)!.Visiblity, ObjectsManager.FindSprite(pet)!.Visiblity));
        }
    }

    /// <summary>A server could otherwise stop the game with too many.</summary>
    [Fact]
    public void Map_has_at_most_1000_pets_and_telegraphs()
    {
        const int Circle = 9300;
        LoadMap(1, 1, []);
        for (var id = 1; id <= 1001; id++)
        {
            Scene.PetCommond(new PetData { PetId = id + 5000, State = 1, X = 250, Y = 250, MoveSpeed = 1 });
            Scene.Telegraphs.Add(new DecorationData
            {
                AutoID = id,
                DecoID = Circle,
                MapCode = 1,
                StartTicks = Global.GetCorrectLocalTime(),
                MaxLiveTicks = 100_000,
            });
        }
        Assert.Equal((1000, 1000), (ObjectsManager.SpriteList.Count, Scene.Telegraphs.Circles.Count()));
    }

    [Fact]
    public void Players_take_the_place_of_other_players_pets()
    {
        LoadMap(1, 1, []);
        Global.Data.SysSetting = new SystemSettingData { HideOtherRoles = false, HideOtherPetes = false };
        (var before, QdQualityManager.MaxVisiblePlayer) = (QdQualityManager.MaxVisiblePlayer, 4);
        try
        {
            foreach (var master in new[] { 10, 11 }) Come(master);
            RunFrames(40);
            Assert.Equal([10, 11, 80, 81], Seen());
            Come(12);
            RunFrames(40);
            Assert.Equal([10, 11, 12], Seen().Where(static id => id < 80));
            Assert.Equal(4, GScene.mVisibleOtherRoleCount);
            // The new limit is lower, but players that are already visible stay.
            QdQualityManager.MaxVisiblePlayer = 3;
            Scene.ForceRefreshUpdateOtherRole();
            for (var frame = 0; frame < 40; frame++)
            {
                RunFrames(1);
                Assert.Equal([10, 11, 12], Seen().Where(static id => id < 80));
            }
            Assert.Equal(3, GScene.mVisibleOtherRoleCount);
            // When a player leaves, a waiting player takes his place, and no pet appears in between.
            Come(13);
            RunFrames(20);
            foreach (var sprite in ObjectsManager.SpriteList.Values.Where(static sprite => sprite.SpriteType == GSpriteTypes.Pet))
                sprite.BodyObject = new SceneObject("body", sprite.The3DGameObject);
            Scene.ServerRoleLeave(10);
            for (var frame = 0; frame < 40; frame++)
            {
                RunFrames(1);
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
            sprite is { SpriteType: GSpriteTypes.Other or GSpriteTypes.Pet, Visiblity: true })
                .Select(static sprite => sprite.RoleID).Order()];
    }

    [Fact]
    public void Frame_rate_monitor_reports_only_lasting_slowness()
    {
        var watch = new FrameRateMonitor(25, 2);
        Assert.DoesNotContain(true, Enumerable.Range(0, 100).Select(_ => watch.Add(1 / 30f)));
        Assert.Equal(1, Enumerable.Range(0, 42).Count(_ => watch.Add(1 / 20f)));
        Assert.DoesNotContain(true, Enumerable.Range(0, 100).Select(frame => watch.Add(frame % 2 == 0 ? 1 / 20f : 1 / 30f)));
    }

    [Fact]
    public void Repeated_map_changes_leave_no_objects_behind()
    {
        LoadMap(1, 1, [], "<Teleport Code='1' Key='10' X='850' Y='150' Radius='300' To='3' TeleportType='0' Show='1' />");
        ConfigMonsters.MonsterXmlNode[1] = new MonsterVO { ID = 1, ConstDir = -1 };
        var after = new List<(int, int, int, int)>();
        for (var change = 0; change < 100; change++)
        {
            Scene.ToLoadMonster(new MonsterData { RoleID = 50 + change, LifeV = 5, MaxLifeV = 5, ExtensionID = 1 }, 250, 250, 0);
            Scene.ToLoadOtherRole(new RoleData { RoleID = 500 + change, LifeV = 5, MaxLifeV = 5 }, 350, 250, 0, 0);
            Scene.LinearMove(LeaderSprite, Cell(9, 9), GActions.Run);
            RunFrames(3);
            Scene.ClearScene();
            Scene.LoadScene(1, 150, 150, 0, false);
            RunFrames(3);
            if (change is 0 or 99)
                after.Add((World.FindAll<Transform>(includeInactive: true).Count, RenderManager._IObjectsDict.Count,
                ObjectsManager.ObjectDict.Count, GScene.mVisibleOtherRoleCount));
        }
        Assert.Equal(after[0], after[1]);
    }

    [Fact]
    public void Missing_cutscene_ends_at_once()
    {
        LoadMap(1, 1, []);
        var isOver = false;
        Scene.PlayCG(1, 150, 150, () => isOver = true);
        Assert.True(UIManager.Instance.Suppression.Has(SuppressedParts.Joystick));
        while (QdResourceManager.mLoaderWaitingQueue.Count + QdResourceManager.DownloadingWWWs.Count > 0) GameLoop.Step(0.01);
        Assert.True(isOver);
        Assert.False(UIManager.Instance.Suppression.Has(SuppressedParts.Joystick));
    }

    [Fact]
    public void Damaged_map_is_not_entered()
    {
        UIManager.Instance.Init(new SceneObject("interface"));
        LoadMap(1, 1, []);
        Global.CurrentMapLoader = Bundle.Open(BundleWriter.Write([("obs.bytes", new byte[20])]), "damaged");
        Scene.LoadScene(1, 150, 150, 0, false);
        Assert.False(Scene.EnableChangMap);
        Assert.Null(Scene.Leader);
        // The player returns to the login in the next frame.
        GameLoop.Step(1 / 60.0);
        Assert.Null(GameInstance.Game.CurrentSession.roleData);
    }

    private void RunFrames(int count)
    {
        for (; count > 0; count--)
        {
            GameLoop.Step(1 / 60.0);
            Scene.onRenderScene();
            RenderManager.ProcessRenderObject();
        }
    }
}
