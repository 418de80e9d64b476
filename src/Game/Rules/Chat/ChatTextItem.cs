namespace ZaVidaRideva.GameEngine.Logic;

public enum ChatTypeIndexes
{
    System = 0,
    Map = 1,
    World = 2,
    Faction = 3,
    Team = 4,
    Private = 5,
    Bulletin = 6,
    AcrossServer = 7,
    SystemPrivate = 8,
    CopyMapBattleSide = 9,
    FactionSystem = 10,
    CrossServer = 11,
    ZhanWang = 12,
    Max = 13,
}

public enum ChatType
{
    TextOrSymbol = 0,
    Voice = 1,
    DivineHelp = 2,
    DivineShare = 3,
}

public enum ChatShowType
{
    Normal = 0,
    TaiTanZhuZai = 1,
}

/// <summary>A chat message with its attachments.</summary>
public sealed class ChatTextItem
{
    public int FromRoleID;
    public string? FromRoleName;
    public int Status;
    public string? ToRoleName;
    public ChatTypeIndexes ChatIndex;
    public string? TextMsg;
    public long Ticks;
    public ChatType ChatType;
    public int occupation, roleSex;
    public byte[]? EncodeVoiceBytes;
    public float ClipLength = -1; // in seconds; -1 if unknown
    public int SpeakZoneID, ListenZoneID;
    public int ServerID;
    public bool IsTeamSystemInfo;
    public List<GoodsData>? ShowGoods;
    public ChatShowType mChatShowType;
    public string? RegionName;
    public int GMAuth;

    public int IsRead
    {
        get;
        set
        {
            OBDebug.Log("last value:" + field + "| current value:" + value);
            field = value;
        }
    }

    /// <summary>Attached data. Items in it are added to <see cref="ShowGoods"/>.</summary>
    public string? DataString
    {
        get;
        set
        {
            field = value;
            ParseGoodsData(value);
        }
    }

    public void ParseGoodsData(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return;
        ShowGoods ??= [];
        ShowGoods.AddRange(ChatFormat.ReadAttachedItems(text, ChatFormat.MaxAttachedItems - ShowGoods.Count));
    }
}
