namespace Dawnmere.Game;

/// <summary>A message of the log.</summary>
public class ErrorLog
{
    public string Condition = "", StackTrace = "";
    public LogType SVLogType;
}

/// <summary>Shows a message of the log in the colour of its level.</summary>
public class LogCell : XBaseCell
{
    private const int MaxLength = 800;

    public UILabel LblLog = null!;

    public override void OnRefreshItemData(object? data)
    {
        base.OnRefreshItemData(data);
        if (data is not ErrorLog entry)
        {
            LblLog.text = Colors.Bracket("FF882D", Global.GetLang("没有日志"));
            return;
        }
        var text = $"{entry.Condition} {entry.StackTrace}";
        var colour = entry.SVLogType switch
        {
            LogType.Warning => "7fdb78",
            LogType.Log => "5A260B",
            LogType.Exception => "95d5ec",
            _ => "FF882D",
        };
        LblLog.text = Colors.Bracket(colour, text.Length > MaxLength ? text[..MaxLength] : text);
        UITools.FitCollider(LblLog.Host);
    }
}
