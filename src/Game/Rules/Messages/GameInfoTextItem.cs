namespace ZaVidaRideva.GameEngine.Logic;

public enum GameInfoTypeIndexes
{
    Normal = 0,
    Error = 1,
    Hot = 2,
    Max = 3,
}

/// <summary>Where a message wants to be shown.</summary>
public enum ShowGameInfoTypes
{
    None = 0,
    OnlySysHint = 1,
    OnlyBox = 2,
    OnlyErr = 3,
    ErrAndBox = 4,
    HintAndBox = 5,
    LittleSysHint = 6,
    SysHintAndChatBox = 7,
    OnlyChatBox = 8,
    OnlyChatBoxNoError = 9,
}

/// <summary>One kept message.</summary>
public sealed class GameInfoTextItem
{
    public GameInfoTypeIndexes GameInfoTypeIndex;
    public ShowGameInfoTypes ShowGameInfoType;
    public string TextMsg = "";
    public long Ticks; // when it came, on the server's clock
    public int ErrCode;
    public int Index; // order among others
    public int ToX = -1, ToY = -1; // a place that it leads to
    public int ToBuyGoodsID; // goods that it offers
}
