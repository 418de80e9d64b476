namespace ZaVidaRideva.GameEngine.Logic;

public enum GameInfoTypeIndexes
{
    Normal = 0,
    Error = 1,
    Hot = 2,
    Max = 3,
}

/// <summary>Where a message is shown.</summary>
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

/// <summary>A message that <see cref="GGameInfocs"/> keeps.</summary>
public sealed class GameInfoTextItem
{
    public GameInfoTypeIndexes GameInfoTypeIndex;
    public ShowGameInfoTypes ShowGameInfoType;
    public string TextMsg = "";
    public long Ticks; // server time in ms when it arrived
    public int ErrCode;
    public int Index; // sort order
    public int ToX = -1, ToY = -1; // position to which it leads
    public int ToBuyGoodsID; // item that it offers
}
