using System.Numerics;
using System.Text.RegularExpressions;
using Dawnmere.Engine;
using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;
using KyAudio;
using Server.Data;
using Server.Tools;
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Two clients in one realm: one is the whole game, the other a friend who comes to see the player.</summary>
public sealed class TwoPlayerTests
{
    private const int Warrior = 0, Horse = 6002, Armour = 3003, GetOn = 1, GetOff = 2, HorsesLevel = 8, Crablet = 6301, Slime = 101, Meadow = 2, Charge = 102;

    public TwoPlayerTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    /// <summary>The hero invites his friend, follows him into the well, and finds him there.</summary>
    [Fact]
    public void A_team_fights_in_the_same_dungeon()
    {
        const int Well = 7;
        using var life = new StoryBot(Warrior, masters: StoryBot.Account);
        using var friend = new TestPlayer(life.Realm.Address);
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var id = friend.EnterWithNewRole("Bert").RoleID;
        StoryBot.SendGmCommand("-setlev Bert 8");
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 8");
        TeamState.SendOnce(TeamCmds.Invite, id);
        friend.Client.Wait((int)CMD_SPR_TEAM);
        friend.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        life.PlayUntil(static () => TeamState.Team?.TeamRoles?.Count == 2, "his friend goes along");
        friend.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:{Well}:0");
        friend.Client.Wait((int)CMD_SPR_MAPCHANGE);
        friend.ReportMapLoaded(id);
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        life.PlayUntil(() => Global.Data.GameScene?.MapCode == Well && ObjectsManager.FindSprite(id) != null, "his friend is in the well, too");
        Assert.True(TeamState.IsOnSameMap(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == id)!));
        life.PlayUntil(static () => DungeonStatePart.OpenedAt > 0, "the dungeon's clock");
        Assert.InRange(DungeonStatePart.OpenedAt, 1, Global.GetCorrectLocalTime());
        // What players read of it is true to the second.
        DungeonStatePart? state = null;
        life.PlayUntil(() => UIManager.Instance.TryGetUI(out state), "the clock on the screen");
        for (var end = life.Seconds + 3; life.Seconds < end; life.Step())
            Assert.InRange(Regex.Matches(state!.TimeBar.TextLine1!.Text, "[0-9]+")
                .Aggregate(0, static (left, number) => left * 60 + int.Parse(number.Value)) - DungeonStatePart.TimeLeft, -1, 1.2);
        // Whoever clicks the gate on the map, or somebody in town, or walks into the gate in a fight, may not know what he would lose.
        foreach (var leave in new Action[]
        {
            static () => MapPlace.FindAll(Well).Find(static place => place.Kind == MapPlaceKind.Gate)!.Travel(),
            static () => QuestLog.VisitNpc(201),
            static () => Global.Data.GameScene!.MapConversionByTeleportCode(Global.CurrentMapData!.CurretMapTeleport.Keys.Single()),
        })
        {
            Global.Data.GameScene!.CancelAutoFindRoad(true);
            leave();
            MyMessageBoxPart? question = null;
            life.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "a question");
            Assert.Null(Global.Data.AutoRoadItemsList);
            question!.OkBtn.Press();
            life.PlayUntil(static () => Global.Data.AutoRoadItemsList != null, "he sets out");
        }
        // A scroll home leads out, too, also when he lays it on his hero.
        Global.Data.GameScene!.CancelAutoFindRoad(true);
        StoryBot.SendGmCommand($"-additem {Global.Data.roleData!.RoleName} {ConfigGoods.BACK_CITY_GOODID} 1");
        GoodsData? scroll = null;
        life.PlayUntil(() => (scroll = GoodsInfo.FindInBag(ConfigGoods.BACK_CITY_GOODID)) != null, "a scroll");
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        GoodsSlot? slot = null;
        life.PlayUntil(() => (slot = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj().GetComponentsInChildren<GoodsSlot>()
            .FirstOrDefault(slot => slot.Item == scroll)) != null && UIManager.Instance.TryGetUI<HeroPart>(out _), "bag and hero");
        UIManager.Instance.TryGetUI<HeroPart>(out var hero);
        // The windows still open.
        for (var end = life.Seconds + 1; life.Seconds < end;) life.Step();
        Point(slot!);
        Input.FeedButton(0, true);
        life.Step();
        Point(hero!.Model);
        Input.FeedButton(0, false);
        life.Step();
        MyMessageBoxPart? box = null;
        life.PlayUntil(() => UIManager.Instance.TryGetUI(out box), "a question before he reads it");
        box!.OkBtn.Press();
        life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == 1, "he is at home");

        void Point(Component thing)
        {
            Input.FeedPointer(Global.UICamera!.WorldToScreen(thing.Transform.Position).AsVector2());
            life.Step();
            life.Step();
        }
    }

    /// <summary>What he has cleared is closed: the hero comes into a dungeon of his own, whose monsters all stand where his friend is.</summary>
    [Fact]
    public void Who_goes_to_a_friend_who_has_won_arrives_at_the_entrance()
    {
        const int Well = 7, Bert = 9, Won = -5;
        using var life = new StoryBot(Warrior, masters: StoryBot.Account);
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 8");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3850 4450");
        life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Meadow, "the meadow");
        UIManager.Instance.OpenUI(UIDefine.eTeamPart);
        TeamPart? window = null;
        life.PlayUntil(() => UIManager.Instance.TryGetUI(out window), "the team's window");
        Global.Data.CurrentTeamData =
            new TeamData { TeamID = 1, TeamRoles = [new() { RoleID = Bert, RoleName = "Bert", OnlineState = 1, MapCode = Well, PosX = 2450, PosY = 2650, FuBenSeqID = Won }] };
        life.Play(1);
        window!.GoBtn.Press();
        MyMessageBoxPart? question = null;
        life.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "a question");
        question!.OkBtn.Press();
        life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Well && Global.Data.AutoRoadItemsList == null, "he has arrived");
        Assert.InRange(Global.Data.GameScene!.Leader!.Coordinate.Y, 0, 1000);
    }

    [Fact]
    public void Players_see_each_other_walk_ride_change_clothes_and_leave()
    {
        using var life = new StoryBot(Warrior, masters: "friend");
        var scene = Global.Data.GameScene!;
        var leader = Global.Data.GameScene!.Leader!;
        var crowd = GScene.mVisibleOtherRoleCount;
        using var friend = new TestPlayer(life.Realm.Address);
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var role = friend.EnterWithNewRole("Bert");
        var id = role.RoleID;
        Assert.Equal(leader.RoleID, friend.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.RoleID);
        life.PlayUntil(() => ObjectsManager.FindSprite(id) is { Load3DResOK: true }, "his friend comes");
        var bert = ObjectsManager.FindSprite(id)!;
        Assert.Equal("Bert", bert.ShowName);
        leader.PKMode = GPKModes.Whole;
        life.PlayUntil(() => bert.NameColor != Color.White, "a name tells whom he may fight now");
        leader.PKMode = GPKModes.Normal;

        // The friend walks, and so does the player. They have not begun in each other.
        var x = leader.cx / 100;
        var y = leader.cy / 100;
        Assert.NotEqual((x, y), (role.PosX / 100, role.PosY / 100));
        Send(CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, role.MapCode, 2, 0, 0, 0, 0, 0, 0, [role.PosX / 100, role.PosY / 100, x, y, x - 3, y])));
        life.PlayUntil(() => bert.Action == GActions.Run, "his friend runs");
        life.PlayUntil(() => bert.Action == GActions.Stand && bert.cx / 100 == x - 3, "his friend gets there");
        var goal = new Point(leader.cx, leader.cy + 200);
        Assert.True(scene.LinearMove(leader, goal, GActions.Run));
        life.PlayUntil(() => leader.Coordinate == goal, "he gets there");
        Assert.Equal(leader.RoleID, ((SpriteNotifyOtherMoveData)friend.Client.Wait((int)CMD_SPR_MOVE).objectData!).roleID);

        // He rides, and gets off again.
        Order($"-setlev Bert {HorsesLevel}");
        Order($"-additem Bert {Horse} 1");
        friend.Client.Wait((int)CMD_SPR_ADD_GOODS);
        friend.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{GetOn}");
        life.PlayUntil(() => bert.mHorseObject.Exists(), "his friend rides");
        Assert.Equal(1, bert.BodyObject!.Transform.WorldScale.Y, 0.05f);
        friend.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{GetOff}");
        life.PlayUntil(() => !bert.mHorseObject.Exists(), "his friend gets off");
        Assert.Equal(bert.The3DGameObject, bert.BodyObject!.Transform.Parent!.Host);

        // He changes his clothes. Who is not to be seen stays hidden, whatever he puts on.
        var before = bert.BodyObject;
        Order($"-additem Bert {Armour} 1");
        var armour = friend.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        friend.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{armour.id}:0");
        life.PlayUntil(() => bert.BodyObject != before && bert.BodyObject.Exists(), "his friend changes his clothes");
        Global.Data.SysSetting!.HideOtherRoles = true;
        life.PlayUntil(() => !bert.BodyObject!.ActiveSelf, "his friend is hidden");
        before = bert.BodyObject;
        friend.Client.Send((int)CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{armour.id}");
        life.PlayUntil(() => bert.BodyObject != before && bert.BodyObject.Exists(), "his friend undresses");
        Assert.Equal((false, crowd), (bert.BodyObject!.ActiveSelf, GScene.mVisibleOtherRoleCount));
        Global.Data.SysSetting.HideOtherRoles = false;
        life.PlayUntil(() => bert.BodyObject!.ActiveSelf, "his friend is there again");

        // A click on his name begins a talk.
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        ChatPart? chat = null;
        life.PlayUntil(() => UIManager.Instance.TryGetUI(out chat), "the chat");
        // Until the window has opened.
        for (var i = 0; i < 10; i++) life.Step();
        Click(chat!.PlayersBtn);
        Click(chat.Players.Host.GetComponentsInChildren<FunctionItem>()[0]);
        Assert.Equal("Bert", ChatInput.Recipient.Name);
        UIManager.Close(UIDefine.eChatBox);

        // He leaves, and takes his name with him.
        friend.Client.Dispose();
        life.PlayUntil(() => ObjectsManager.FindSprite(id) == null, "his friend leaves");
        Assert.True(bert.mDestroyed);
        Assert.Null(Nameplates.Instance!.Find(bert));
        Assert.Empty(life.Problems);

        void Send(TCPGameServerCmds command, byte[] body) => friend.Client.Send((int)command, body);

        void Order(string line) => Send(CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));

        void Click(Component what)
        {
            var at = Global.UICamera!.WorldToScreen(what.Transform.Position);
            Input.FeedPointer(new(at.X, at.Y));
            foreach (var isDown in new[] { true, false })
            {
                life.Step();
                Input.FeedButton(0, isDown);
                life.Step();
            }
        }
    }

    /// <summary>Whom the player does not want to see, or for whom there is no room, stays away whatever he does. Once there is room, he comes in what he wears then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void New_clothes_bring_nobody_forward_who_is_not_to_be_seen(bool isCrowded)
    {
        using var life = new StoryBot(Warrior, masters: "friend");
        using var friend = new TestPlayer(life.Realm.Address);
        using var other = new TestPlayer(life.Realm.Address);
        var settings = Global.Data.SysSetting!;
        var quality = QdQualityManager.QualitySetting;
        var most = QdQualityManager.MaxVisiblePlayer;
        try
        {
            if (isCrowded)
            {
                QdQualityManager.QualitySetting = quality == KyQualitySetting.Low ? KyQualitySetting.High : KyQualitySetting.Low;
                QdQualityManager.MaxVisiblePlayer = 1;
                other.LogIn("anna", "secret");
                var first = other.EnterWithNewRole("Anna").RoleID;
                life.PlayUntil(() => Global.Data.GameScene!.maxVisibleCount == 1 && ObjectsManager.FindSprite(first)?.BodyObject.Exists() == true,
                    "the only one for whom there is room");
            }
            else
                settings.HideOtherRoles = true;
            friend.LogIn("friend", "secret");
            var id = friend.EnterWithNewRole("Bert").RoleID;
            life.PlayUntil(() => ObjectsManager.FindSprite(id) != null, "his friend comes");
            var bert = ObjectsManager.FindSprite(id)!;
            friend.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = $"-setlev Bert {HorsesLevel}" }));
            friend.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = $"-additem Bert {Armour} 1" }));
            var armour = friend.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
            friend.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{armour.id}:0");
            Stays(isCrowded ? 1 : 0);

            if (isCrowded) other.Client.Dispose();
            else settings.HideOtherRoles = false;
            life.PlayUntil(() => bert.BodyObject.Exists(), "there is room for his friend");
            Assert.StartsWith("man_plate", bert.BodyObject!.Name, StringComparison.Ordinal);

            // He is hidden while his clothes are on the way.
            friend.Client.Send((int)CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{armour.id}");
            friend.Client.Wait((int)CMD_SPR_UNLOAD_EQUIP_NEW);
            settings.HideOtherRoles = true;
            life.PlayUntil(() => !bert.Visiblity, "his friend is hidden");
            Stays(0);

            void Stays(int crowd)
            {
                for (var end = life.Seconds + 3; life.Seconds < end; life.Step())
                    Assert.Equal((false, crowd), (bert.BodyObject is { ActiveInHierarchy: true }, GScene.mVisibleOtherRoleCount));
            }
        }
        finally
        {
            QdQualityManager.QualitySetting = quality;
            QdQualityManager.MaxVisiblePlayer = most;
        }
    }

    /// <summary>A blow tells only the cell, and they saw him up to 70 centimetres beside it.</summary>
    [Fact]
    public void Who_has_charged_stands_for_his_friends_where_he_sees_himself()
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        using var friend = Bert(life);
        PrepareCharge(life);
        var data = Global.Data;
        var scene = Global.Data.GameScene!;
        var leader = Global.Data.GameScene!.Leader!;
        friend.WaitUntilHandled();
        scene.ExternalSkillAttack(Charge, true, 3, 3);
        life.PlayUntil(() => leader is { CurrentMagic: Charge, LockSpriteChangePosition: true }, "his charge");
        var told = Task.Run(() =>
        {
            SCMoveEnd end;
            do end = (SCMoveEnd)friend.Client.Wait((int)CMD_SPR_MOVEEND).objectData!;
            while (end.RoleID != data.RoleID || new Point(end.ToMapX, end.ToMapY) != leader.Coordinate);
        });
        // The realm takes its own time to answer him, and he hears it only while the game goes on.
        for (; !told.IsCompleted; Thread.Sleep(1)) life.Step(StoryBot.WaitingTime);
        Assert.True(told.IsCompletedSuccessfully, $"{told.Exception}");
    }

    /// <summary>Over a slow line the answer to his charge may come as he sets out: his word about its end took that back, and he was struck where he had long left.</summary>
    [Fact]
    public void Who_runs_on_after_his_charge_is_on_his_way_for_all()
    {
        const int OwnCharge = 1;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        PrepareCharge(life);
        var data = Global.Data;
        var scene = Global.Data.GameScene!;
        var leader = Global.Data.GameScene!.Leader!;
        var here = leader.Coordinate;
        // Longer than all this takes.
        life.Latency = 60;
        scene.ExternalSkillAttack(Charge, true, 3, 3);
        life.PlayUntil(() => leader.Coordinate != here && leader.Action == GActions.Stand, "the end of his charge");
        // Two cells: nothing is told of the end of so short a way.
        scene.AttackController.Cancel();
        Assert.Contains(new[] { 200, -200 }, far => scene.LinearMove(leader, new Point(leader.cx + far, leader.cy), GActions.Run));
        scene.CMD_SPR_BUMPRespond(data.RoleID, leader.cx, leader.cy, leader.Direction, OwnCharge, Charge, 0.3f, 0);
        life.PlayUntil(() => StoryBoard.FindStoryBoard(data.RoleID) == null, "the end of his way");
        using var friend = new TestPlayer(life.Realm.Address);
        friend.LogIn("friend", "secret");
        friend.ReportMapLoaded(friend.EnterWithNewRole("Bert").RoleID);
        RoleDataMini seen;
        do seen = friend.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!;
        while (seen.RoleID != data.RoleID);
        Assert.InRange(Global.GetTwoPointDistance(new Point(seen.PosX, seen.PosY), leader.Coordinate), 0, 100);
    }

    [Fact]
    public void A_pet_fetches_what_falls_follows_its_master_and_is_seen_by_others()
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var data = Global.Data;
        var name = Global.Data.roleData!.RoleName;
        using var friend = Bert(life);
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-additem {name} {Crablet} 1");
        life.PlayUntil(() => GoodsInfo.FindInBag(Crablet) != null, "the pet's goods");
        Assert.True(GoodsInfo.TryUse(Crablet));
        life.PlayUntil(() => Pet?.BodyObject.Exists() == true, "his pet comes");
        Assert.Equal((Pet!.RoleID, data.RoleID), friend.Client.Wait((int)CMD_SPR_NEWPET).GetObject<PetData>() is { } seen ? (seen.PetId, seen.OwnerRoleID) : default);

        // Only coins are wanted, and he leaves them to his pet.
        var fight = data.AutoFightData!;
        var coins = data.roleData!.Money1;
        fight.ZhuangBei = fight.YaoPin = fight.WuPin = fight.QiTaDaoJu = fight.CaiLiao = fight.YuanBao = false;
        StoryBot.SendGmCommand($"-summon {Slime} 6");
        data.GameScene!.StartAutoFight(0, true);
        life.PlayUntil(static () => Global.Data.GameScene!.petIsPick, "his pet goes for coins");
        life.PlayUntil(() => data.roleData!.Money1 > coins, "his pet brings coins");
        while (((SpriteNotifyOtherMoveData)friend.Client.Wait((int)CMD_SPR_MOVE).objectData!).roleID != Pet!.RoleID) { }
        life.TeleportTo(Meadow);
        life.PlayUntil(() => Pet?.BodyObject.Exists() == true, "his pet comes along");
        Assert.True(GoodsInfo.TryUse(Crablet));
        life.PlayUntil(() => Pet == null, "his pet goes");
        Assert.Empty(life.Problems);
    }

    [Fact]
    public void A_pet_that_is_hidden_while_its_body_is_on_the_way_does_not_come_forward()
    {
        const int Crab = 80, Stranger = 9;
        using var life = new StoryBot(Warrior);
        var scene = Global.Data.GameScene!;
        var settings = Global.Data.SysSetting!;
        scene.PetCommond(new PetData { PetId = Crab, ExtensionId = 1, State = 1, OwnerRoleID = Stranger, X = scene.Leader!.cx, Y = scene.Leader.cy, MoveSpeed = 1 });
        var pet = ObjectsManager.FindSprite(Crab)!;
        life.PlayUntil(() => pet.Visiblity, "the pet's turn");
        // A white dot is another player.
        Assert.DoesNotContain(Assert.Single(World.FindAll<Minimap>()).DotTemplate.Transform.Parent!.Host.GetComponentsInChildren<UISprite>(), static dot => dot.color == Color.White);
        settings.HideOtherPetes = true;
        scene.UpdateOtherPet();
        for (var end = life.Seconds + 3; life.Seconds < end; life.Step()) Assert.False(pet.BodyObject is { ActiveInHierarchy: true });
        settings.HideOtherPetes = false;
        life.PlayUntil(() => pet.BodyObject is { ActiveInHierarchy: true }, "there is room for the pet");
    }

    /// <summary>Whoever fights far away is heard from afar, and whoever lies there when the hero comes has cried out long ago.</summary>
    [Fact]
    public void Fights_far_away_do_not_sound_as_if_they_were_here()
    {
        const int OldPincer = 119, Cast = 6, Stroke = 100;
        using var life = new StoryBot(Warrior, StoryBot.Account, "bert");
        ConfigSounds.PreloadConfig(KyAssetBundleLoader.Open($"GameSite/{Global.Data.GamePingTaiID}/{Consts.GAME_RES_FILE_VO}"));
        KyAudioManager.Instance.InitializeConfigSettings();
        var heard = new Dictionary<string, float>();
        var known = new Dictionary<AudioPlayState, double>();
        life.TeleportTo(Meadow);
        using var bert = new VisiblePlayer(life, "bert", Warrior, Meadow, new(6000, 4000));
        Listen(() => bert.Shown?.BodyObject.Exists() == true);
        bert.Order($"summon {Slime} 1");
        GSprite? slime = null;
        Listen(() => (slime = ObjectsManager.SpriteList.Values.FirstOrDefault(one => one.ExtensionID == Slime
            && Global.InCircle(one.Coordinate, bert.Shown!.Coordinate, 300))) != null);
        for (var next = 0.0; slime!.VLife > 0;)
        {
            bert.Act(Cast, Stroke, slime);
            next = life.Seconds + 1;
            Listen(() => life.Seconds > next || slime.VLife <= 0);
        }
        bert.Order("setlev Bert 2");
        bert.Order($"summon {OldPincer} 1");
        Listen(() => bert.Shown!.VLife <= 0 && heard.Keys.Any(static sound => sound.StartsWith("death", StringComparison.Ordinal)));
        Assert.Contains("slime_die", heard.Keys);
        Assert.All(heard, static sound => Assert.InRange(sound.Value, 0.01f, 0.75f));
        StoryBot.SendGmCommand("-moveto 2 900 4000");
        Listen(() => StoryBot.IsInWorld && bert.Shown == null);
        heard.Clear();
        StoryBot.SendGmCommand("-moveto 2 5700 4000");
        var end = 0.0;
        Listen(() => bert.Shown?.BodyObject.Exists() == true && life.Seconds > (end = end == 0 ? life.Seconds + 1 : end));
        Assert.DoesNotContain(heard.Keys, static sound => sound.StartsWith("death", StringComparison.Ordinal));

        void Listen(Func<bool> isDone) => life.PlayUntil(() =>
        {
            foreach (var state in KyAudioManager.Instance.AudioMixer.GetPlayer("Role")!.PlayStateList)
                if (state.source.Clip is { } clip && known.GetValueOrDefault(state) != state.startTime)
                    (known[state], heard[clip.Name]) = (state.startTime, Math.Max(heard.GetValueOrDefault(clip.Name), state.originVolume));
            return isDone();
        }, "a far fight");
    }

    private static GSprite? Pet => Global.Data.GameScene?.Leader?.Pet;

    /// <summary>The hero learns it and stands a run-up away from the foe whom he has chosen.</summary>
    private static void PrepareCharge(StoryBot life)
    {
        var data = Global.Data;
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-addmoney {name} 1000");
        GameInstance.Game.Send(CMD_SPR_UPSKILLLEVEL, $"{data.RoleID}:{Charge}", inWorld: true);
        StoryBot.SendGmCommand($"-summon {Slime} 1");
        GSprite? foe = null;
        life.PlayUntil(() => (foe = ObjectsManager.SpriteList.Values.FirstOrDefault(static one => one.ExtensionID == Slime)) != null
            && data.roleData!.SkillDataListNew!.Exists(static skill => skill.SkillID == Charge), "his skill and a foe");
        var leader = data.GameScene!.Leader!;
        StoryBot.SendGmCommand($"-moveto 1 {leader.cx} {leader.cy + 600}");
        var here = leader.Coordinate;
        life.PlayUntil(() => leader.Coordinate != here, "a run-up");
        data.GameScene.Targets.Select(foe);
    }

    private static TestPlayer Bert(StoryBot life)
    {
        var friend = new TestPlayer(life.Realm.Address);
        friend.LogIn("friend", "secret");
        friend.EnterWithNewRole("Bert");
        return friend;
    }
}
