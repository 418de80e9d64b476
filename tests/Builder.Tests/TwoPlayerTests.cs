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

/// <summary>Two players on one server: the complete client, and a friend who only sends and receives commands.</summary>
public sealed class TwoPlayerTests
{
    private const int Warrior = 0, Horse = 6002, Armour = 3003, MountCommand = 1, DismountCommand = 2, HorseLevel = 8, Crablet = 6301,
        Slime = 101, Meadow = 2, Charge = 102;

    public TwoPlayerTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    /// <summary>The hero invites a friend, follows him into the dungeon and finds him there.</summary>
    [Fact]
    public void Team_members_enter_the_same_dungeon()
    {
        const int Well = 7;
        using var bot = new StoryBot(Warrior, masters: StoryBot.Account);
        using var friend = new TestPlayer(bot.Realm.Address);
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var id = friend.EnterWithNewRole("Bert").RoleID;
        StoryBot.SendGmCommand("-setlev Bert 8");
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 8");
        TeamState.SendOnce(TeamCmds.Invite, id);
        friend.Client.Wait((int)CMD_SPR_TEAM);
        friend.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        bot.PlayUntil(static () => TeamState.Team?.TeamRoles?.Count == 2, "the friend to join the team");
        friend.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:{Well}:0");
        friend.Client.Wait((int)CMD_SPR_MAPCHANGE);
        friend.ReportMapLoaded(id);
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        bot.PlayUntil(() => Global.Data.GameScene?.MapCode == Well
            && ObjectsManager.FindSprite(id) != null, "the friend in the dungeon");
        Assert.True(TeamState.IsOnSameMap(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == id)!));
        bot.PlayUntil(static () => DungeonStatePart.OpenedAt > 0, "the dungeon's clock");
        Assert.InRange(DungeonStatePart.OpenedAt, 1, Global.GetCorrectLocalTime());
        // The clock on the screen is exact to the second.
        DungeonStatePart? state = null;
        bot.PlayUntil(() => UIManager.Instance.TryGetUI(out state), "the clock on the screen");
        for (var end = bot.Seconds + 3; bot.Seconds < end; bot.Step())
            Assert.InRange(Regex.Matches(state!.TimeBar.TextLine1!.Text, "[0-9]+")
                .Aggregate(0, static (left, number) => left * 60 + int.Parse(number.Value)) - DungeonStatePart.TimeLeft, -1, 1.2);
        // The player is asked before the hero leaves, whether by a click on the gate or on an NPC in town, or by walking into the gate.
        foreach (var leaveDungeon in new Action[]
        {
            static () => MapPlace.FindAll(Well).Find(static place => place.Kind == MapPlaceKind.Gate)!.Travel(),
            static () => QuestLog.VisitNpc(201),
            static () => Global.Data.GameScene!.MapConversionByTeleportCode(Global.CurrentMapData!.CurretMapTeleport.Keys.Single()),
        })
        {
            Global.Data.GameScene!.CancelAutoFindRoad(true);
            leaveDungeon();
            MyMessageBoxPart? question = null;
            bot.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "a question");
            Assert.Null(Global.Data.AutoRoadItemsList);
            question!.OkBtn.Press();
            bot.PlayUntil(static () => Global.Data.AutoRoadItemsList != null, "the hero to set out");
        }
        // A scroll to town also leaves the dungeon, here by dragging it onto the character.
        Global.Data.GameScene!.CancelAutoFindRoad(true);
        StoryBot.SendGmCommand($"-additem {Global.Data.roleData!.RoleName} {ConfigGoods.BACK_CITY_GOODID} 1");
        GoodsData? scroll = null;
        bot.PlayUntil(() => (scroll = GoodsInfo.FindInBag(ConfigGoods.BACK_CITY_GOODID)) != null, "a scroll");
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        GoodsSlot? slot = null;
        bot.PlayUntil(() => (slot = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj()
            .GetComponentsInChildren<GoodsSlot>().FirstOrDefault(slot => slot.Item == scroll)) != null
            && UIManager.Instance.TryGetUI<HeroPart>(out _), "the bag and the character window");
        UIManager.Instance.TryGetUI<HeroPart>(out var hero);
        // Wait for the opening animation.
        for (var end = bot.Seconds + 1; bot.Seconds < end;) bot.Step();
        PointAt(slot!);
        Input.FeedButton(0, true);
        bot.Step();
        PointAt(hero!.Model);
        Input.FeedButton(0, false);
        bot.Step();
        MyMessageBoxPart? box = null;
        bot.PlayUntil(() => UIManager.Instance.TryGetUI(out box), "the question");
        box!.OkBtn.Press();
        bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == 1, "the town");

        void PointAt(Component component)
        {
            Input.FeedPointer(Global.UICamera!.WorldToScreen(component.Transform.Position).AsVector2());
            bot.Step();
            bot.Step();
        }
    }

    /// <summary>The cleared instance is closed, so the hero enters a new one. There all monsters are alive, also where his friend
    /// stands.</summary>
    [Fact]
    public void Hero_who_follows_a_friend_into_a_cleared_dungeon_arrives_at_the_entrance()
    {
        const int Well = 7, BertID = 9, Won = -5;
        using var bot = new StoryBot(Warrior, masters: StoryBot.Account);
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 8");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3850 4450");
        bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Meadow, "the meadow");
        UIManager.Instance.OpenUI(UIDefine.eTeamPart);
        TeamPart? window = null;
        bot.PlayUntil(() => UIManager.Instance.TryGetUI(out window), "the team window");
        var bert = new TeamMemberData
        { RoleID = BertID, RoleName = "Bert", OnlineState = 1, MapCode = Well, PosX = 2450, PosY = 2650, FuBenSeqID = Won };
        Global.Data.CurrentTeamData = new TeamData { TeamID = 1, TeamRoles = [bert] };
        bot.Play(1);
        window!.GoBtn.Press();
        MyMessageBoxPart? question = null;
        bot.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "a question");
        question!.OkBtn.Press();
        bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Well
            && Global.Data.AutoRoadItemsList == null, "the hero to arrive");
        Assert.InRange(Global.Data.GameScene!.Leader!.Coordinate.Y, 0, 1000);
    }

    [Fact]
    public void Players_see_each_other_walk_ride_change_gear_and_leave()
    {
        using var bot = new StoryBot(Warrior, masters: "friend");
        var scene = Global.Data.GameScene!;
        var leader = Global.Data.GameScene!.Leader!;
        var visiblePlayers = GScene.mVisibleOtherRoleCount;
        using var friend = new TestPlayer(bot.Realm.Address);
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var role = friend.EnterWithNewRole("Bert");
        var id = role.RoleID;
        Assert.Equal(leader.RoleID, friend.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!.RoleID);
        bot.PlayUntil(() => ObjectsManager.FindSprite(id) is { Load3DResOK: true }, "the friend");
        var bert = ObjectsManager.FindSprite(id)!;
        Assert.Equal("Bert", bert.ShowName);
        leader.PKMode = GPKModes.Whole;
        bot.PlayUntil(() => bert.NameColor != Color.White, "the name color of an enemy");
        leader.PKMode = GPKModes.Normal;

        // Both players walk. They have different start positions.
        var x = leader.cx / 100;
        var y = leader.cy / 100;
        Assert.NotEqual((x, y), (role.PosX / 100, role.PosY / 100));
        Send(CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(id, role.MapCode, 2, 0, 0, 0, 0, 0, 0,
            [role.PosX / 100, role.PosY / 100, x, y, x - 3, y])));
        bot.PlayUntil(() => bert.Action == GActions.Run, "the friend to run");
        bot.PlayUntil(() => bert.Action == GActions.Stand && bert.cx / 100 == x - 3, "the friend to arrive");
        var goal = new Point(leader.cx, leader.cy + 200);
        Assert.True(scene.LinearMove(leader, goal, GActions.Run));
        bot.PlayUntil(() => leader.Coordinate == goal, "the hero to arrive");
        Assert.Equal(leader.RoleID, ((SpriteNotifyOtherMoveData)friend.Client.Wait((int)CMD_SPR_MOVE).objectData!).roleID);

        // The friend mounts and dismounts.
        SendGmCommand($"-setlev Bert {HorseLevel}");
        SendGmCommand($"-additem Bert {Horse} 1");
        friend.Client.Wait((int)CMD_SPR_ADD_GOODS);
        friend.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{MountCommand}");
        bot.PlayUntil(() => bert.mHorseObject.Exists(), "the friend to ride");
        Assert.Equal(1, bert.BodyObject!.Transform.WorldScale.Y, 0.05f);
        friend.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{DismountCommand}");
        bot.PlayUntil(() => !bert.mHorseObject.Exists(), "the friend to dismount");
        Assert.Equal(bert.The3DGameObject, bert.BodyObject!.Transform.Parent!.Host);

        // He changes his armour. While other players are hidden, he stays hidden.
        var before = bert.BodyObject;
        SendGmCommand($"-additem Bert {Armour} 1");
        var armour = friend.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        friend.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{armour.id}:0");
        bot.PlayUntil(() => bert.BodyObject != before && bert.BodyObject.Exists(), "the friend's new armour");
        Global.Data.SysSetting!.HideOtherRoles = true;
        bot.PlayUntil(() => !bert.BodyObject!.ActiveSelf, "the friend to be hidden");
        before = bert.BodyObject;
        friend.Client.Send((int)CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{armour.id}");
        bot.PlayUntil(() => bert.BodyObject != before && bert.BodyObject.Exists(), "the friend without armour");
        Assert.Equal((false, visiblePlayers), (bert.BodyObject!.ActiveSelf, GScene.mVisibleOtherRoleCount));
        Global.Data.SysSetting.HideOtherRoles = false;
        bot.PlayUntil(() => bert.BodyObject!.ActiveSelf, "the friend to be visible again");

        // A click on his name starts a private chat.
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        ChatPart? chat = null;
        bot.PlayUntil(() => UIManager.Instance.TryGetUI(out chat), "the chat");
        // Wait for the opening animation.
        for (var i = 0; i < 10; i++) bot.Step();
        Click(chat!.PlayersBtn);
        Click(chat.Players.Host.GetComponentsInChildren<FunctionItem>()[0]);
        Assert.Equal("Bert", ChatInput.Recipient.Name);
        UIManager.Close(UIDefine.eChatBox);

        // He leaves, and his nameplate disappears.
        friend.Client.Dispose();
        bot.PlayUntil(() => ObjectsManager.FindSprite(id) == null, "the friend to leave");
        Assert.True(bert.mDestroyed);
        Assert.Null(Nameplates.Instance!.Find(bert));
        Assert.Empty(bot.Problems);

        void Send(TCPGameServerCmds command, byte[] body) => friend.Client.Send((int)command, body);

        void SendGmCommand(string line) => Send(CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));

        void Click(Component what)
        {
            var at = Global.UICamera!.WorldToScreen(what.Transform.Position);
            Input.FeedPointer(new(at.X, at.Y));
            foreach (var isDown in new[] { true, false })
            {
                bot.Step();
                Input.FeedButton(0, isDown);
                bot.Step();
            }
        }
    }

    /// <summary>Players are hidden by the options, or if there are too many. When one appears again, he wears his current gear.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Hidden_player_stays_hidden_when_he_changes_gear(bool isCrowded)
    {
        using var bot = new StoryBot(Warrior, masters: "friend");
        using var friend = new TestPlayer(bot.Realm.Address);
        using var other = new TestPlayer(bot.Realm.Address);
        var settings = Global.Data.SysSetting!;
        var quality = QdQualityManager.QualitySetting;
        var maxPlayers = QdQualityManager.MaxVisiblePlayer;
        try
        {
            if (isCrowded)
            {
                QdQualityManager.QualitySetting = quality == KyQualitySetting.Low ? KyQualitySetting.High : KyQualitySetting.Low;
                QdQualityManager.MaxVisiblePlayer = 1;
                other.LogIn("anna", "secret");
                var first = other.EnterWithNewRole("Anna").RoleID;
                bot.PlayUntil(() => Global.Data.GameScene!.maxVisibleCount == 1
                    && ObjectsManager.FindSprite(first)?.BodyObject.Exists() == true,
                    "the only one for whom there is room");
            }
            else
                settings.HideOtherRoles = true;
            friend.LogIn("friend", "secret");
            var id = friend.EnterWithNewRole("Bert").RoleID;
            bot.PlayUntil(() => ObjectsManager.FindSprite(id) != null, "the friend");
            var bert = ObjectsManager.FindSprite(id)!;
            friend.Client.Send((int)CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = $"-setlev Bert {HorseLevel}" }));
            friend.Client.Send((int)CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = $"-additem Bert {Armour} 1" }));
            var armour = friend.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
            friend.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{armour.id}:0");
            AssertHidden(isCrowded ? 1 : 0);

            if (isCrowded) other.Client.Dispose();
            else settings.HideOtherRoles = false;
            bot.PlayUntil(() => bert.BodyObject.Exists(), "the visible friend");
            Assert.StartsWith("man_plate", bert.BodyObject!.Name, StringComparison.Ordinal);

            // He is hidden while his new model loads.
            friend.Client.Send((int)CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{armour.id}");
            friend.Client.Wait((int)CMD_SPR_UNLOAD_EQUIP_NEW);
            settings.HideOtherRoles = true;
            bot.PlayUntil(() => !bert.Visiblity, "the friend to be hidden");
            AssertHidden(0);

            void AssertHidden(int visiblePlayers)
            {
                for (var end = bot.Seconds + 3; bot.Seconds < end; bot.Step())
                    Assert.Equal((false, visiblePlayers), (bert.BodyObject is { ActiveInHierarchy: true }, GScene.mVisibleOtherRoleCount));
            }
        }
        finally
        {
            QdQualityManager.QualitySetting = quality;
            QdQualityManager.MaxVisiblePlayer = maxPlayers;
        }
    }

    /// <summary>Regression: an attack only reports the cell of the hero, so others saw him up to 70 cm beside his position.</summary>
    [Fact]
    public void Position_after_a_charge_is_the_same_for_other_players()
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        using var friend = LogInFriend(bot);
        PrepareCharge(bot);
        var data = Global.Data;
        var scene = Global.Data.GameScene!;
        var leader = Global.Data.GameScene!.Leader!;
        friend.WaitUntilHandled();
        scene.ExternalSkillAttack(Charge, true, 3, 3);
        bot.PlayUntil(() => leader is { CurrentMagic: Charge, LockSpriteChangePosition: true }, "the charge");
        var positionReport = Task.Run(() =>
        {
            SCMoveEnd end;
            do end = (SCMoveEnd)friend.Client.Wait((int)CMD_SPR_MOVEEND).objectData!;
            while (end.RoleID != data.RoleID || new Point(end.ToMapX, end.ToMapY) != leader.Coordinate);
        });
        // The server answers in real time, and the client only receives the answer while the game runs.
        for (; !positionReport.IsCompleted; Thread.Sleep(1)) bot.Step(StoryBot.WaitingTime);
        Assert.True(positionReport.IsCompletedSuccessfully, $"{positionReport.Exception}");
    }

    /// <summary>Regression: with high latency the answer to the charge may arrive when the hero already walks on. His report about the end
    /// of the charge then cancelled the walk on the server, and he was hit where he no longer stood.</summary>
    [Fact]
    public void Walk_after_a_charge_is_known_to_other_players()
    {
        const int OwnCharge = 1;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        PrepareCharge(bot);
        var data = Global.Data;
        var scene = Global.Data.GameScene!;
        var leader = Global.Data.GameScene!.Leader!;
        var position = leader.Coordinate;
        // No answer arrives during this test.
        bot.Latency = 60;
        scene.ExternalSkillAttack(Charge, true, 3, 3);
        bot.PlayUntil(() => leader.Coordinate != position && leader.Action == GActions.Stand, "the end of the charge");
        // Two cells: the end of such a short walk is not reported.
        scene.AttackController.Cancel();
        Assert.Contains(new[] { 200, -200 }, far => scene.LinearMove(leader, new Point(leader.cx + far, leader.cy), GActions.Run));
        scene.CMD_SPR_BUMPRespond(data.RoleID, leader.cx, leader.cy, leader.Direction, OwnCharge, Charge, 0.3f, 0);
        bot.PlayUntil(() => StoryBoard.FindStoryBoard(data.RoleID) == null, "the end of the route");
        using var friend = new TestPlayer(bot.Realm.Address);
        friend.LogIn("friend", "secret");
        friend.ReportMapLoaded(friend.EnterWithNewRole("Bert").RoleID);
        RoleDataMini received;
        do received = friend.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!;
        while (received.RoleID != data.RoleID);
        Assert.InRange(Global.GetTwoPointDistance(new Point(received.PosX, received.PosY), leader.Coordinate), 0, 100);
    }

    [Fact]
    public void Pet_collects_loot_follows_its_owner_and_is_seen_by_others()
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var data = Global.Data;
        var name = Global.Data.roleData!.RoleName;
        using var friend = LogInFriend(bot);
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-additem {name} {Crablet} 1");
        bot.PlayUntil(() => GoodsInfo.FindInBag(Crablet) != null, "the pet item");
        Assert.True(GoodsInfo.TryUse(Crablet));
        bot.PlayUntil(() => Pet?.BodyObject.Exists() == true, "the pet");
        var received = friend.Client.Wait((int)CMD_SPR_NEWPET).GetObject<PetData>()!;
        Assert.Equal((Pet!.RoleID, data.RoleID), (received.PetId, received.OwnerRoleID));

        // Only coins are picked up.
        var fight = data.AutoFightData!;
        var coins = data.roleData!.Money1;
        fight.ZhuangBei = fight.YaoPin = fight.WuPin = fight.QiTaDaoJu = fight.CaiLiao = fight.YuanBao = false;
        data.GameScene!.StartAutoFight(0, true);
        // Monsters far below the hero's level seldom drop coins.
        var nextSummon = 0.0;
        bot.PlayUntil(() =>
        {
            if (bot.Seconds > nextSummon && !ObjectsManager.SpriteList.Values.Any(static one => one.ExtensionID == Slime))
            {
                StoryBot.SendGmCommand($"-summon {Slime} 6");
                nextSummon = bot.Seconds + 2;
            }
            return Global.Data.GameScene!.petIsPick;
        }, "the pet to collect coins");
        bot.PlayUntil(() => data.roleData!.Money1 > coins, "the coins");
        while (((SpriteNotifyOtherMoveData)friend.Client.Wait((int)CMD_SPR_MOVE).objectData!).roleID != Pet!.RoleID) { }
        bot.TeleportTo(Meadow);
        bot.PlayUntil(() => Pet?.BodyObject.Exists() == true, "the pet on the next map");
        Assert.True(GoodsInfo.TryUse(Crablet));
        bot.PlayUntil(() => Pet == null, "the pet to disappear");
        Assert.Empty(bot.Problems);
    }

    [Fact]
    public void Pet_hidden_while_its_model_loads_stays_hidden()
    {
        const int Crab = 80, Stranger = 9;
        using var bot = new StoryBot(Warrior);
        var scene = Global.Data.GameScene!;
        var settings = Global.Data.SysSetting!;
        scene.PetCommond(new PetData
        {
            PetId = Crab,
            ExtensionId = 1,
            State = 1,
            OwnerRoleID = Stranger,
            X = scene.Leader!.cx,
            Y = scene.Leader.cy,
            MoveSpeed = 1
        });
        var pet = ObjectsManager.FindSprite(Crab)!;
        bot.PlayUntil(() => pet.Visiblity, "the visible pet");
        // White dots on the minimap are other players.
        var dots = Assert.Single(World.FindAll<Minimap>()).DotTemplate.Transform.Parent!.Host.GetComponentsInChildren<UISprite>();
        Assert.DoesNotContain(dots, static dot => dot.color == Color.White);
        settings.HideOtherPetes = true;
        scene.UpdateOtherPet();
        for (var end = bot.Seconds + 3; bot.Seconds < end; bot.Step()) Assert.False(pet.BodyObject is { ActiveInHierarchy: true });
        settings.HideOtherPetes = false;
        bot.PlayUntil(() => pet.BodyObject is { ActiveInHierarchy: true }, "the visible pet");
    }

    /// <summary>A distant fight is heard at a lower volume. A player who is already dead when the hero arrives makes no sound.</summary>
    [Fact]
    public void Distant_fights_are_quiet()
    {
        const int OldPincer = 119, Cast = 6, Stroke = 100;
        using var bot = new StoryBot(Warrior, StoryBot.Account, "bert");
        ConfigSounds.PreloadConfig(KyAssetBundleLoader.Open($"GameSite/{Global.Data.GamePingTaiID}/{Consts.GAME_RES_FILE_VO}"));
        KyAudioManager.Instance.InitializeConfigSettings();
        var volumes = new Dictionary<string, float>();
        var startTimes = new Dictionary<AudioPlayState, double>();
        bot.TeleportTo(Meadow);
        using var bert = new VisiblePlayer(bot, "bert", Warrior, Meadow, new(6000, 4000));
        RecordSounds(() => bert.Sprite?.BodyObject.Exists() == true);
        bert.SendGmCommand($"summon {Slime} 1");
        GSprite? slime = null;
        RecordSounds(() => (slime = ObjectsManager.SpriteList.Values.FirstOrDefault(one => one.ExtensionID == Slime
            && Global.InCircle(one.Coordinate, bert.Sprite!.Coordinate, 300))) != null);
        for (var next = 0.0; slime!.VLife > 0;)
        {
            bert.Act(Cast, Stroke, slime);
            next = bot.Seconds + 1;
            RecordSounds(() => bot.Seconds > next || slime.VLife <= 0);
        }
        RecordSounds(() => volumes.ContainsKey("slime_die"));
        bert.SendGmCommand("setlev Bert 2");
        bert.SendGmCommand($"summon {OldPincer} 1");
        RecordSounds(() => bert.Sprite!.VLife <= 0
            && volumes.Keys.Any(static sound => sound.StartsWith("death", StringComparison.Ordinal)));
        Assert.All(volumes, static sound => Assert.InRange(sound.Value, 0.01f, 0.75f));
        StoryBot.SendGmCommand("-moveto 2 900 4000");
        RecordSounds(() => StoryBot.IsInWorld && bert.Sprite == null);
        volumes.Clear();
        StoryBot.SendGmCommand("-moveto 2 5700 4000");
        var end = 0.0;
        RecordSounds(() => bert.Sprite?.BodyObject.Exists() == true && bot.Seconds > (end = end == 0 ? bot.Seconds + 1 : end));
        Assert.DoesNotContain(volumes.Keys, static sound => sound.StartsWith("death", StringComparison.Ordinal));

        void RecordSounds(Func<bool> isDone) => bot.PlayUntil(() =>
        {
            foreach (var state in KyAudioManager.Instance.AudioMixer.GetPlayer("Role")!.PlayStateList)
                if (state.source.Clip is { } clip && startTimes.GetValueOrDefault(state) != state.startTime)
                    (startTimes[state], volumes[clip.Name]) = (state.startTime,
                        Math.Max(volumes.GetValueOrDefault(clip.Name), state.originVolume));
            return isDone();
        }, "a distant fight");
    }

    private static GSprite? Pet => Global.Data.GameScene?.Leader?.Pet;

    /// <summary>Teaches the hero the charge, and places him at some distance from a selected enemy.</summary>
    private static void PrepareCharge(StoryBot bot)
    {
        var data = Global.Data;
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-addmoney {name} 1000");
        GameInstance.Game.Send(CMD_SPR_UPSKILLLEVEL, $"{data.RoleID}:{Charge}", inWorld: true);
        StoryBot.SendGmCommand($"-summon {Slime} 1");
        GSprite? enemy = null;
        bot.PlayUntil(() => (enemy = ObjectsManager.SpriteList.Values.FirstOrDefault(static one => one.ExtensionID == Slime)) != null
            && data.roleData!.SkillDataListNew!.Exists(static skill => skill.SkillID == Charge), "the skill and an enemy");
        var leader = data.GameScene!.Leader!;
        StoryBot.SendGmCommand($"-moveto 1 {leader.cx} {leader.cy + 600}");
        var position = leader.Coordinate;
        bot.PlayUntil(() => leader.Coordinate != position, "the start position");
        data.GameScene.Targets.Select(enemy);
    }

    private static TestPlayer LogInFriend(StoryBot bot)
    {
        var friend = new TestPlayer(bot.Realm.Address);
        friend.LogIn("friend", "secret");
        friend.EnterWithNewRole("Bert");
        return friend;
    }
}
