using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The leader's stamina: its amount, when it grows again, and what it costs to buy some.</summary>
public static class RoleJingLi
{
    private const int RegenerationInterval = 300; // in seconds

    private static int _JingLi;
    private static long _timestamp;
    private static int _basePurchaseLimit;
    private static int[]? _vipExtraPurchases;
    private static List<Vector2>? _purchases;

    public static int JingLi => _JingLi = Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.JingLi);

    public static int JingLiMax => 120;

    /// <summary>When the current interval has begun, in ms of the server's clock; 0 before the server has sent it.</summary>
    public static long timestamp =>
        SecondsLeft < 0 ? _timestamp : _timestamp = Global.GetCorrectLocalTime() + (SecondsLeft - RegenerationInterval) * 1000L;

    public static string _timestring => FormatMinutes(SecondsLeft);

    /// <summary>Time until stamina grows again.</summary>
    public static string timestring =>
        RegenerationInterval - (Global.GetCorrectLocalTime() - timestamp) / 1000 is > 0 and var left
            ? FormatMinutes((int)left) : FormatMinutes(0);

    /// <summary>How often the leader has bought stamina.</summary>
    public static int GouMaiCiShu => Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.JingLiGouMaiCout);

    public static int GouMaiCiShuMax => GetCommonBuyJingLiNum() + VIPAddCiShu(Global.Data.roleData?.VIPLevel ?? 0);

    /// <summary>Amount and price of the next purchase.</summary>
    public static Vector2 GouMaiCiShuPricePair => GetTiLiInfoByIndex(GouMaiCiShu);

    private static int SecondsLeft => Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.JingLiSecondLeft);

    /// <summary>Counts the time down between two answers of the server. Called once per second.</summary>
    public static bool secondstick()
    {
        const int Left = (int)RoleCommonUseIntParamsIndexs.JingLiSecondLeft;
        if (timestamp != 0 && Global.Data.roleData?.RoleCommonUseIntPamams is { } numbers && numbers.TryGetValue(Left, out var seconds))
            numbers[Left] = seconds - 1;
        return true;
    }

    /// <summary>Returns how often each player can buy stamina, without the purchases that his VIP level adds.</summary>
    public static int GetCommonBuyJingLiNum()
    {
        if (_basePurchaseLimit < 1) _basePurchaseLimit = (int)ConfigSystemParam.GetSystemParamIntByName("CommonBuyJingLiNum");
        return _basePurchaseLimit;
    }

    /// <summary>Returns how many purchases a VIP level adds. Levels beyond the list count as its last entry.</summary>
    public static int VIPAddCiShu(int lv) =>
        (_vipExtraPurchases ??= ConfigSystemParam.GetSystemParamIntArrayByName("VIPJingLI")) is { Length: > 0 } more
            ? more[Math.Clamp(lv, 0, more.Length - 1)] : 0;

    /// <summary>Returns amount and price of a purchase, counted from 0. Purchases beyond the list cost as much as its last entry.</summary>
    public static Vector2 GetTiLiInfoByIndex(int index)
    {
        _purchases ??= ConfigSystemParam.GetSystemParamStringArrayByName("Tili")?.Select(static pair =>
            Global.String2IntArray(pair, '|') is [var first, var second, ..] ? new Vector2(first, second) : Vector2.Zero).ToList();
        return _purchases is { Count: > 0 } pairs ? pairs[Math.Clamp(index, 0, pairs.Count - 1)] : Vector2.Zero;
    }

    public static bool buy() => true;

    private static string FormatMinutes(int seconds) => $"{seconds / 60}:{seconds % 60}";
}

/// <summary>Kept for the scripts. It sends nothing.</summary>
public sealed class ServerBufferJingLi
{
    private static ServerBufferJingLi? _Instance;

    public static ServerBufferJingLi Instance => _Instance ??= new();

    public void SendData()
    {
    }
}
