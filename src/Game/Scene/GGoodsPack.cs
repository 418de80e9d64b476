namespace ZaVidaRideva.GameEngine.GoodsPack;

/// <summary>Goods that lie on the ground.</summary>
public partial class GGoodsPack : PlacedObject
{
    /// <summary>1 when the goods were appraised.</summary>
    public int WhetherJianDing;

    public List<ExAttrData>? ExcellenceDic;

    [Pending]
    public override void Start()
    {
    }

    [Pending]
    public override void Destroy()
    {
    }
}
