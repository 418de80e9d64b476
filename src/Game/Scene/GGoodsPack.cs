namespace ZaVidaRideva.GameEngine.GoodsPack;

/// <summary>Goods that lie on the ground.</summary>
[Pending]
public partial class GGoodsPack
{
    /// <summary>1 when the goods were appraised.</summary>
    public int WhetherJianDing;

    public List<ExAttrData>? ExcellenceDic;
}
