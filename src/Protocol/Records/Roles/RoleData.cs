/*
 * Holds the state of a character in numbered fields that protobuf-net reads and writes. The number
 * identifies a field in the bytes, not its name or place, so a number must stay with its field,
 * and gaps such as 132 or 165 do no harm. The other parts of the class work on these same fields:
 * they fill in null collections, look up entries by key, cache dictionaries built from lists, and
 * copy the whole role by serializing it. Where such a method exists, change the field through it,
 * or the caches and keys may no longer match.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>All data of the player's own character. It is sent when he enters the world, and updated by later commands.</summary>
[ProtoContract]
public partial class RoleData
{
    [ProtoMember(1)] public int RoleID;
    /// <summary>
    /// A null string is not written, so the reader keeps the empty default; strings declared
    /// without a default come back as null.
    /// </summary>
    [ProtoMember(2)] public string RoleName = "";
    [ProtoMember(3)] public int RoleSex;
    [ProtoMember(4)] public int Occupation;
    /// <summary>
    /// A new role starts at 1, and bytes without this field also give 1. Clone therefore relies on
    /// a model that writes zeros.
    /// </summary>
    [ProtoMember(5)] public int Level = 1;
    [ProtoMember(6)] public int HangHuiID; // guild ID
    [ProtoMember(7)] public long Money1;
    [ProtoMember(8)] public int Money2;
    [ProtoMember(9)] public long Experience;
    [ProtoMember(10)] public int PKMode;
    [ProtoMember(11)] public int PKValue;
    [ProtoMember(12)] public int MapCode;
    [ProtoMember(13)] public int PosX;
    [ProtoMember(14)] public int PosY;
    [ProtoMember(15)] public int RoleDirection;
    [ProtoMember(16)] public int LifeV;
    [ProtoMember(17)] public int MaxLifeV;
    [ProtoMember(18)] public int MagicV;
    [ProtoMember(19)] public int MaxMagicV;
    [ProtoMember(20)] public int RolePic;
    [ProtoMember(21)] public int BagNum;
    /// <summary>
    /// An empty list writes no bytes, so it comes back as null after a round trip. Treat null and
    /// empty alike here and in the other nullable collections.
    /// </summary>
    [ProtoMember(22)] public List<TaskData>? TaskDataList;
    [ProtoMember(23)] public List<GoodsData>? GoodsDataList;
    [ProtoMember(24)] public int BodyCode;
    [ProtoMember(25)] public int WeaponCode;
    /// <summary>
    /// Backs SkillDataList and is the source of SkillDataDict. After a change here, set
    /// SkillDataDict to null, or lookups by ID still give the old skills.
    /// </summary>
    [ProtoMember(26)] public List<SkillData>? SkillDataListNew;
    [ProtoMember(27)] public string? OtherName;
    [ProtoMember(28)] public List<NPCTaskState>? NPCTaskStateList; // quest marks above NPCs
    [ProtoMember(29)] public string mMainQuickBarKeys = "";
    [ProtoMember(30)] public string OtherQuickBarKeys = "";
    [ProtoMember(31)] public int LoginNum;
    [ProtoMember(32)] public int UserMoney; // diamonds
    [ProtoMember(33)] public string? StallName;
    [ProtoMember(34)] public int TeamID;
    /// <summary>
    /// Obsolete only makes the compiler warn about uses in code. The field keeps its number and is
    /// still read and written, as are the other obsolete fields.
    /// </summary>
    [ProtoMember(35), Obsolete] public int LeftFightSeconds;
    [ProtoMember(36), Obsolete] public int TotalHorseCount;
    /// <summary>
    /// With protobuf-net's usual zero handling, a 0 is not written and is read as -1. Both are
    /// below 1, so the meaning stays the same.
    /// </summary>
    [ProtoMember(37)] public long HorseDbID = -1; // the mount being ridden; below 1 if none
    [ProtoMember(38), Obsolete] public int TotalPetCount;
    [ProtoMember(39), Obsolete] public int PetDbID = -1;
    [ProtoMember(40)] public int ZhuanSheng; // rebirths
    [ProtoMember(41)] public int TeamLeaderRoleID;
    [ProtoMember(42)] public long YinLiang; // silver
    [ProtoMember(43)] public int JingMaiBodyLevel;
    [ProtoMember(44)] public int JingMaiXueWeiNum;
    [ProtoMember(45)] public int LastHorseID;
    [ProtoMember(46)] public int DefaultSkillID = -1;
    [ProtoMember(47)] public int AutoLifeV; // percentage of life at which a potion is used
    [ProtoMember(48)] public int AutoMagicV; // percentage of magic at which a potion is used
    /// <summary>
    /// UpdateBufferData replaces the entry with the same BufferID instead of adding a second one.
    /// Adding to the list directly bypasses this, and removal by ID then takes out just the first
    /// match.
    /// </summary>
    [ProtoMember(49)] public List<BufferData>? BufferDataList;
    /// <summary>
    /// A dictionary despite its name, keyed by TaskClass. UpdateDailyTaskData takes the key from
    /// the record itself, so a new record replaces the old one of its class.
    /// </summary>
    [ProtoMember(50)] public Dictionary<int, DailyTaskData>? MyDailyTaskDataList;
    [ProtoMember(51)] public string? RegionType;
    [ProtoMember(52)] public int ServerID;
    [ProtoMember(53)] public int NumSkillID;
    [ProtoMember(54)] public PortableBagData? MyPortableBagData;
    [ProtoMember(55)] public int NewStep; // progress of the tutorial
    [ProtoMember(56)] public long StepTime;
    [ProtoMember(57), Obsolete] public int BigAwardID;
    [ProtoMember(58), Obsolete] public int SongLiID;
    [ProtoMember(59)] public Dictionary<int, FuBenData>? FuBenDataDict;
    [ProtoMember(60)] public List<int>? FriendIDList;
    [ProtoMember(61)] public int CompletedMainTaskID;
    [ProtoMember(62)] public int PKPoint;
    [ProtoMember(63), Obsolete] public int LianZhan;
    [ProtoMember(64)] public long StartPurpleNameTicks; // start of the purple name after attacking another player
    [ProtoMember(65)] public YaBiaoData? MyYaBiaoData;
    [ProtoMember(66)] public long BattleNameStart;
    [ProtoMember(67)] public int BattleNameIndex;
    [ProtoMember(68), Obsolete] public int CZTaskID;
    [ProtoMember(69), Obsolete] public int HeroIndex;
    [ProtoMember(70), Obsolete] public int AllQualityIndex;
    [ProtoMember(71), Obsolete] public int AllForgeLevelIndex;
    [ProtoMember(72), Obsolete] public int AllJewelLevelIndex;
    [ProtoMember(73), Obsolete] public int HalfYinLiangPeriod;
    [ProtoMember(74)] public int ZoneID;
    [ProtoMember(75)] public string BHName = ""; // the name of the guild
    [ProtoMember(76)] public int BHVerify;
    [ProtoMember(77)] public int BHZhiWu; // rank in the guild; 0 if none
    [ProtoMember(78)] public int BangGong; // guild contribution
    [ProtoMember(79)] public Dictionary<int, BangHuiLingDiItemData>? BangHuiLingDiItemsDict;
    [ProtoMember(80)] public long SDKAwardFlag;
    [ProtoMember(81)] public int HuangHou; // above 0 if the character is the empress
    [ProtoMember(82)] public Dictionary<int, int>? PaiHangPosDict; // rank by ranking list
    [ProtoMember(83)] public int AutoFightingProtect;
    [ProtoMember(84)] public long FSHuDunStart; // start of the magic shield
    [ProtoMember(85)] public int BattleWhichSide = -1; // side in a battle
    [ProtoMember(86)] public long LastMailID;
    [ProtoMember(87)] public int IsVIP;
    [ProtoMember(88)] public long OnceAwardFlag;
    [ProtoMember(89)] public int Gold;
    [ProtoMember(90)] public long DSHideStart; // start of invisibility
    /// <summary>
    /// Keyed by the numbers in RoleCommonUseIntParamsIndexs, for example 18 for ShengWang. An
    /// absent key makes the indexer throw, so read with TryGetValue or a default.
    /// </summary>
    [ProtoMember(91)] public Dictionary<int, int> RoleCommonUseIntPamams = [];
    [ProtoMember(92)] public int FSHuDunSeconds;
    [ProtoMember(93)] public long ZhongDuStart; // start of a poisoning
    [ProtoMember(94)] public int ZhongDuSeconds;
    [ProtoMember(95)] public string KaiFuStartDay = ""; // opening day of the server
    [ProtoMember(96)] public string RegTime = "";
    [ProtoMember(97)] public string JieriStartDay = ""; // first day of the festival
    [ProtoMember(98)] public int JieriDaysNum;
    [ProtoMember(99)] public string HefuStartDay = ""; // day of the server merger
    [ProtoMember(100)] public int JieriChengHao;
    [ProtoMember(101)] public string BuChangStartDay = ""; // first day of the compensation
    [ProtoMember(102)] public long DongJieStart; // start of a freeze
    /// <summary>
    /// Whole seconds, and the only duration of the freeze that is serialized. DongJieMills is 0
    /// after reading or cloning, so a length such as 2500 ms has to be set there again.
    /// </summary>
    [ProtoMember(103)] public int DongJieSeconds;
    [ProtoMember(104)] public string YueduDazhunpanStartDay = "";
    [ProtoMember(105)] public int YueduDazhunpanStartDayNum;
    [ProtoMember(106)] public int RoleStrength;
    [ProtoMember(107)] public int RoleIntelligence;
    [ProtoMember(108)] public int RoleDexterity;
    [ProtoMember(109)] public int RoleConstitution;
    /// <summary>
    /// Stored apart from ZhuanSheng, which also counts rebirths. Setting one leaves the other
    /// unchanged.
    /// </summary>
    [ProtoMember(110)] public int ChangeLifeCount; // rebirths
    [ProtoMember(111)] public int TotalPropPoint; // attribute points not yet spent
    [ProtoMember(112)] public int IsFlashPlayer;
    [ProtoMember(113)] public int AdmiredCount;
    [ProtoMember(114)] public int CombatForce;
    [ProtoMember(115)] public int AdorationCount;
    [ProtoMember(116)] public int DayOnlineSecond;
    [ProtoMember(117)] public int SeriesLoginNum;
    [ProtoMember(118)] public int AutoAssignPropertyPoint;
    [ProtoMember(119)] public int OnLineTotalTime;
    [ProtoMember(120), Obsolete] public int AllZhuoYueNum;
    [ProtoMember(121)] public int VIPLevel;
    [ProtoMember(122)] public int OpenGridTime;
    [ProtoMember(123)] public int OpenPortableGridTime;
    [ProtoMember(124)] public WingData? MyWingData;
    [ProtoMember(125)] public Dictionary<int, int>? PictureJudgeReferInfo;
    [ProtoMember(126)] public int StarSoulValue;
    [ProtoMember(127)] public long StoreYinLiang;
    [ProtoMember(128)] public long StoreMoney;
    [ProtoMember(129)] public ShieldData? MyShieldData;
    [ProtoMember(130)] public string strFeeling = "";
    /// <summary>
    /// Keyed by equipment slot. GetRoleEquipPartDataDic adds missing entries for slots 0 to 9 only;
    /// for slot 12 without an entry, each call returns a new object, and changes to it are lost.
    /// The dictionary must not be null, because that method does not check for it.
    /// </summary>
    [ProtoMember(131)] public Dictionary<int, RoleEquipData> roleEquipPartDataDic = [];
    [ProtoMember(133)] public int GMAuth;
    [ProtoMember(134)] public int KaifuDaysNum;
    [ProtoMember(135)] public DouLiData? MyDouLiData;
    [ProtoMember(136)] public int SC_DayID;
    [ProtoMember(137)] public int SC_Flag;
    [ProtoMember(138), Obsolete] public int AllShenGeLevelIndex;
    [ProtoMember(139)] public Dictionary<int, int>? DicTuJianInfo;
    [ProtoMember(140)] public ShenLiData? ShenLi;
    [ProtoMember(141)] public Dictionary<int, NvShenInfo> DicNvShenInfo = [];
    [ProtoMember(142)] public List<GoodsData>? GuardFragmentDataList;
    [ProtoMember(143)] public Dictionary<int, GoodsLimitData>? GoodsLimitDataDict;
    [ProtoMember(144)] public int KfChargeGift_ID;
    [ProtoMember(145)] public Dictionary<int, byte>? TaoZhuangIDs; // active equipment sets
    [ProtoMember(146)] public int FangHuZhi; // guard points, lost before life
    [ProtoMember(147)] public int MaxFangHuZhi;
    [ProtoMember(148)] public List<NewFashionData>? FashionDataList;
    [ProtoMember(149)] public List<GoodsData>? LoveDataList;
    [ProtoMember(150)] public int LoveRingID;
    [ProtoMember(151)] public List<QiYuTeHuiConfig>? QiYuTeHuiConfigList;
    /// <summary>
    /// Holds only -128 to 127, unlike the int in LoveRingID, so a larger ID does not fit.
    /// </summary>
    [ProtoMember(152)] public sbyte OtherLoveRingID;
    /// <summary>
    /// UpdateHorseStar changes the matching mounts in place, by Id, and does nothing if the list is
    /// null or the mount is not in it.
    /// </summary>
    [ProtoMember(153)] public List<GoodsData>? HorseDataList;
    [ProtoMember(154)] public string SpouseName = "";
    [ProtoMember(155)] public int nTianTiJiFen;
    /// <summary>
    /// UpdateLuckTimes replaces the whole list and does not merge; passing null clears it.
    /// </summary>
    [ProtoMember(156)] public List<LuckTimeData>? LuckTimes;
    /// <summary>
    /// Its indexer returns 0 for a missing type, but the collection itself can be null and has to
    /// be checked first.
    /// </summary>
    [ProtoMember(157)] public LongCollection? MoneyData;
    [ProtoMember(158)] public int XingPanLevel;
    [ProtoMember(159)] public int ShenLingStarLv;
    [ProtoMember(160)] public int ShenLingRankLv;
    [ProtoMember(161)] public int ShenLingShenLiLv;
    [ProtoMember(162)] public int MinistryID;
    [ProtoMember(163)] public int SoulTransimtTimes;
    [ProtoMember(164)] public int SoulTransimtAutoReject;
    [ProtoMember(166)] public int GuanYinId;
    [ProtoMember(167)] public int GouYuId;
    [ProtoMember(168)] public Dictionary<int, T_bowlder_Data>? DicBowlderInfo;
    [ProtoMember(169)] public int XunZhangLevel;
    [ProtoMember(170)] public int LiLianLevel;
    [ProtoMember(171)] public Dictionary<int, List<GoodsData>>? BaoKuDic;
    [ProtoMember(172)] public Dictionary<int, JieZhiInfoData>? JieZhiInfoDic;
    [ProtoMember(173)] public int LastZhuangShengTaskID;
    /// <summary>
    /// Read it through NeiGongTaskData, which replaces null with an object whose Multiple is 1.
    /// Read directly, it may still be null.
    /// </summary>
    [ProtoMember(174)] public Protocol_TrainRoom_GetInfo? mNeiGongTaskData;
    [ProtoMember(175)] public ShangGuBossInfoData? ShangGuBossInfo;
    [ProtoMember(176)] public int WorldLevel;
    [ProtoMember(177)] public int NeiGongLevel;
    /// <summary>
    /// Divide by 100 to get the rank: 300 stands for rank 3.
    /// </summary>
    [ProtoMember(178)] public int GuanZhiId; // court rank * 100
    /// <summary>
    /// Clone copies it by its numbered members, so the companion's RoleDirection is 0 in the copy.
    /// </summary>
    [ProtoMember(179)] public HeroData? HeroData;
    [ProtoMember(180)] public List<GoodsData>? HeroEquipList;
    [ProtoMember(181)] public ZuoQiData? zuoqiData;
    [ProtoMember(182)] public Dictionary<int, Dictionary<int, EquipJewelData>>? EquipIndex2Jewel;
    [ProtoMember(183)] public Dictionary<int, TuJianInfo>? EliteTujainDic;
    [ProtoMember(184)] public int ChuangTianGuanLayer;
    [ProtoMember(185)] public Dictionary<int, int>? BangHuiSkillsDict;
    [ProtoMember(186)] public int WangDuGongHuiID; // the guild that owns the city
    [ProtoMember(187)] public Dictionary<int, MiJuanInfo> MiJuanDic = [];
    [ProtoMember(188)] public BrewDataMini? BrewInfo;
    [ProtoMember(189)] public List<AttributeBufferData>? AttrBufferList;
    /// <summary>
    /// QiYuTaskDic creates and stores the dictionary when this is null, so entries added through
    /// that property end up here.
    /// </summary>
    [ProtoMember(190)] public Dictionary<int, QiYuTaskData>? qiYuTaskDic;
    [ProtoMember(191)] public S2C_MarriageData? MarriageData;
    [ProtoMember(192)] public int SpecialTitleID;
    /// <summary>
    /// The clone model refers to this field by its number, 193, so both must change together. It
    /// overwrites the list because protobuf-net otherwise appends to the default items: a copy of
    /// 3, 4 would become -1, -1, 3, 4.
    /// </summary>
    [ProtoMember(193)] public List<int> listDivine = [-1, -1];
    [ProtoMember(194)] public List<LimiteAward> LimiteAwardList = [];
    [ProtoMember(195)] public Dictionary<int, int>? XinFuShouJiDuiHuanInfoDic;
    [ProtoMember(196)] public long NewPlayerGuidFlag;
    [ProtoMember(197)] public int LevelLock = -1;
    [ProtoMember(198)] public Dictionary<int, ZhuZaiEquipInfo>? ZhuZaiEquipDic;
    [ProtoMember(199)] public int TotalChargeFlag;
    [ProtoMember(200)] public Dictionary<int, TeQuanKaData>? TeQuKaDatas;
    [ProtoMember(201)] public int XinFuExpRefineNum;
    [ProtoMember(202)] public Dictionary<int, long>? skillTypeCDData;
    [ProtoMember(203)] public int BangHuiJuanXianGoodsFullDayID;
    [ProtoMember(204)] public Dictionary<int, LightWingInfo> LightWingInfoDic = [];
    [ProtoMember(205)] public RoleCommonData? RCommonData;
    /// <summary>
    /// Source of GongNengOpenDict. Add IDs with UpdateGongNengOpen, which also drops the cached
    /// dictionary; duplicates are allowed, since the dictionary is built from distinct IDs.
    /// </summary>
    [ProtoMember(206)] public List<int>? TeHuiGongNengOpenList;
    [ProtoMember(209)] public Dictionary<int, List<GoodsData>> RoleGodEquips = []; // divine equipment by slot
    [ProtoMember(210)] public List<GoodsData>? ZZEquips;
    [ProtoMember(211)] public List<int>? OpenAwardStatList;
    [ProtoMember(212)] public int DrawdAllWantedAward;
    [ProtoMember(213)] public Dictionary<int, int>? HeFuShouJiDuiHuanInfoDic;
    [ProtoMember(214)] public BangHuiZhaoJiLoginData? BangHuiZhaoJiData;
    [ProtoMember(215)] public int VirtualRentID; // rented appearance
    /// <summary>
    /// GetEquipTujianData returns 0 for a missing ID and adds nothing, so a stored 0 and an absent
    /// entry look the same to its callers.
    /// </summary>
    [ProtoMember(216)] public Dictionary<int, int>? EquipTuJianDic;
    [ProtoMember(217)] public string? CYActivityTime;
    [ProtoMember(218)] public int CYActivityDaysNum;
    [ProtoMember(219)] public string HYSActStartDay = "";
    [ProtoMember(220)] public int HYSActDaysNum;
    [ProtoMember(221)] public DragonGuardData? DGData;
    /// <summary>
    /// May be null: the static lookups of JingMaiData accept that and find nothing, while
    /// GetJMTabData and SetJMTabData create the object and its dictionary first.
    /// </summary>
    [ProtoMember(222)] public JingMaiData? JMData;
    [ProtoMember(223)] public Dictionary<int, int>? GrayServerOpenDic;
    [ProtoMember(224)] public ViceOcc? ViceOccData;
    /// <summary>
    /// Null if nothing was sent, unlike the dictionary of the same name in Protocol_FatiGueInfo,
    /// which starts empty.
    /// </summary>
    [ProtoMember(226)] public Dictionary<int, FatiGueInfo>? FatiGueInfoDic;
    /// <summary>
    /// Holds one mount for each type. GetZuoQiInfo stores an entry with ID -1 for a type it does
    /// not find, so an entry alone does not mean that a mount is selected; check its ID.
    /// </summary>
    [ProtoMember(227)] public Dictionary<int, ZuoQiInfo>? ZuoqiInfoDic;
    /// <summary>
    /// Keyed by the ID of the drop. GetRankDropData stores an entry with zero charge for an unknown
    /// ID, and later calls return that same object.
    /// </summary>
    [ProtoMember(228)] public Dictionary<int, RankDropData2Client>? rankDropData;
    /// <summary>
    /// Tier by bloodline type. GetSLXMJie adds a 0 for a type it does not find, so count tiers
    /// above 0, not entries.
    /// </summary>
    [ProtoMember(229)] public Dictionary<int, int>? ShenLongXueMaiDataDict;
    [ProtoMember(230)] public AuctionNoticOpenProtocol? AuctionOpenTicksProtoco;
    [ProtoMember(231)] public Dictionary<int, int>? SVXinMoCopyDoingID;
    [ProtoMember(232)] public List<GoodsData>? XinFaZhuangBeiList;
    [ProtoMember(233)] public int XinFaLevel;
    [ProtoMember(234)] public LWSkill_Info_Proto? DragonPrestigeSkill;
    [ProtoMember(235)] public Dictionary<int, int> WXMiJiInfoDic = [];
    [ProtoMember(236)] public Dictionary<int, MiJiFangAnData> MiJiFangAnInfoDic = [];
    [ProtoMember(237)] public Dictionary<int, Dictionary<int, GoodsData>> MiJiGongFaDic = [];
    /// <summary>
    /// Source of BattleNetPeaceBHIDDict. Assign a new list through BattleNetPeaceBHIDs, since
    /// writing to this field leaves the cached dictionary unchanged.
    /// </summary>
    [ProtoMember(238)] public List<int>? BattleNetPeaceBHIDList;
    [ProtoMember(239)] public Dictionary<long, LotteryInfo> LotteryInfoDic = [];
    [ProtoMember(240)] public string? ShenLongActivityTime;
    [ProtoMember(241)] public int ShenLongActivityDaysNum;
    /// <summary>
    /// Schemes hold only the IDs of stones, and the stones themselves are in a separate list, so an
    /// occupied position can lack its data. The static lookups accept null here.
    /// </summary>
    [ProtoMember(242)] public MS_CZStoneInfo? _MS_CZStoneInfo;
    [ProtoMember(243)] public int SVSuperVipFlag;
    [ProtoMember(244)] public YuReActInfo? YuReInfo;
    [ProtoMember(245)] public List<byte[]>? HotfixDatas;
    [ProtoMember(246)] public int PetPickFunc; // 1 if the pet picks up items
    [ProtoMember(249)] public List<GoodsData>? MingWenBagGoodsList;

    // Not serialized.
    public int DongJieMills; // duration of a freeze in ms
    /// <summary>
    /// Null after Clone, even if the source role has entries.
    /// </summary>
    public Dictionary<int, TuJianInfo>? MapTujainDic;
    /// <summary>
    /// Returns to 0 in a copy or in a role read from bytes.
    /// </summary>
    public int CurrentAction;
}
