namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Friends, teams, the guild and what they share.</remarks>
public partial class GData
{
    public List<FriendData>? FriendDataList;
    public List<OneKeyFindFriendData>? FriendRecommendDataList;

    /// <summary>The player's team on the map, and the one for dungeons.</summary>
    public TeamData? CurrentTeamData;
    public CopyTeamData? CurrentCopyTeamData;

    public DJRoomData? CurrentDJRoomData;
    public DJRoomRolesData? CurrentDJRoomRolesData;

    /// <summary>The level of the player's guild.</summary>
    public int BangHuiLv;

    public List<BulletinMsgData> BulletinMsgDataList = [];

    /// <summary>Red packets to be told of: from the guild, and from the system by kind.</summary>
    public List<HongBaoTipData> mReraZuviHongBaoTipsData = [];
    public Dictionary<int, List<HongBaoTipData>> mSystemHongBaoTipsDataDict = [];
    public Dictionary<int, MyHongBaoData> HongBaoFlagDict = [];
    public Dictionary<int, HongBaoRankData> HongBaoRankDict = [];

    /// <summary>The weddings that can be visited, and how often the player was there.</summary>
    public Dictionary<int, MarryPartyData> HunYanListDatas = [];
    public Dictionary<int, int> HunYanJointTimes = [];
}
