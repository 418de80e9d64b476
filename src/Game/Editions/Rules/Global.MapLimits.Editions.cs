namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Whether a help hint is allowed on the map.</summary>
    public static bool CanMapHelpHint(int mapCode, int helpHintID) =>
        GetGameMapSettingsXml(mapCode, "MapConfig.xml")?.ElementEx("Limits") is not { } limits
        || ConvertExt.String2IntList(XmlManager.GetXElementAttributeStr(limits, "HelpHint"), ',')?.Contains(helpHintID) != true;
}
