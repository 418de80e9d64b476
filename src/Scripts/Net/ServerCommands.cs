using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using static Dawnmere.Scripts.Net.ServerCommand;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Scripts.Net;

/// <summary>Handlers of the server's commands. Frequent ones, such as movement, are handled by the program itself.</summary>
internal static partial class ServerCommands
{
    /// <summary>ID of the server message "player not found".</summary>
    private const int PlayerNotFoundMessage = 3;

    /// <summary>Maximum number of item names in a hint. With more names its text would become too small.</summary>
    private const int MaxGoodsNames = 3;

    public static readonly ServerCommand[] Table =
    [
        // Entering and leaving the world
        Raw(CMD_PLAY_GAME, static _ =>
        {
            Scene.ServerPlayGame(Global.Data.RoleID);
            TeamState.OnMapEntered();
            Scene.AutoFight.Resume();
            // The debug keys of game masters need the list of GM commands.
            if (Dawnmere.Game.GmTools.IsGameMaster) PlayZone.SendGmCommand(GmProtocol.ListRequest);
        }),
        Record<RoleData>(CMD_INIT_GAME, Reconnection.OnRoleData),
        Raw(CMD_SYNC_TIME, static e =>
        {
            if (TimeManager.ApplyServerTime(e.SVFields)) Reconnection.ResumeGame();
        }),
        Raw(CMD_SYNC_TIME_BY_CLIENT, static e => TimeManager.ApplyServerTime(e.SVFields, isKnown: true)),
        Values(CMD_SYNC_TIME_BY_SERVER, 1, static f =>
        {
            if (TimeManager.CorrectIfBehind(f.Long(0))) GameInstance.Game.TimeSynchronizationByClient();
        }),
        Record<SCMapChange>(CMD_SPR_MAPCHANGE, ChangeMap),

        // Objects on the map
        Record<RoleDataMini>(CMD_OTHER_ROLE, AddOtherPlayer),
        Record<SC_RemoveCreature>(CMD_OBJECTS_LEAVE, RemoveObjects),
        Values(CMD_SPR_CHANGEPOS, 4, static f => Scene.ServerChangePos(f[0], f[1], f[2], f[3], f[4])),
        Values(CMD_SPR_STOPMOVE, 2, static f => Scene.ServerStopMove(f[0], f[1])),
        Values(CMD_SPR_CHANGEANGLE, 3, static f => Scene.ServerChangeAngle(f[0], f[1], f[2])),
        Values(CMD_SPR_BUMP, 8, static f => Scene.CMD_SPR_BUMPRespond(f[0], f[1], f[2], f[3], f[4], f[5], f.Float(6), f.Float(7))),
        Record<MonsterPushed>(CMD_MONSTER_SPRINT, GScene.CMD_MONSTER_SPRINTRespond),
        Record<NPCRole>(CMD_SPR_NEWNPC, static npc =>
        {
            Global.CurrentMapData?.AddNPC(npc);
            // Show a lamp that was just lit in the same frame, so that it does not flicker.
            if (Global.Data.GameScene is { EnableChangMap: true } scene) scene.UpdateNPC();
        }),
        Values(CMD_SPR_DELNPC, 1, static f => Scene.RemoveNPC(f[0])),
        Values(CMD_SPR_UPDATENPCSTATE, 2, static f => Scene.ServerUpdateNPCTaskState(f[0], f[1])),
        Record<PetData>(CMD_SPR_NEWPET, static pet => Scene.PetCommond(pet)),
        Values(CMD_SPR_PET, 4, static f => Scene.ServerPet(f[0], f[1], f[2], f.Text(3))),
        Record<HeroDataMini>(CMD_SPR_NEWHERO, AddCompanion),
        Record<FakeRoleData>(CMD_SPR_NEWFAKEROLE, static fakeRole => Scene.ServerNewFakeRole(fakeRole)),
        Values(CMD_SPR_DELFAKEROLE, 1, static f => Scene.ServerHideFakeRole(f[0])),
        Values(CMD_SPR_CHGFAKEROLELIFEV, 2, static f => Scene.ServerFakeRoleChageLife(f[0], f[1])),
        Record<JunQiData>(CMD_SPR_NEWJUNQI, static banner => Scene.ServerNewJunQi(banner)),
        Values(CMD_SPR_DELJUNQI, 1, static f => Scene.ServerHideJunQi(f[0])),
        Values(CMD_SPR_CHGJUNQILIFEV, 2, static f => Scene.ServerJunQiChageLife(f[0], f[1])),
        Record<BiaoCheData>(CMD_SPR_NEWBIAOCHE, static cart => Scene.ServerNewBiaoChe(cart)),
        Values(CMD_SPR_DELBIAOCHE, 1, static f => Scene.ServerHideBiaoChe(f[0])),
        Values(CMD_SPR_CHGBIAOCHELIFEV, 2, static f => Scene.ServerBiaoCheChageLife(f[0], f[1])),
        Record<DecorationData>(CMD_SPR_NEWDECO, static mark => Scene.ServerNewDeco(mark)),
        Record<DecorationExData>(CMD_SPR_NEWDECO_LIST, static marks => Scene.ServerNewDecoEx(marks)),
        Values(CMD_SPR_DELDECO, 1, static f => Scene.ServerDelDeco(f[0])),
        Values(CMD_SPR_PLAYBOSSANIMATION, 8, static f => Scene.PlayBossAnimation(f[0], f[1], f[2], f[3], f[4], f[5], f.Long(6), f[7])),

        // Appearance
        Record<ChangeEquipData>(CMD_SPR_CHGCODE, static change => Scene.ServerChangeCode(change)),
        Record<TaoZhuangData>(CMD_SPR_TAOZHUANGIDS_CHANGE, UpdateGearSets),
        Values(CMD_SPR_ZUOQI_RIDER, 4, static f => UpdateMount(f[0], f[1], f[2])),
        Values(CMD_SPR_ROLEPARAMSCHANGE, 3, static f => UpdateRoleParameter(f[0], f[1], f[2])),
        Values(CMD_SPR_SPECIALTITLEID, 2, static f => ShowSpecialTitle(f[0], f[1])),

        // Combat
        Record<SCAutoFight>(CMD_SPR_AUTOFIGHT, static fight => Scene.AutoFight.OnServerReply(fight.FightType == AutoFightStarted)),
        Record<SCFindMonster>(CMD_SPR_FINDMONSTER,
            static found => Scene.ServerFindMonster(found.RoleID, found.X, found.Y, found.Num, found.MonsterID, found.tag)),
        Record<MonsterRealiveData>(CMD_SPR_REALIVE, Revive),
        Record<SpriteLifeManaChangeData>(CMD_SPR_UPDATE_ROLEDATA,
            static life => Scene.ServerUpdateRoleData(life.roleID, life.lifeV, life.magicV, life.currentLifeV, life.currentMagicV)),
        Values(CMD_SPR_CHG_LIFE, 3, static f => Scene.ServerUpdateOtherRoleLifeData(f[0], f[1], f[2])),
        Record<MonsterHuDun>(CMD_SPR_MONSTER_HUDUN_CHANGE,
            static shield => Scene.ServerUpdateMonsterHuDun(shield.MonsterRid, shield.HuDunVal, shield.NextFullTick)),
        Record<BufferData>(CMD_SPR_BUFFERDATA, UpdateOwnBuff),
        Record<OtherBufferData>(CMD_SPR_NOTIFYOTHERBUFFERDATA, UpdateOtherBuff),
        Values(CMD_SPR_CHGPKMODE, 2, static f => Scene.ServerChangePKMode(f[0], f[1])),
        Values(CMD_SPR_CHGPKVAL, 3, static f => Scene.ServerChangePKValue(f[0], f[1], f[2])),
        Values(CMD_SPR_CHGPURPLENAME, 2, static f => Scene.ServerPurpleNameTicks(f[0], f.Long(1))),
        Values(CMD_SPR_CHGBATTLENAMEINFO, 3, static f => Scene.ServerChangeBattleName(f[0], f.Long(1), f[2])),

        // Levels and skills
        Values(CMD_SPR_EXPCHANGE, 4, static f => UpdateExperience(f[0], f.Long(1), f[2], f.Long(3))),
        Record<EquipPropsDataFromServer>(CMD_SPR_GETATTRIB2, UpdateStats),
        Record<SCSkillLevelUp>(CMD_SPR_UPSKILLLEVEL, OnSkillLearned),
        Raw(CMD_SPR_SKILLTYPE_CD_UPDATE, CooldownManager.RecvChange),

        // Items and money
        Record<AddGoodsData>(CMD_SPR_ADD_GOODS, AddGoods),
        Record<SCModGoods>(CMD_SPR_MOD_GOODS, UpdateGoods),
        Record<SC_SprUseGoods>(CMD_SPR_USEGOODS, OnGoodsUsed),
        Record<Protocal_MoveGoods>(CMD_SPR_MOVE_GOODS, OnGoodsMoved),
        Record<WearEquipData>(CMD_SPR_LOAD_EQUIP_NEW, static news => OnEquipmentChanged(news, isWorn: true)),
        Record<WearEquipData>(CMD_SPR_UNLOAD_EQUIP_NEW, static news => OnEquipmentChanged(news, isWorn: false)),
        Record<SCPropertyChange>(CMD_SPR_PROPERTY_CHANGE, ChangeMoney),
        Record<NewGoodsPackData>(CMD_SPR_NEWGOODSPACK, static pack => Scene.ServerNewGoodsPack(pack)),
        Values(CMD_SPR_DELGOODSPACK, 2, static f => RemoveLoot(f[0], f[1])),

        // Quests and dungeons
        Values(CMD_SPR_CAIJI_START, 3, static f => Gathering.OnServerReply(f[1], f[2])),
        Values(CMD_SPR_CAIJI_FINISH, 3, static f => Gathering.OnServerReply(f[1], f[2])),
        Record<TaskData>(CMD_SPR_NEWTASK, OnQuestAccepted),
        Values(CMD_SPR_MODTASK, 4, static f => OnQuestProgress(f[1], f[2], f[3])),
        Record<SCCompTask>(CMD_SPR_COMPTASK, OnQuestCompleted),
        Values(CMD_SPR_MAINTASKTRANSPORT, 5, static f => Scene.MainTaskTransport(f[0], f[1], f[2], f[3], f[4])),
        Record<FuBenTongGuanData>(CMD_SPR_FUBENPASSNOTIFY, static result =>
        {
            DungeonResultPart.LastResult = result;
            Scene.AutoFight.StopAfterLoot();
        }),
        Record<FuBenData>(CMD_SPR_FUBENDATA, UpdateDungeonRecord),
        Values(CMD_SPR_GETFUBENBEGININFO, 3, static f =>
        {
            if (DungeonStatePart.Current == null) DungeonEntryPrompt.OnStateReceived(f[1], f.Long(2), f[3], f[4] == 1, f[5] == 1);
            // Keep the known time if the server does not send one.
            else if (f.Long(2) > 0) DungeonStatePart.OpenedAt = f.Long(2);
        }),
        // Boss barriers: 1 if closed.
        Values(CMD_SPR_MAPAIEVENT, 1, static f => Scene.SetGuangMuStateAll(f[0])),

        // Chat and announcements
        Record<SpritChatData>(CMD_SPR_CHAT, OnChat),
        // The recent chat messages, requested when entering the world. Empty if there are none.
        Raw(CMD_SPR_QUERY_CHATLIST, static e => e.GetObject<ChatCacheChateData>()?.CacheListWorld?.ForEach(ChatLog.OnMessage)),
        Record<NotityInfo>(CMD_SPR_NOTIFYMSGNEW, static notice =>
        {
            if (notice.InfoCode == PlayerNotFoundMessage && ChatInput.TryRejectUnknownName())
                return;
            ShowError(notice.InfoCode, notice.ExtTagText);
            // Say it in the chat too, because the undelivered message comes back there.
            if (notice.InfoCode == PlayerNotFoundMessage)
                ChatLog.AddSystemMessage(static () => MessageText(PlayerNotFoundMessage));
        }),
        Record<NotifyMsgWithGoodsData>(CMD_SPR_NOTIFYMSGWITHGOODS, Broadcast),
        Raw(CMD_SPR_REFRESH_ICON_STATE, TipManager.Instance.RecvNotify),

        // Teams and guilds
        Record<TeamData>(CMD_SPR_TEAMDATA, TeamState.OnTeamData),
        Values(CMD_SPR_TEAMID, 3, static f =>
        {
            Scene.ServerChangeTeamID(f[0], f[1], f[2]);
            TeamState.RefreshNameColours();
        }),
        Values(CMD_SPR_TEAM, 9, OnTeamEvent),
        Record<List<RoleDataMini>>(CMD_SPR_LISTROLES, static players =>
        {
            if (UIManager.Instance.TryGetUI<TeamPart>(out var window)) window.Show(players);
        }),
        Values(CMD_SPR_CHGBANGHUIINFO, 4, static f => Scene.ServerChangeBangHuiInfo(f[0], f[1], f.Text(2), f[3])),
        Values(CMD_SPR_NOTIFYBHZHIWU, 3, static f => Scene.ServerChangeBHZhiWu(f[0], f[1], f[2])),
        Values(CMD_SPR_CHGHUANGHOU, 2, static f => Scene.ServerChgHuangHou(f[0], f[1])),
        Values(CMD_SPR_STALLNAME, 2, static f => Scene.ServerChangeStallName(f[0], f.Text(1))),
        Values(CMD_SPR_OPENMARKET, 2, static f => Scene.ServerOpenMarket(f[0], f.Text(1))),

        // Activities
        Values(CMD_SPR_XINGYUNCHOUJIANG, 2, static f => OnWheelResult(f[0], f[1])),
        Record<PrestigeMedalData>(CMD_SPR_PRESTIGE_MEDAL_INFO, static medal => ShowMedal(medal, isUpgrade: false)),
        Record<PrestigeMedalData>(CMD_SPR_PRESTIGE_MEDAL_UP, static medal =>
        {
            if (medal.UpResultType != 0) ShowError(medal.UpResultType);
            ShowMedal(medal, medal.UpResultType == 0);
        }),
        Record<JieRiDuoBeiData>(CMD_SPR_QUERY_JIERIMULT_INFO, static festival =>
        {
            var wasDouble = Home.ExperienceBar.IsDoubleToday;
            ActivityModuleManager.GetInstance().ReciveJieRiDuoBeiData(festival);
            if (!wasDouble && Home.ExperienceBar.IsDoubleToday) ChatLog.AddSystemMessage(static () => Global.GetLang("周末打怪，经验加倍。"));
        }),
        Values(CMD_SPR_SIGN_INFO, 3, static f => GiftState.OnStateReceived(GiftKind.DailySignIn, f.Text(1), f.Text(2))),
        Values(CMD_SPR_QUERYUPLEVELGIFTINFO, 3, static f => GiftState.OnStateReceived(GiftKind.Level, f.Text(1), f.Text(2))),
        Values(CMD_SPR_QUERYCOMBATGIFTINFO, 3, static f => GiftState.OnStateReceived(GiftKind.CombatPower, f.Text(1), f.Text(2))),
        Values(CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO, 3,
            static f => GiftState.OnStateReceived(GiftKind.TotalSignIns, f.Text(1), f.Text(2))),
        Values(CMD_SPR_QUERYTOTALLOGININFO, 3, static f => GiftState.OnStateReceived(GiftKind.LoginDays, f.Text(1), f.Text(2))),
        Values(CMD_SPR_CZMB_REFRESHKAOHUOEXP, 2, static f => MoBaiKaoHuoLogic.Instance.MyExp = f.Long(1)),
        Record<ShowHongBaoData>(CMD_SPR_SHOWHONGBAO, AnnounceRedEnvelope),
        Record<HongBaoDeatilsData>(CMD_SPR_HONGBAODEATILS, ShowRedEnvelopeResult),
        Values(CMD_SPR_SYSTEMHONGBAOTIPS, 3, static f => AddSystemRedEnvelope(f[0], f[1], f[2])),
        Record<Protocol_TrainRoom_SpeedUp>(CMD_SPR_TRAINROOM_SPEEDUP, static speed =>
        {
            if (speed.Result < 0) ShowError(speed.Result);
            else Role.NeiGongTaskData.Multiple = speed.Multiple;
        }),
        .. OtherEditions,
    ];

