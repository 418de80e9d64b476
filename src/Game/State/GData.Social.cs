namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Friends, teams and the guild.</remarks>
public partial class GData
{
    public List<FriendData>? FriendDataList;
    public List<OneKeyFindFriendData>? FriendRecommendDataList;

    /// <summary>The player's team on the map. <see cref="CurrentCopyTeamData"/> is his team for dungeons.</summary>
    public TeamData? CurrentTeamData;
    public CopyTeamData? CurrentCopyTeamData;

    public DJRoomData? CurrentDJRoomData;
    public DJRoomRolesData? CurrentDJRoomRolesData;

    /// <summary>Level of the player's guild.</summary>
    public int BangHuiLv;

    public List<BulletinMsgData> BulletinMsgDataList = [];

    /// <summary>New red envelopes of the guild. <see cref="mSystemHongBaoTipsDataDict"/> contains those of the game, by type.</summary>
    public List<HongBaoTipData> mReraZuviHongBaoTipsData = [];
    public Dictionary<int, List<HongBaoTipData>> mSystemHongBaoTipsDataDict = [];
    public Dictionary<int, MyHongBaoData> HongBaoFlagDict = [];
    public Dictionary<int, HongBaoRankData> HongBaoRankDict = [];

    /// <summary>Weddings that the player can visit. <see cref="HunYanJointTimes"/> is how often he was there.</summary>
    public Dictionary<int, MarryPartyData> HunYanListDatas = [];
    public Dictionary<int, int> HunYanJointTimes = [];
}
