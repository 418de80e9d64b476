namespace Dawnmere.Game;

/// <summary>Statues and titles for the first of each ranking.</summary>
[Table("PaiHangBangConfig", "EquipXueLian", Key = "")]
public sealed class PaiHangVO : XmlRow
{
    [Column("PaiHangDiaoXiang"), ForeignKey("npcs")] public int[] NpcId = [];
    [Column, ForeignKey("Goods")] public int[] PaiHangChengHaoServer = [];
    [Column("PaiHangChengHaoClient")] public int[] PaiHangChengHao = [];
    [Column] public int[] XinMoChengHao = [];
    [Column] public int ChongBaiCiShu; // number of worships allowed
}

/// <summary>Statues and titles of the rankings. All methods return null if the table is missing.</summary>
public static class ConfigPaiHang
{
    private static readonly Table<PaiHangVO> Rankings = new();

    public static PaiHangVO? GetVO() => Rankings.Rows.FirstOrDefault();

    public static int[]? GetPaiHangBangNpc() => GetVO()?.NpcId;

    public static int[]? GetPaiHangChengHaoGoodsId() => GetVO()?.PaiHangChengHaoServer;

    public static int[]? GetPaiHangChengHao() => GetVO()?.PaiHangChengHao;

    public static int[]? GetXinMoChengHaoGoodsId() => GetVO()?.XinMoChengHao;
}
