namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>A tip of the game for players of certain levels.</summary>
public class AutoSystemChatItem
{
    public int ID { get; set; }
    public string Content { get; set; } = "";
    public int MinLevel { get; set; }
    public int MaxLevel { get; set; }
}

/// <summary>Selects the tips for the leader's level. They are shown while maps load.</summary>
public static class AutoSystemChatMgr
{
    public const string GAME_CONFIG_SYSCHAT_FILE = "Config/AutoSystemChat.xml";

    public static void LoadAutoSystemChatItems()
    {
        if (Global.GetGameResXml(GAME_CONFIG_SYSCHAT_FILE)?.ElementsList("Config").FirstOrDefault() is not { } lines
            || Global.Data.roleData is not { } leader)
            return;
        var fitting = lines.Elements()
            .Where(line => IsInRange(line, "ZhuanSheng", leader.ChangeLifeCount) && IsInRange(line, "Level", leader.Level));
        Super.AutoSystemChatItemsArray = string.Join('|', fitting.Select(static line => line.GetAttributeStr("Content")))
            .Trim('|').Split('|');
    }

    private static bool IsInRange(XElement line, string range, int value) =>
        line.GetAttributeInt("Min" + range, -1) <= value && value <= line.GetAttributeInt("Max" + range, -1);
}
