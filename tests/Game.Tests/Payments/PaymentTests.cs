using System.Runtime.CompilerServices;
using System.Web;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Payments;

/// <summary>Purchases: requests to the pay server, and what is stored until it has decided.</summary>
public sealed class PaymentTests : IDisposable
{
    private const string Key = "0123456789ABCDEF";

    private const string Product = """
        {"NSLocaleCountryCode":"","NSLocaleIdentifier":"","NSLocaleLanguageCode":"","NSLocaleCurrencySymbol":"","NSLocaleCurrencyCode":"",
        "NSLocaleCollatorIdentifier":"","IDXValue":"0123456789abcdef","IDYValue":"","IDXEqual":"","NotUseAgent":""}
        """;

    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly (string, string, string, string) _originalSettings = (SettingsStore.FilePath, Consts.HTTP_MD5_KEY, Global.PayServerURL,
        GameInstance.Game.CurrentSession.UserID);
    private readonly LocalSite _site = new();
    private readonly List<string> _storeCalls = [];

    public PaymentTests()
    {
        SettingsStore.FilePath = Path.Combine(_folder, "settings.json");
        OrderIDsStorage.ClearCache();
        HttpHelper.ActiveHttpRequests.Clear();
        (Consts.HTTP_MD5_KEY, Global.PayServerURL, GameInstance.Game.CurrentSession.UserID) = (Key, _site.Address, "anna");
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleName = "Anna", Level = 7, RoleCommonUseIntPamams = [] };
        Global.Data.ServerData.LastServer = new BuffServerInfo { nServerID = 3 };
        StoreSdk.Called += (call, arguments) => _storeCalls.Add($"{call} {string.Join(' ', arguments)}");
    }

    public void Dispose()
    {
        (SettingsStore.FilePath, Consts.HTTP_MD5_KEY, Global.PayServerURL, GameInstance.Game.CurrentSession.UserID) = _originalSettings;
        (GameInstance.Game.CurrentSession.roleData, Global.Data.ServerData.LastServer, PlatSDKMgr._payMoney) = (null, null, 0);
        AppsIAPPlugin._payMoney = 0;
        AppsIAPPlugin._orderId = "";
        OrderIDsStorage.ClearCache();
        StoreSdk.Reset();
        HttpHelper.ActiveHttpRequests.Clear();
        World.Clear(survivorsToo: true);
        _site.Dispose();
        Directory.Delete(_folder, true);
    }

    [Fact]
    public void Order_is_paid_with_its_own_price()
    {
        var payments = new List<string>();
        _site.Answers["/"] = """{"strExchangeOrder":"o1","strExtParam":"more","lTime":"unused"}"""u8.ToArray();
        PlatSDKMgr.Pay(6, "11", 0, (_, _) => payments.Add("first"));
        PlatSDKMgr.Pay(30, "12", 5, (paid, bought) => payments.Add($"{paid} {bought}"));
        StepUntil(() => _storeCalls.Exists(static call => call.StartsWith("pay ")));

        var form = HttpUtility.ParseQueryString(_site.Requests.Single(static request => request.Contains("ProductId=12")).Split(' ', 3)[2]);
        Assert.Equal("strPlatform,ProductId,ZhiGouID,strAppId,strChannelId,strUserID,lTime,strMoney,nServerID,roleName,roleId,deviceInfo,"
            + "firstId,roleInfo,strMD5",
            string.Join(',', form.AllKeys));
        Assert.Equal(("30", "12", "5", "3", "7"),
            (form["strMoney"], form["ProductId"], form["ZhiGouID"], form["firstId"], form["roleInfo"]));
        Assert.Equal(MD5Helper.get_md5_string($"{Key}{PlatSDKMgr.PlatName}anna30{Global.Data.GameServerID}{form["lTime"]}"),
            form["strMD5"]);

        var pay = Assert.Single(_storeCalls, static call => call.StartsWith("pay "));
        Assert.Contains("\"orderId\":\"o1\"", pay);
        Assert.Contains("\"30\"", pay);
        PlatSDKMgr.Pay(98, "13", 7, (_, _) => payments.Add("not paid yet"));
        PlatSDKEventListening.SingleInstance.PayCallback("");
        PlatSDKEventListening.SingleInstance.PayCallback("");
        Assert.Equal(["True 5"], payments);
    }

    [Fact]
    public void Phone_store_order_is_stored_with_its_own_price()
    {
        var order = new ServerGetOrderData { strExchangeOrder = "o1", lTime = 5, strMD5 = MD5Helper.get_md5_string($"o15{Key}") };
        _site.Answers[new Uri(AppsIAPPlugin.GetAPPSOrderIdHttpUrl()).AbsolutePath] = DataHelper.ObjectToBytes(order);
        foreach (var money in new[] { 6, 30 })
        {
            AppsIAPPlugin._payMoney = money;
            AppsIAPPlugin.RequestOrderInfo(Product);
            if (money == 6) GameLoop.Step(0.001);
        }
        StepUntil(() => _site.Requests.Count == 2 && HttpHelper.ActiveHttpRequests.Count == 0);
        Assert.Equal(("storePay o1 ", 30), (Assert.Single(_storeCalls), OrderIDsStorage.GetOrderInfo("o1")!.money));

        AppsIAPPlugin.PaymentVerify(new byte[60], "", "t1", "", "");
        OrderIDsStorage.Load();
        Assert.Equal("t1", OrderIDsStorage.GetOrderInfo("o1")!.TransID);
        AppsIAPPlugin.PayResultCallback(new HttpRespond { bytes = [0x0a, 0xff, 0x01] });
        Assert.True(OrderIDsStorage.Has("o1"));
        AppsIAPPlugin.PayResultCallback(new HttpRespond
        {
            bytes = DataHelper.ObjectToBytes(new ServerExchangeOrderResultData { strState = "0" }),
        });
        Assert.False(OrderIDsStorage.Has("o1"));
    }

    [Theory]
    [InlineData("""{"strExchangeOrder":""}""")]
    [InlineData("no order")]
    public void Order_without_a_number_is_not_paid(string answer)
    {
        _site.Answers["/"] = System.Text.Encoding.UTF8.GetBytes(answer);
        PlatSDKMgr.Pay(6, "11", 0, null);
        StepUntil(() => _site.Requests.Count == 1 && HttpHelper.ActiveHttpRequests.Count == 0);
        Assert.DoesNotContain(_storeCalls, static call => call.StartsWith("pay "));
    }

    [Fact]
    public void Damaged_order_does_not_affect_the_others()
    {
        foreach (var id in new[] { "a", "b", "c" })
            OrderIDsStorage.Add(id, VerifyInfo.CreateWithoutReceipt(6));
        OrderIDsStorage.Save();
        var kept = SettingsStore.GetString(OrderIDsStorage.KEY_ORDERID);
        Assert.StartsWith("<SerializableDictionary>\n<key>\na\n</key>\n"
            + "<value>\nNULLDATA\nNULLDATA\nNULLDATA\nNULLDATA\n6\n-1\nNULLDATA\n</value>\n</SerializableDictionary>\n",
            kept);

        for (var lost = 14; lost < 28; lost++)
        {
            SettingsStore.SetString(OrderIDsStorage.KEY_ORDERID, string.Join('\n', kept.Split('\n').Where((_, line) => line != lost)));
            OrderIDsStorage.Load();
            Assert.Equal(["a", "c"], OrderIDsStorage.GetAllOrderInfo().Keys);
        }
        OrderIDsStorage.Del("a");
        OrderIDsStorage.Del("c");
        OrderIDsStorage.Save();
        Assert.False(SettingsStore.Has(OrderIDsStorage.KEY_ORDERID));
    }

    [Fact]
    public void Stored_orders_are_sent_until_the_server_has_decided()
    {
        var now = DateTime.Now;
        var old = $"anna{now.AddDays(-11).AddMinutes(-1):yyyyMMddHHmmss}";
        var recent = $"anna{now.AddDays(-10):yyyyMMddHHmmss}";
        foreach (var (id, size) in new[] { (old, 60), ("short", 10), (recent, 60), ("again", 60), ("waits", 0) })
            OrderIDsStorage.Add(id,
                size == 0 ? VerifyInfo.CreateWithoutReceipt(6) : new VerifyInfo { verifyData = new byte[size], money = 6 });
        var address = new Uri(AppsIAPPlugin.GetAPPSPaymentVerifyServerURL()).AbsolutePath;
        _site.Answers[address] = DataHelper.ObjectToBytes(new ServerExchangeOrderResultData { strState = $"0:{recent}" });
        ((PlayZone)RuntimeHelpers.GetUninitializedObject(typeof(PlayZone))).PaymentVerify();
        StepUntil(() => _site.Requests.Count == 2 && HttpHelper.ActiveHttpRequests.Count == 0);
        Assert.Equal(["short", "again", "waits"], OrderIDsStorage.GetAllOrderInfo().Keys);
    }

    private static void StepUntil(Func<bool> isOver)
    {
        for (var i = 0; i < 5000 && !isOver(); i++)
        {
            GameLoop.Step(0.001);
            Thread.Sleep(2);
        }
        Assert.True(isOver());
    }
}
