using System.Collections;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>A hostile server sends more objects than the game can handle.</summary>
public sealed class HostileServerTests(GamePackage package) : TownTestBase(package)
{
    private const int Max = GData.MaxObjectsOfOneKind, KnownID = 1_000_000_000, NewID = KnownID + Max;

    [Fact]
    public void Full_map_accepts_a_new_object_only_after_another_one_has_left()
    {
        LogIn("anna");
        var data = Global.Data;
        var scene = data.GameScene!;
        var kinds = new (TCPGameServerCmds Command, IDictionary Objects, Func<int, object> Create, Action<int> Remove)[]
        {
            (TCPGameServerCmds.CMD_SYSTEM_MONSTER, data.SystemMonsters,
                static id => new MonsterData { RoleID = id, ExtensionID = 101, LifeV = 1, MaxLifeV = 1 },
                // Regression: no monster appeared after the hero had killed 1000 on one map.
                id =>
                {
                    data.SystemMonsters[id].LifeV = 0;
                    Global.RemoveObject(ObjectsManager.FindSprite(id), true);
                }),
            (TCPGameServerCmds.CMD_SPR_NEWHERO, data.Heros,
                static id => new HeroDataMini { RoleID = id, LifeV = 1, MaxLifeV = 1 }, scene.ServerRoleLeave),
            (TCPGameServerCmds.CMD_SPR_NEWJUNQI, data.JunQis,
                static id => new JunQiData { JunQiID = id, CurrentLifeV = 1, LifeV = 1 },
                id =>
                {
                    scene.ServerHideJunQi(id);
                    Until(() => data.JunQis.Count < Max);
                }),
            (TCPGameServerCmds.CMD_SPR_NEWFAKEROLE, data.FakeRoles, static id => new FakeRoleData { FakeRoleID = id },
                scene.ServerHideFakeRole),
            (TCPGameServerCmds.CMD_SPR_NEWNPC, Global.CurrentMapData!.CurrMapNpcs, static id => new NPCRole { NpcID = id },
                scene.RemoveNPC),
        };
        foreach (var (command, objects, create, remove) in kinds)
        {
            for (var id = KnownID; objects.Count < Max; id++) objects[id] = create(id);
            Receive(command, create(NewID));
            Assert.False(objects.Contains(NewID), $"{command}");
            var update = create(KnownID);
            Receive(command, update);
            Assert.Same(update, objects[KnownID]);
            remove(KnownID);
            Receive(command, create(NewID));
            Assert.True(objects.Contains(NewID), $"{command}");
        }
    }

    [Fact]
    public void Leader_has_at_most_1000_items_quests_and_buffs()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        for (var id = KnownID; id <= NewID; id++)
        {
            Receive(TCPGameServerCmds.CMD_SPR_ADD_GOODS, new AddGoodsData { id = id, goodsID = 1005, goodsNum = 1 });
            Receive(TCPGameServerCmds.CMD_SPR_NEWTASK, new TaskData { DbID = id, DoingTaskID = 1001 });
            Receive(TCPGameServerCmds.CMD_SPR_BUFFERDATA, new BufferData { BufferID = id });
        }
        Assert.Equal((Max, Max, Max), (role.GoodsDataList!.Count, role.TaskDataList!.Count, role.BufferDataList!.Count));
        Receive(TCPGameServerCmds.CMD_SPR_BUFFERDATA, new BufferData { BufferID = KnownID, BufferVal = 5 });
        Assert.Equal(5, Global.GetBufferDataByID(KnownID)!.BufferVal);
    }

    private static void Receive(TCPGameServerCmds command, object record) =>
        NotificationCenter.Instance.Execute((int)command, new SVSocketConnectEventArgs { CmdID = (int)command, objectData = record });
}
