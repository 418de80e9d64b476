namespace ZaVidaRideva.GameEngine.Logic;

// Start parameters and the addresses of services.
public static partial class Global
{
    /// <summary>Addresses by the name of their property. An address without a scheme gets "http://".</summary>
    private static readonly Dictionary<string, string> ServiceAddresses = [];

    public static Dictionary<string, string> RootParams = [];

    public static string ChatVoiceServerURL { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string PushServerURL { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string AdServerUrl { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string VerifyAccountServerURL { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string PayServerURL { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string ServerListURL { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string ServerListURLSecond { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string AppealURL { get => GetServiceAddress(); set => SetServiceAddress(value); }

    public static string VoiceAPP_ID { get; set; } = "";

    public static string VoiceAPP_Key { get; set; } = "";

    public static string GetXapParamByName(string name, string defVal) => RootParams.GetValueOrDefault(name, defVal);

    public static int GetUserLoginPort() => SafeConvertToInt32(GetXapParamByName("loginport", "20042"));

    public static int GetGameServerPort() => SafeConvertToInt32(GetXapParamByName("gameport", "4503"));

    /// <summary>"0" if players log in with name and password instead of at an app store.</summary>
    public static string GetLoginMode() => PlatSDKMgr.IsOwnChannel ? "0" : GetXapParamByName("login", "0");

    public static bool HasGoogleReturn()
    {
        var value = ConfigSystemParam.GetSystemParamByName("GoogleReturn");
        OBDebug.Log("strReturn:" + value);
        return value != "0";
    }

    private static string GetServiceAddress([System.Runtime.CompilerServices.CallerMemberName] string service = "") =>
        ServiceAddresses.GetValueOrDefault(service, "");

    /// <summary>An empty address stays empty: the service does not exist, and nothing may be sent to it.</summary>
    private static void SetServiceAddress(string value, [System.Runtime.CompilerServices.CallerMemberName] string service = "") =>
        ServiceAddresses[service] = value.Length == 0 || IsWebAddress(value) ? value : "http://" + value;

    internal static bool IsWebAddress(string value) =>
        value.StartsWith("http://", StringComparison.OrdinalIgnoreCase) || value.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
}
