using System.Collections;

namespace Dawnmere.Game;

/// <summary>Appearance of the game in each app store: logos, name, legal notices and agreements.</summary>
public static class UIGlobalPlat
{
    public const string PATH = "NetImages/GameRes/Images/SplashLogo";
    public const string PlatLOGO = "PlatLOGO.xml";

    private const string PlatIconFile = "PlatIcon.xml";
    private const string DefaultName = "Ardelune";

    public delegate void PlatCallback();

    private static readonly Dictionary<string, PlatPathData> _PlatPathDic = [];
    private static readonly Dictionary<string, PlatLOGOData> _PlatLOGODic = [];

    public static readonly PlatPathData DefaultData = new()
    {
        Logo = "BVTK/LOGO.png",
        LogoBG = "BVTK/loading_ditu1.png",
        Login = "BVTK/LOGO_zi_003.png",
        FirstWorld = "BVTK/HuanYingJieMian.png",
        Name = DefaultName,
        Open4G = 1,
        FirstSeverID = 10,
        SecondSeverID = 100,
    };

    public static Dictionary<string, PlatPathData> PlatPathDic
    {
        get
        {
            if (_PlatPathDic.Count == 0) OBDebug.Log("PlatIcon----->_PlatPathDic为空！");
            return _PlatPathDic;
        }
    }

    /// <summary>Reads the appearances once, then calls back. Without a file the defaults apply.</summary>
    public static IEnumerator InitPlatIcon(PlatCallback? callback) => LoadRows(PlatIconFile, _PlatPathDic.Count > 0, callback, static row =>
        _PlatPathDic.TryAdd(row.GetAttributeStr("Plat"), new PlatPathData
        {
            Logo = row.GetAttributeStr("Logo"),
            LogoBG = row.GetAttributeStr("LogoBG"),
            Login = row.GetAttributeStr("Login"),
            FirstWorld = row.GetAttributeStr("FirstWorld"),
            Name = row.GetAttributeStr("Name"),
            Open4G = row.GetAttributeInt("Open4G", -1),
            FirstSeverID = row.GetAttributeInt("FirstSeverId", -1),
            SecondSeverID = row.GetAttributeInt("SecondSeverId", -1),
            KyBanQuan = row.GetAttributeStr("KyBanQuan"),
            KyBanHao = row.GetAttributeStr("KyBanHao"),
            wenjuanUrl = row.GetAttributeStr("WenJuanLianJie"),
            Key = row.GetAttributeStr("Key"),
            KeyUrl = row.GetAttributeStr("KeyUrl"),
            Clientl = row.GetAttributeInt("Clientl", -1),
            AgreementTxt1 = row.GetAttributeStr("AgreementTxt1"),
            AgreementUrl1 = row.GetAttributeStr("AgreementUrl1"),
            AgreementTxt2 = row.GetAttributeStr("AgreementTxt2"),
            AgreementUrl2 = row.GetAttributeStr("AgreementUrl2"),
            AgreementShow = row.GetAttributeInt("AgreementShow", -1) == 1,
            AgreementCheckDefault = row.GetAttributeInt("AgreementCheckDefault", -1),
            AppPublishInfo = row.GetAttributeStr("AppPublishInfo"),
            AppPublishUrl = row.GetAttributeStr("AppPublishUrl"),
        }));

    public static IEnumerator InitPlatLOGO(PlatCallback? callback) => LoadRows(PlatLOGO, _PlatLOGODic.Count > 0, callback, static row =>
    {
        var logo = new PlatLOGOData
        {
            ServiceID = row.GetAttributeStr("SeviceID"),
            Logo = row.GetAttributeStr("Logo"),
            LogoBG = row.GetAttributeStr("LogoBG"),
        };
        _PlatLOGODic[logo.ServiceID] = logo;
    });

    public static PlatPathData GetPlatData() => CurrentAppStore ?? DefaultData;

    public static PlatPathData GetPlatPathData() => CurrentAppStore ?? new PlatPathData();

    public static PlatLOGOData? GetPlatLOGOData() => _PlatLOGODic.GetValueOrDefault(PlatSDKMgr.GetServiceId());

    public static string GetLogoForLoadingGame(string name) => $"{PATH}/{name}";

    public static string GetLoginForPlatformUserLogin() => $"{PATH}/{GetPlatData().Login}";

    public static string GetFirstWorldForFirstWorldPart() => $"{PATH}/{GetPlatData().FirstWorld}";

    public static string GetNameForPlatm() =>
        ConfigSystemParam.GetSystemParamByName("GameName") is { } name and not "-1" ? name : CurrentAppStore?.Name ?? DefaultName;

    public static int GetOpen4GPlatm() => CurrentAppStore?.Open4G ?? 1;

    public static string GetKyBanQuan() => CurrentAppStore?.KyBanQuan ?? "";

    public static string GetKyBanHao() => CurrentAppStore?.KyBanHao ?? "";

    public static int GetSpecial() => CurrentAppStore?.Special ?? 0;

    /// <summary>Shows the app store's logo in place of the game's, if it has one.</summary>
    internal static void ShowLogo(ShowNetImage logo, string name)
    {
        if (name.Length == 0)
            return;
        logo.ImageDownloaded = _ => logo.Transform.Parent!.GetComponent<UITexture>()!.Enabled = false;
        // If the app store's logo cannot be loaded, the game's stays. By default, another image would replace it.
        logo.ImageDownloadedErr = static _ => { };
        logo.URL = GetLogoForLoadingGame(name);
    }

    private static PlatPathData? CurrentAppStore => PlatPathDic.GetValueOrDefault(PlatSDKMgr.GetServiceId());

    private static IEnumerator LoadRows(string file, bool isRead, PlatCallback? callback, Action<XElement> add)
    {
        if (!isRead)
        {
            using var request = WebRequest.Get(PathUtils.WebPath(file));
            yield return request;
            if (request.Error == null && XElement.Parse(request.Bytes) is { } root)
                foreach (var row in root.DescendantsAndSelf("Infos"))
                    add(row);
        }
        callback?.Invoke();
    }

    /// <summary>Appearance in one app store.</summary>
    public sealed class PlatPathData
    {
        public string Logo = "", LogoBG = "", Login = "", FirstWorld = "", Name = "", ShareImge = "", KyBanQuan = "", KyBanHao = "",
            wenjuanUrl = "";

        /// <summary>Signature key and address of the report about the first start. It is not sent if <see cref="Clientl"/> is 0.</summary>
        public string Key = "", KeyUrl = "";

        public int Clientl;
        public int Open4G, FirstSeverID, SecondSeverID, Special;
        public string AgreementTxt1 = "", AgreementUrl1 = "", AgreementTxt2 = "", AgreementUrl2 = "";
        public bool AgreementShow;

        /// <summary>1 if the box is ticked for players who have not decided yet.</summary>
        public int AgreementCheckDefault;

        public string AppPublishInfo = "", AppPublishUrl = "";
    }

    public sealed class PlatLOGOData
    {
        public string ServiceID = "", Logo = "", LogoBG = "";
    }
}
