namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What panels ask the game for.</summary>
public static class PlayGameControlEvents
{
    public const string EventShowParcel = "EventShowParcel";
    public const string EventPrivateChat = "EventPrivateChat";
    public const string EventSendMail = "EventSendMail";
    public const string EventOpenBaoDian = "EventOpenBaoDian";
    public const string EventOpenNPCSale = "EventOpenNPCSale";
    public const string EventOpenMallBuyGoodsID = "EventOpenMallBuyGoodsID";
    public const string EventMergeWin = "EventMergeWin";
    public const string EventFuBen = "EventFuBen";
    public const string EventWizardEvent = "EventSystemWizard";
    public const string EventWindowOperation = "EventWindowOperation";
    public const string EventMenuIconBoxAddIcon = "EventMenuIconBoxAddIcon";
    public const string EventAddHintIcon = "EventAddHintIcon";
}

/// <summary>What equipment can require of the one who wears it, by the names in the goods table.</summary>
public static class EquipRequirementTypes
{
    public const string VIP = "VIP";
    public const string JinMai = "JingMai";
    public const string MaxAttack = "MaxAttack";
    public const string MaxMAttack = "MaxMAttack";
    public const string MaxDSAttack = "MaxDSAttack";
    public const string UseYuanBao = "UseYuanBao";
    public const string AddIntoBH = "AddIntoBH";
    public const string FeVipSaleBackNum = "VIPhuishou";
    public const string ChengJiu = "ChengJiu";
    public const string ZhanHunLevel = "ZhanHunLevel";
    public const string RongYuLevel = "RongYuLevel";
    public const string TaskLevel = "NeedTask";
    public const string UseJinBi = "UseJinBi";
    public const string UseZuanShi = "UseZuanShi";
    public const string NeedSWLevel = "NeedSWLevel";
}

/// <summary>How an item is linked in a chat text.</summary>
public static class StringMark
{
    public const string CHAT_MARK = "<$goods$>";
    public const char CHAT_SUB_MARK1 = '|';
    public const char CHAT_SUB_MARK2 = ',';
}

/// <summary>
/// The upper half of a sprite's id tells what kind of sprite it is: NPC 12 is the sprite 0x7F00000C.
/// </summary>
public static class GSTypesPrefix
{
    public const int NPCPrefix = 0x7F00;
    public const int Monsterfix = 0x7F01;
    public const int Herofix = 0x7F40;
    public const int BiaoChePrefix = 0x7F41;
    public const int JunQifix = 0x7F42;
    public const int FakeRolePrefix = 0x7F43;
}
