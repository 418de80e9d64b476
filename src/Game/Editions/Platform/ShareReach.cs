/*
 * Looks up shareable achievements in a table that is read once per instance. Both IsShareJudge
 * overloads go through Find, which returns a row ID or 0; callers pass that ID to GetShareDesc for
 * the finished text or to GetShareXElement for the row itself.
 */
namespace Dawnmere.Game;

/// <summary>Which achievements players can share with friends, and the texts for them.</summary>
public sealed class ShareReach
{
    public enum ShareType { None, Achieve, Guard, Item, Max }

    private const string Table = "Config/FengXiang.xml", Red = "5DB966";

    private readonly List<XElement> _rows = XmlManager.GetXElementList(Global.GetGameResXml(Table), "FenXiang");

    internal ShareReach()
    {
    }

    public static ShareReach Instance => field ??= new ShareReach();

    /// <summary>Whether sharing is disabled for this store.</summary>
    public static bool IsCloseShare() => (ConfigSystemParam.GetSystemParamByName("ShareClose") ?? "")
        .Split(',', StringSplitOptions.RemoveEmptyEntries).Any(static shop => shop.Contains(PlatSDKMgr.PlatName, StringComparison.Ordinal));

    /// <summary>Returns the ID of the text to share for an achievement, or 0 if it cannot be shared.</summary>
    public int IsShareJudge(int iType, int iTarget) => Global.VersionCode > 0 && Context.IsAPPVerify ? 0 : Find(iType, iTarget, null);

    public int IsShareJudge(int iType, int iTargetType, int iTarget) => Find(iType, iTarget, iTargetType);

    public XElement? GetShareXElement(int id) => _rows.Find(row => Number(row, "ID") == id);

    /// <summary>
    /// An unknown id does not throw: Text turns the missing row into empty strings.
    /// </summary>
    public string GetShareDesc(int id)
    {
        var row = GetShareXElement(id);
        return StringUtil.substitute(Text(row, "MiaoShu_1"), $"[{Red}]{Text(row, "BiaoHong")}[-]") + "," + Text(row, "MiaoShu_2");
    }

    private static int Number(XElement row, string name) => Global.GetXElementAttributeInt(row, name);

    private static string Text(XElement? row, string name) => row == null ? "" : Global.GetLang(Global.GetXElementAttributeStr(row, name));

    private int Find(int type, int target, int? targetType)
    {
        // Checked before the search, so a store with sharing closed gets 0 whatever the table
        // contains.
        if (IsCloseShare())
            return 0;
        // The first match in table order wins. A null targetType accepts any MB_leixing: Find(2,
        // 100, null) takes the first row with CF_leixing 2 and MuBiao 100.
        var row = _rows.Find(row => Number(row, "MuBiao") == target && Number(row, "CF_leixing") == type
            && (targetType == null || Number(row, "MB_leixing") == targetType));
        return row == null ? 0 : Number(row, "ID");
    }
}
