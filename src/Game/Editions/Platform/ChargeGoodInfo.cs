namespace Dawnmere.Game;

/// <summary>A product that is sold for real money.</summary>
public sealed class ChargeGoodInfo
{
    public string _goodID = "", _goodName = "", _coinType = "";
    public int _platID;
    public float _price;

    /// <summary>Coins included in the purchase, and bonus coins.</summary>
    public int _gameCoin, _send;

    public int _discount;
}

/// <summary>For stores with their own product lists. No store uses it here.</summary>
public sealed class PayManager : Behaviour
{
    public List<ChargeGoodInfo> _currentGoodList = [];
    public float _curMoney;
    public string _goodID = "";

    public List<ChargeGoodInfo>? GetChargeGoodList() => null;

    public void GetOrder()
    {
    }
}