    private static GScene Scene => Global.Data.GameScene!;

    private static RoleData Role => Global.Data.roleData!;

    /// <summary>Shows why the server has refused a request.</summary>
    /// <param name="reason">An error code below 0, or the ID of a message text.</param>
    /// <param name="goodsIDs">IDs of the items concerned, separated by commas. Their names are shown before the text.</param>
    internal static void ShowError(int reason, string goodsIDs = "")
    {
        Super.HideNetWaiting();
        KyAudioManager.Instance.PlaySound("ui_error");
        var goodsNames = goodsIDs.Split(',').Select(static id => ConfigGoods.GetGoodsXmlNodeByID(ConvertExt.SafeConvertToInt32(id)))
            .OfType<GoodVO>().Select(static row => Global.GetLang(row.Title)).ToList();
        // There can be many items, for example if the bag was full for an hour.
        var shownNames = string.Join(", ", goodsNames.Take(MaxGoodsNames)) + (goodsNames.Count > MaxGoodsNames ? " …" : "");
        var text = reason > 0 ? MessageText(reason) : StdErrorCode.GetErrMsg(reason, false);
        Super.HintMainText(shownNames.Length > 0 ? $"[{TextColour.Title}]{shownNames}[-]   {text}" : text, msgID: Math.Max(0, reason));
    }

    private static string MessageText(int id) => Global.GetLang(ConfigMessageText.Instance.GetMessageTextVODataById(id)?.Text ?? "");
}
