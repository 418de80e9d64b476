namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Messages of the game that are kept for message boxes. Plain errors are only shown as hints.</summary>
public static class GGameInfocs
{
    private const int MaxMessages = 100;
    private const int DefaultSort = 10000;

    /// <summary>The kept messages, oldest first.</summary>
    public static readonly List<GameInfoTextItem> GameInfoTextList = new(MaxMessages);

    public static event EventHandler? NotifyGameInfoMessage;

    public static void AddGameInfoMessage(GameInfoTypeIndexes index, ShowGameInfoTypes showType, string textMsg,
        int errCode = 0, int toX = -1, int toY = -1, int toBuyGoodsID = 0, int sort = DefaultSort)
    {
        var hasDefaults = sort == DefaultSort && toBuyGoodsID == 0 && errCode == 0;
        var hasPlace = toX != -1 || toY != -1;
        if (showType == ShowGameInfoTypes.ErrAndBox && hasDefaults && !hasPlace)
        {
            Super.HintMainText(textMsg);
            return;
        }
        CleanMessage();
        GameInfoTextList.Add(new GameInfoTextItem
        {
            GameInfoTypeIndex = index,
            ShowGameInfoType = showType,
            TextMsg = textMsg,
            Ticks = Global.GetCorrectLocalTime(),
            ErrCode = errCode,
            Index = sort,
            ToX = toX,
            ToY = toY,
            ToBuyGoodsID = toBuyGoodsID,
        });
        NotifyGameInfoMessage?.Invoke(null, EventArgs.Empty);
    }

    /// <summary>Drops the oldest message if there is no room for another one.</summary>
    public static void CleanMessage()
    {
        if (GameInfoTextList.Count >= MaxMessages)
            GameInfoTextList.RemoveAt(0);
    }

    public static void ClearEvents() => NotifyGameInfoMessage = null;
}
