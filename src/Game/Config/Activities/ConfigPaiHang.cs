namespace Dawnmere.Game;

/// <summary>Who stands as a statue for the first of each ranking, and with what titles.</summary>
[Table("PaiHangBangConfig", "EquipXueLian", Key = "")]
public sealed class PaiHangVO : XmlRow
{
    [Column("PaiHangDiaoXiang"), ForeignKey("npcs")] public int[] NpcId = [];
    [Column, ForeignKey("Goods")] public int[] PaiHangChengHaoServer = [];
    [Column("PaiHangChengHaoClient")] public int[] PaiHangChengHao = [];
    [Column] public int[] XinMoChengHao = [];
    [Column] public int ChongBaiCiShu; // how often one may worship
}

/// <summary>The statues of the rankings. Every answer is null without the table.</summary>
public static class ConfigPaiHang
{
    private static readonly Table<PaiHangVO> Statues = new();

    public static PaiHangVO? GetVO() => Statues.Rows.FirstOrDefault();

    public static int[]? GetPaiHangBangNpc() => GetVO()?.NpcId;

    public static int[]? GetPaiHangChengHaoGoodsId() => GetVO()?.PaiHangChengHaoServer;

    public static int[]? GetPaiHangChengHao() => GetVO()?.PaiHangChengHao;

    public static int[]? GetXinMoChengHaoGoodsId() => GetVO()?.XinMoChengHao;
}
