namespace Dawnmere.Game;

/// <summary>An activity whose rewards or entries are multiplied during the festival.</summary>
public sealed class JieRiDuoBei : XmlRow
{
    [Column] public int ID;
    [Column] public int TypeID;
    [Column] public int Depict; // number of its label's image
    [Column] public string Picture = "";
    [Column] public int Multiplying;
    [Column] public int Effective;
}

/// <summary>Multipliers of the festival, and how often each still applies. The server can send new numbers without the rows.</summary>
public sealed class ActivityModuleManager
{
    public delegate void RefreshUi();

    private static readonly PerRole<ActivityModuleManager> CurrentInstance = new();

    private Dictionary<int, JieRiDuoBei>? _configs;
    private JieRiDuoBeiData? _jieRiDuoBeiData;

    /// <summary>Called when the server has sent data or a number has changed.</summary>
    public RefreshUi? refreshUi;

    public int _JieRiDoBeiDataVersion { get; set; }

    public JieRiDuoBeiData? _JieRiDuoBeiData
    {
        get => _jieRiDuoBeiData;
        set
        {
            _jieRiDuoBeiData = value;
            ParseConfig(value?.XmlStrt);
            refreshUi?.Invoke();
        }
    }

    public bool IsOpen => _jieRiDuoBeiData != null;

    public static ActivityModuleManager GetInstance() => CurrentInstance.Value;

    public static string GetNumSpriteName(int i) => $"JieRiDuoBei_{(i is >= 0 and <= 9 ? i : 0)}";

    public static string GetTypeSpriteName(int depict) => depict switch
    {
        1 => "JieRiBiaoQian_Jiangli02",
        2 => "JieRiBiaoQian_CiShu01",
        3 => "JieRiBiaoQian_ShiJian",
        _ => "JieRiBiaoQian_Jiangli01",
    };

    /// <summary>Applies the server's data. Without an XML text the known rows stay.</summary>
    public void ReciveJieRiDuoBeiData(JieRiDuoBeiData? data)
    {
        _JieRiDoBeiDataVersion = data?.Version ?? 0;
        if (data == null)
        {
            _jieRiDuoBeiData = null;
            return;
        }
        _jieRiDuoBeiData ??= new JieRiDuoBeiData();
        _jieRiDuoBeiData.Version = data.Version;
        _jieRiDuoBeiData.ShengYuNumDic = data.ShengYuNumDic ?? _jieRiDuoBeiData.ShengYuNumDic;
        if (data.XmlStrt != "")
        {
            _jieRiDuoBeiData.XmlStrt = data.XmlStrt;
            ParseConfig(data.XmlStrt);
        }
        refreshUi?.Invoke();
    }

    /// <summary>Replaces the rows. An invalid text changes nothing.</summary>
    public void ParseConfig(string? xmlStrt)
    {
        if (ParseXml(xmlStrt) is not { } root)
            return;
        _configs = [];
        foreach (var element in root.ElementsList("JieRiDuoBei"))
            if (XmlRow.From<JieRiDuoBei>(element) is var row) _configs[row.ID] = row;
    }

    public void Clear() => (_JieRiDoBeiDataVersion, _jieRiDuoBeiData, _configs, refreshUi) = (0, null, null, null);

    public JieRiDuoBei? GetConfig(int id) => _configs?.GetValueOrDefault(id);

    public XElement? GetPeiZhi() => ParseXml(_jieRiDuoBeiData?.XmlStrt);

    /// <summary>Returns how often the multiplier of this type still applies; -1 before the server has sent any numbers.</summary>
    public int GetShengYuCiShu(int type) => _jieRiDuoBeiData?.ShengYuNumDic?.GetValueOrDefault(type) ?? -1;

    public void UpdateNum(int type, int num) => ChangeRemaining(type, _ => num);

    public void ReduceShengYuCiShu(int type) => ChangeRemaining(type, static num => Math.Max(0, num - 1));

    private void ChangeRemaining(int type, Func<int, int> change)
    {
        if (_jieRiDuoBeiData?.ShengYuNumDic is not { } left || !left.TryGetValue(type, out var num))
            return;
        left[type] = change(num);
        refreshUi?.Invoke();
    }

    private static XElement? ParseXml(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            return XElement.Parse(text);
        }
        catch (FormatException error)
        {
            OBDebug.LogException(error);
            return null;
        }
    }
}
