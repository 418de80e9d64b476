/*
 * Handles payment events from the platform: PayCallback completes the pending payment in
 * PlatSDKMgr and reports it for statistics, while the other two methods hand their text to
 * AppsIAPPlugin.
 */
namespace Dawnmere.Game;

// Events about payments.
public sealed partial class PlatSDKEventListening
{
    private const string FirstSubChannel = "1";

    public void PayCallback(string msg)
    {
        // Only the length of the message is logged; order and amount come from CompletePayment.
        OBDebug.Log($"Payment callback: [{msg.Length}]");
        var (order, money, bought) = PlatSDKMgr.CompletePayment();
        // Removing "v" makes "v1" and "1" equal, while "v10" does not match.
        var isFirstSubChannel = AndroidSDKPlugin.PlatChannel.Replace("v", "") == FirstSubChannel;
        if (PlatSDKMgr.Has(ChannelFeature.ReportsPaymentToTracker)
            || PlatSDKMgr.Has(ChannelFeature.ReportsPaymentToTrackerOnSubChannel1) && isFirstSubChannel)
            StoreSdk.Call("trackPayment", order, PlatSDKMgr.PlatName, "CNY", (float)money);
        // Platforms without an entry in this dictionary skip this report.
        if (PlatformAccountVerify.ChannelAccountTypeDict.TryGetValue(PlatSDKMgr.PlatName, out var channel))
            StoreSdk.Call("analysePayment", order, bought != 0 ? "蓝钻和道具" : "元宝", money * PlatSDKMgr._ExchageRate,
                Global.Data.roleData?.UserMoney ?? 0, channel, (double)money, "RMB", "商店");
    }

    public void PayResult(string resultCode)
    {
        OBDebug.Log("Payment result = " + resultCode);
        AppsIAPPlugin.PostPayResultInfo(resultCode);
    }

    public void ProductInfoCallback(string productInfo) => AppsIAPPlugin.RequestOrderInfo(productInfo);
}
