using Dawnmere.Engine;
using Dawnmere.Protocol;
using Dawnmere.Realms.Trial;
using Server.Data;
using Server.Tools;
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Two clients in one realm: one is the whole game, the other a friend who comes to see the player.</summary>
public sealed class CompanyTests
{
    private const int Warrior = 0, Horse = 6002, Armour = 3003, GetOn = 1, GetOff = 2, HorsesLevel = 8;

    public CompanyTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void Players_see_each_other_walk_ride_change_clothes_and_leave()
    {
        using var life = new PlayedLife(Warrior, masters: "friend");
        var (scene, leader, crowd) = (Global.Data.GameScene!, Global.Data.GameScene!.Leader!, GScene.mVisibleOtherRoleCount);
        using var friend = new TrialPlayer(life.Realm.Address);
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        friend.LogOn();
        friend.ListRoles();
        var id = friend.CreateRole("Bert").RoleID;
        var role = friend.Enter(id);
        friend.Play(id);
        Assert.Equal(leader.RoleID, friend.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.RoleID);
        life.Watch(() => ObjectsManager.FindSprite(id) is { Load3DResOK: true }, "his friend comes");
        var bert = ObjectsManager.FindSprite(id)!;
        Assert.Equal("Bert", bert.ShowName);
        leader.PKMode = GPKModes.Whole;
        life.Watch(() => bert.NameColor != Color.White, "a name tells whom he may fight now");
        leader.PKMode = GPKModes.Normal;

        // The friend walks, and so does the player.
        var (x, y) = (role.PosX / 100, role.PosY / 100);
        Send(CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, role.MapCode, 2, 0, 0, 0, 0, 0, 0, [x, y, x - 1, y, x - 3, y])));
        life.Watch(() => bert.Action == GActions.Run, "his friend runs");
        life.Watch(() => bert.Action == GActions.Stand && bert.cx / 100 == x - 3, "his friend gets there");
        var goal = new Point(leader.cx, leader.cy + 200);
        Assert.True(scene.LinearMove(leader, goal, GActions.Run));
        life.Watch(() => leader.Coordinate == goal, "he gets there");
        Assert.Equal(leader.RoleID, ((SpriteNotifyOtherMoveData)friend.Client.Wait((int)CMD_SPR_MOVE).objectData!).roleID);

        // He rides, and gets off again.
        Order($"-setlev Bert {HorsesLevel}");
        Order($"-additem Bert {Horse} 1");
        friend.Client.Wait((int)CMD_SPR_ADD_GOODS);
        friend.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{GetOn}");
        life.Watch(() => bert.mHorseObject.Exists(), "his friend rides");
        Assert.Equal(1, bert.BodyObject!.Transform.WorldScale.Y, 0.05f);
        friend.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{GetOff}");
        life.Watch(() => !bert.mHorseObject.Exists(), "his friend gets off");
        Assert.Equal(bert.The3DGameObject, bert.BodyObject!.Transform.Parent!.Host);

        // He changes his clothes. Who is not to be seen stays hidden, whatever he puts on.
        var before = bert.BodyObject;
        Order($"-additem Bert {Armour} 1");
        var armour = friend.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        friend.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{armour.id}:0");
        life.Watch(() => bert.BodyObject != before && bert.BodyObject.Exists(), "his friend changes his clothes");
        Global.Data.SysSetting!.HideOtherRoles = true;
        life.Watch(() => !bert.BodyObject!.ActiveSelf, "his friend is hidden");
        before = bert.BodyObject;
        friend.Client.Send((int)CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{armour.id}");
        life.Watch(() => bert.BodyObject != before && bert.BodyObject.Exists(), "his friend undresses");
        Assert.Equal((false, crowd), (bert.BodyObject!.ActiveSelf, GScene.mVisibleOtherRoleCount));
        Global.Data.SysSetting.HideOtherRoles = false;
        life.Watch(() => bert.BodyObject!.ActiveSelf, "his friend is there again");

        // He leaves, and takes his name with him.
        friend.Client.Dispose();
        life.Watch(() => ObjectsManager.FindSprite(id) == null, "his friend leaves");
        Assert.True(bert.mDestroyed);
        Assert.Null(HeadPlates.Instance!.Find(bert));
        Assert.Empty(life.Complaints);

        void Send(TCPGameServerCmds command, byte[] body) => friend.Client.Send((int)command, body);

        void Order(string line) => Send(CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));
    }
}
