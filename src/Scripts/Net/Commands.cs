using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using static Dawnmere.Scripts.Net.Command;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Scripts.Net;

/// <summary>Who hears the server: each command, what it carries and what becomes of it. The program itself hears the few that come many times a
/// second.</summary>
internal static partial class Commands
{
    /// <summary>A message of the server: whom the player has named is not there.</summary>
    private const int NobodyThere = 3;

    /// <summary>More would make the letters of a hint too small.</summary>
    private const int MostNames = 3;

    public static readonly Command[] Table =
    [
        // In and out of the world
        Whole(CMD_PLAY_GAME, static _ =>
        {
            Scene.ServerPlayGame(Global.Data.RoleID);
            TeamState.Arrive();
            Scene.AutoFight.Resume();
            // Their keys order only what it knows.
            if (Dawnmere.Game.GmTools.IsGameMaster) PlayZone.SendGmCommand(GmProtocol.ListRequest);
        }),
        Of<RoleData>(CMD_INIT_GAME, Reconnection.TakeRole),
        Whole(CMD_SYNC_TIME, static e =>
        {
            if (TimeManager.ApplyServerTime(e.SVFields)) Reconnection.GoOn();
        }),
        Whole(CMD_SYNC_TIME_BY_CLIENT, static e => TimeManager.ApplyServerTime(e.SVFields, isKnown: true)),
        Text(CMD_SYNC_TIME_BY_SERVER, 1, static f =>
        {
            if (TimeManager.CorrectIfBehind(f.Long(0))) GameInstance.Game.TimeSynchronizationByClient();
        }),
        Of<SCMapChange>(CMD_SPR_MAPCHANGE, ChangeMap),

        // Who is on the map, and where
        Of<RoleDataMini>(CMD_OTHER_ROLE, ShowOther),
        Of<SC_RemoveCreature>(CMD_OBJECTS_LEAVE, Forget),
        Text(CMD_SPR_CHANGEPOS, 4, static f => Scene.ServerChangePos(f[0], f[1], f[2], f[3], f[4])),
        Text(CMD_SPR_STOPMOVE, 2, static f => Scene.ServerStopMove(f[0], f[1])),
        Text(CMD_SPR_CHANGEANGLE, 3, static f => Scene.ServerChangeAngle(f[0], f[1], f[2])),
        Text(CMD_SPR_BUMP, 8, static f => Scene.CMD_SPR_BUMPRespond(f[0], f[1], f[2], f[3], f[4], f[5], f.Fraction(6), f.Fraction(7))),
        Of<MonsterPushed>(CMD_MONSTER_SPRINT, GScene.CMD_MONSTER_SPRINTRespond),
        Of<NPCRole>(CMD_SPR_NEWNPC, static npc =>
        {
            Global.CurrentMapData?.AddNPC(npc);
            // A lamp that is lit now stands there again before anybody sees it gone.
            if (Global.Data.GameScene is { EnableChangMap: true } scene) scene.UpdateNPC();
        }),
        Text(CMD_SPR_DELNPC, 1, static f => Scene.RemoveNPC(f[0])),
        Text(CMD_SPR_UPDATENPCSTATE, 2, static f => Scene.ServerUpdateNPCTaskState(f[0], f[1])),
        Of<PetData>(CMD_SPR_NEWPET, static pet => Scene.PetCommond(pet)),
        Text(CMD_SPR_PET, 4, static f => Scene.ServerPet(f[0], f[1], f[2], f.Text(3))),
        Of<HeroDataMini>(CMD_SPR_NEWHERO, ShowHero),
        Of<FakeRoleData>(CMD_SPR_NEWFAKEROLE, static one => Scene.ServerNewFakeRole(one)),
        Text(CMD_SPR_DELFAKEROLE, 1, static f => Scene.ServerHideFakeRole(f[0])),
        Text(CMD_SPR_CHGFAKEROLELIFEV, 2, static f => Scene.ServerFakeRoleChageLife(f[0], f[1])),
        Of<JunQiData>(CMD_SPR_NEWJUNQI, static banner => Scene.ServerNewJunQi(banner)),
        Text(CMD_SPR_DELJUNQI, 1, static f => Scene.ServerHideJunQi(f[0])),
        Text(CMD_SPR_CHGJUNQILIFEV, 2, static f => Scene.ServerJunQiChageLife(f[0], f[1])),
        Of<BiaoCheData>(CMD_SPR_NEWBIAOCHE, static cart => Scene.ServerNewBiaoChe(cart)),
        Text(CMD_SPR_DELBIAOCHE, 1, static f => Scene.ServerHideBiaoChe(f[0])),
        Text(CMD_SPR_CHGBIAOCHELIFEV, 2, static f => Scene.ServerBiaoCheChageLife(f[0], f[1])),
        Of<DecorationData>(CMD_SPR_NEWDECO, static mark => Scene.ServerNewDeco(mark)),
        Of<DecorationExData>(CMD_SPR_NEWDECO_LIST, static marks => Scene.ServerNewDecoEx(marks)),
        Text(CMD_SPR_DELDECO, 1, static f => Scene.ServerDelDeco(f[0])),
        Text(CMD_SPR_PLAYBOSSANIMATION, 8, static f => Scene.PlayBossAnimation(f[0], f[1], f[2], f[3], f[4], f[5], f.Long(6), f[7])),

        // How they look
        Of<ChangeEquipData>(CMD_SPR_CHGCODE, static change => Scene.ServerChangeCode(change)),
        Of<TaoZhuangData>(CMD_SPR_TAOZHUANGIDS_CHANGE, ShowSets),
        Text(CMD_SPR_ZUOQI_RIDER, 4, static f => Ride(f[0], f[1], f[2])),
        Text(CMD_SPR_ROLEPARAMSCHANGE, 3, static f => ChangeParameter(f[0], f[1], f[2])),
        Text(CMD_SPR_SPECIALTITLEID, 2, static f => ShowSpecialTitle(f[0], f[1])),

        // Fights
        Of<SCAutoFight>(CMD_SPR_AUTOFIGHT, static fight => Scene.AutoFight.OnServerReply(fight.FightType == Begun)),
        Of<SCFindMonster>(CMD_SPR_FINDMONSTER, static found => Scene.ServerFindMonster(found.RoleID, found.X, found.Y, found.Num, found.MonsterID, found.tag)),
        Of<MonsterRealiveData>(CMD_SPR_REALIVE, Revive),
        Of<SpriteLifeManaChangeData>(CMD_SPR_UPDATE_ROLEDATA,
            static life => Scene.ServerUpdateRoleData(life.roleID, life.lifeV, life.magicV, life.currentLifeV, life.currentMagicV)),
        Text(CMD_SPR_CHG_LIFE, 3, static f => Scene.ServerUpdateOtherRoleLifeData(f[0], f[1], f[2])),
        Of<MonsterHuDun>(CMD_SPR_MONSTER_HUDUN_CHANGE, static shield => Scene.ServerUpdateMonsterHuDun(shield.MonsterRid, shield.HuDunVal, shield.NextFullTick)),
        Of<BufferData>(CMD_SPR_BUFFERDATA, TakeBuff),
        Of<OtherBufferData>(CMD_SPR_NOTIFYOTHERBUFFERDATA, ShowOthersBuff),
        Text(CMD_SPR_CHGPKMODE, 2, static f => Scene.ServerChangePKMode(f[0], f[1])),
        Text(CMD_SPR_CHGPKVAL, 3, static f => Scene.ServerChangePKValue(f[0], f[1], f[2])),
        Text(CMD_SPR_CHGPURPLENAME, 2, static f => Scene.ServerPurpleNameTicks(f[0], f.Long(1))),
        Text(CMD_SPR_CHGBATTLENAMEINFO, 3, static f => Scene.ServerChangeBattleName(f[0], f.Long(1), f[2])),

        // Levels and skills
        Text(CMD_SPR_EXPCHANGE, 4, static f => ChangeLevel(f[0], f.Long(1), f[2], f.Long(3))),
        Of<EquipPropsDataFromServer>(CMD_SPR_GETATTRIB2, TakeValues),
        Of<SCSkillLevelUp>(CMD_SPR_UPSKILLLEVEL, Learn),
        Whole(CMD_SPR_SKILLTYPE_CD_UPDATE, CooldownManager.RecvChange),

        // Goods and money
        Of<AddGoodsData>(CMD_SPR_ADD_GOODS, Gain),
        Of<SCModGoods>(CMD_SPR_MOD_GOODS, Change),
        Of<SC_SprUseGoods>(CMD_SPR_USEGOODS, Use),
        Of<Protocal_MoveGoods>(CMD_SPR_MOVE_GOODS, Move),
        Of<WearEquipData>(CMD_SPR_LOAD_EQUIP_NEW, static news => Wear(news, 1)),
        Of<WearEquipData>(CMD_SPR_UNLOAD_EQUIP_NEW, static news => Wear(news, 0)),
        Of<SCPropertyChange>(CMD_SPR_PROPERTY_CHANGE, ChangeMoney),
        Of<NewGoodsPackData>(CMD_SPR_NEWGOODSPACK, static pack => Scene.ServerNewGoodsPack(pack)),
        Text(CMD_SPR_DELGOODSPACK, 2, static f => TakeAway(f[0], f[1])),

        // Quests and dungeons
        Text(CMD_SPR_CAIJI_START, 3, static f => Gathering.Hear(f[1], f[2])),
        Text(CMD_SPR_CAIJI_FINISH, 3, static f => Gathering.Hear(f[1], f[2])),
        Of<TaskData>(CMD_SPR_NEWTASK, Begin),
        Text(CMD_SPR_MODTASK, 4, static f => GoOn(f[1], f[2], f[3])),
        Of<SCCompTask>(CMD_SPR_COMPTASK, End),
        Text(CMD_SPR_MAINTASKTRANSPORT, 5, static f => Scene.MainTaskTransport(f[0], f[1], f[2], f[3], f[4])),
        Of<FuBenTongGuanData>(CMD_SPR_FUBENPASSNOTIFY, static result =>
        {
            DungeonResultPart.Last = result;
            Scene.AutoFight.StopAfterLoot();
        }),
        Of<FuBenData>(CMD_SPR_FUBENDATA, CountVisits),
        Text(CMD_SPR_GETFUBENBEGININFO, 3, static f =>
        {
            if (DungeonStatePart.Current == null) DungeonEntryPrompt.Hear(f[1], f.Long(2), f[3], f[4] == 1, f[5] == 1);
            // Older servers do not know inside of which one he asks.
            else if (f.Long(2) > 0) DungeonStatePart.Opened = f.Long(2);
        }),
        // The curtains of light before a last room: 1 while nobody goes through.
        Text(CMD_SPR_MAPAIEVENT, 1, static f => Scene.SetGuangMuStateAll(f[0])),

        // Words, and what the realm tells
        Of<SpritChatData>(CMD_SPR_CHAT, Hear),
        // Asked for once, when the role comes into the world. While nobody has said anything, the answer is empty.
        Whole(CMD_SPR_QUERY_CHATLIST, static e => e.GetObject<ChatCacheChateData>()?.CacheListWorld?.ForEach(ChatLog.Hear)),
        Of<NotityInfo>(CMD_SPR_NOTIFYMSGNEW, static notice =>
        {
            Refuse(notice.InfoCode, notice.ExtTagText);
            // Whoever looked at the fight reads it there, above the words that have come back.
            if (notice.InfoCode == NobodyThere) ChatLog.Tell(static () => Global.GetLang(ConfigMessageText.Instance.GetMessageTextVODataById(NobodyThere)?.Text ?? ""));
        }),
        Of<NotifyMsgWithGoodsData>(CMD_SPR_NOTIFYMSGWITHGOODS, Broadcast),
        Whole(CMD_SPR_REFRESH_ICON_STATE, TipManager.Instance.RecvNotify),

        // Company
        Of<TeamData>(CMD_SPR_TEAMDATA, TeamState.Take),
        Text(CMD_SPR_TEAMID, 3, static f =>
        {
            Scene.ServerChangeTeamID(f[0], f[1], f[2]);
            TeamState.ShowColours();
        }),
        Text(CMD_SPR_TEAM, 9, HearOfTeam),
        Of<List<RoleDataMini>>(CMD_SPR_LISTROLES, static people =>
        {
            if (UIManager.Instance.TryGetUI<TeamPart>(out var window)) window.Show(people);
        }),
        Text(CMD_SPR_CHGBANGHUIINFO, 4, static f => Scene.ServerChangeBangHuiInfo(f[0], f[1], f.Text(2), f[3])),
        Text(CMD_SPR_NOTIFYBHZHIWU, 3, static f => Scene.ServerChangeBHZhiWu(f[0], f[1], f[2])),
        Text(CMD_SPR_CHGHUANGHOU, 2, static f => Scene.ServerChgHuangHou(f[0], f[1])),
        Text(CMD_SPR_STALLNAME, 2, static f => Scene.ServerChangeStallName(f[0], f.Text(1))),
        Text(CMD_SPR_OPENMARKET, 2, static f => Scene.ServerOpenMarket(f[0], f.Text(1))),

        // Occasions
        Text(CMD_SPR_XINGYUNCHOUJIANG, 2, static f => TurnWheel(f[0], f[1])),
        Of<PrestigeMedalData>(CMD_SPR_PRESTIGE_MEDAL_INFO, static medal => ShowMedal(medal, isRaised: false)),
        Of<PrestigeMedalData>(CMD_SPR_PRESTIGE_MEDAL_UP, static medal =>
        {
            if (medal.UpResultType != 0) Refuse(medal.UpResultType);
            ShowMedal(medal, medal.UpResultType == 0);
        }),
        Of<JieRiDuoBeiData>(CMD_SPR_QUERY_JIERIMULT_INFO, static festival =>
        {
            var hasHeard = Home.Experience.IsDoubleToday;
            ActivityModuleManager.GetInstance().ReciveJieRiDuoBeiData(festival);
            if (!hasHeard && Home.Experience.IsDoubleToday) ChatLog.Tell(static () => Global.GetLang("周末打怪，经验加倍。"));
        }),
        Text(CMD_SPR_SIGN_INFO, 3, static f => GiftBook.Hear(GiftKind.Day, f.Text(1), f.Text(2))),
        Text(CMD_SPR_QUERYUPLEVELGIFTINFO, 3, static f => GiftBook.Hear(GiftKind.Level, f.Text(1), f.Text(2))),
        Text(CMD_SPR_QUERYCOMBATGIFTINFO, 3, static f => GiftBook.Hear(GiftKind.Strength, f.Text(1), f.Text(2))),
        Text(CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO, 3, static f => GiftBook.Hear(GiftKind.Days, f.Text(1), f.Text(2))),
        Text(CMD_SPR_QUERYTOTALLOGININFO, 3, static f => GiftBook.Hear(GiftKind.Visits, f.Text(1), f.Text(2))),
        Text(CMD_SPR_CZMB_REFRESHKAOHUOEXP, 2, static f => MoBaiKaoHuoLogic.Instance.MyExp = f.Long(1)),
        Of<ShowHongBaoData>(CMD_SPR_SHOWHONGBAO, TellOfEnvelope),
        Of<HongBaoDeatilsData>(CMD_SPR_HONGBAODEATILS, OpenEnvelope),
        Text(CMD_SPR_SYSTEMHONGBAOTIPS, 3, static f => KeepEnvelope(f[0], f[1], f[2])),
        Of<Protocol_TrainRoom_SpeedUp>(CMD_SPR_TRAINROOM_SPEEDUP, static speed =>
        {
            if (speed.Result < 0) Refuse(speed.Result);
            else Role.NeiGongTaskData.Multiple = speed.Multiple;
        }),
        .. OfOtherEditions,
    ];

    private static GScene Scene => Global.Data.GameScene!;

    private static RoleData Role => Global.Data.roleData!;

    /// <summary>Says why the server did not do it; a number above 0 is a message of its own.</summary>
    /// <param name="goods">The numbers of those that it is about: their names stand before it.</param>
    internal static void Refuse(int reason, string goods = "")
    {
        Super.HideNetWaiting();
        KyAudioManager.Instance.PlaySound("ui_error");
        var things = goods.Split(',').Select(static id => ConfigGoods.GetGoodsXmlNodeByID(ConvertExt.SafeConvertToInt32(id)))
            .OfType<GoodVO>().Select(static row => Global.GetLang(row.Title)).ToList();
        // What waits after an hour with a full bag may be forty.
        var names = string.Join(", ", things.Take(MostNames)) + (things.Count > MostNames ? " …" : "");
        var text = reason > 0 ? Global.GetLang(ConfigMessageText.Instance.GetMessageTextVODataById(reason)?.Text ?? "") : StdErrorCode.GetErrMsg(reason, false);
        Super.HintMainText(names.Length > 0 ? $"[{TextColour.Title}]{names}[-]   {text}" : text, msgID: Math.Max(0, reason));
    }
}
