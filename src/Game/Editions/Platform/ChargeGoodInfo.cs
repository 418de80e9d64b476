namespace Dawnmere.Game;

/// <summary>Something that is sold for money.</summary>
public sealed class ChargeGoodInfo
{
    public string _goodID = "", _goodName = "", _coinType = "";
    public int _platID;
    public float _price;

    /// <summary>Coins that come for it, and some more as a gift.</summary>
    public int _gameCoin, _send;

    public int _discount;
}

/// <summary>For shops with lists of their own. None has one here.</summary>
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
