using System.Text;

namespace ZaVidaRideva.JavaPlugins;

/// <summary>Additional values of a step, in the reports about the first start on a device.</summary>
public struct DaDianData
{
    public string? Percent, MapCode, IsSuccess;
}

// Reports the first start on a device to the channel's service, if it has one.
public static partial class ZPWXJava
{
    private const int ReportTimeout = 20;

    /// <summary>Reports a step of the first start, once for each device. The report is also stored, and sent again until the service has
    /// confirmed it.</summary>
    public static void YYBVrelReport(int step, string uid, DaDianData dataParm)
    {
        var channel = UIGlobalPlat.GetPlatPathData();
        var mark = "YYBVrelReport" + step;
        if (channel.Clientl == 0 || channel.KeyUrl.Length == 0 || SettingsStore.GetString(mark).Length > 0)
            return;
        OBDebug.Log("YYBVrelReport step", step);
        try
        {
            var fields = new Dictionary<string, object?>
            {
                ["actionTime"] = Global.UnixSecondesNow().ToString(System.Globalization.CultureInfo.InvariantCulture),
                ["idfa"] = GetIDfa(step, dataParm) ?? "",
                ["imei"] = GetImei(step, dataParm) ?? "",
                ["ip"] = PlatSDKEventListening.s_ExtranetIP,
                ["model"] = StoreSdk.GetFact("MODEL"),
                ["os"] = DesktopOsCode,
                ["packageChannel"] = "1",
                ["packageName"] = AndroidSDKPlugin.GetPackageName(),
            };
            fields["sign"] = PlatSDKMgr.Sign([.. fields.Values.Select(static value => (string)value!), channel.Key]).ToLowerInvariant();
            var body = Encoding.UTF8.GetBytes(OBJson.jsonEncode(fields)!);
            HttpCache.Add(DateTime.Now.Ticks.ToString(System.Globalization.CultureInfo.InvariantCulture),
                new HttpCacheInfo { url = channel.KeyUrl, postdata = body });
            HttpHelper.HttpPost(channel.KeyUrl, null, body, static answer =>
            {
                if (!string.IsNullOrEmpty(answer.error))
                    OBDebug.Log("post event error : " + answer.error);
            }, ReportTimeout);
            SettingsStore.SetString(mark, "1");
        }
        catch (Exception error)
        {
            OBDebug.Log("打点报错：", error.Message);
        }
    }

    /// <summary>Steps of the start and of the first minutes. They are not reported on a desktop.</summary>
    public static void VrelReport(int step, string uid, DaDianData dataParm)
    {
    }

    /// <summary>Whether a step has values of its own.</summary>
    public static bool IsKySDKPointType(int step) => step is >= 21 and <= 23;

    public static string? GetIDfa(int step, DaDianData data) => IsKySDKPointType(step) ? data.MapCode : PlatSDKMgr.Idfa;

    public static string? GetImei(int step, DaDianData data) => IsKySDKPointType(step) ? data.Percent : PlatSDKMgr.Idfa;

    public static string? GetImsi(int step, DaDianData data) => IsKySDKPointType(step) ? data.IsSuccess : AndroidSDKPlugin.IMSI;
}
