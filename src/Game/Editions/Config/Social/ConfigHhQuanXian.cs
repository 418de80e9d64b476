using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Actions that need a permission in a guild.</summary>
public enum FamilyAffairs
{
    RuHui, // accept members
    TiRen, // remove members
    YuYin, // manage voice chat
    JuJueChuanGong,
    HhShengJi,
    ZiDongJieShou,
    RuHuiZhanLi,
    GaiMing, // rename the guild
    GongGao, // edit the notice
    RenWu, // manage quests
    GuanCangKu, // manage the guild storage
    BaoWeiHangHui,
    HangHuiYaBiao,
    CangKuDuiHuan,
    CangKuJuanXian,
    HangHuiZhaoMu,
    HuYueShengDian,
    ShenLongGuanXi,
}

/// <summary>Permissions of a guild rank. A value above 0 grants the permission.</summary>
[ProtoContract, Table("HhQuanXian", "HhQuanXian", Key = "JobType")]
public sealed class HhQuanXianVO : XmlRow
{
    [ProtoMember(1)] public int JobType; // guild rank, as in RoleData.BHZhiWu
    [ProtoMember(2)] public int RuHui;
    [ProtoMember(3)] public int TiRen;
    [ProtoMember(4)] public int YuYin;
    [ProtoMember(5)] public int JuJueChuanGong;
    [ProtoMember(6)] public int HhShengJi;
    [ProtoMember(7)] public int ZiDongJieShou;
    [ProtoMember(8)] public int RuHuiZhanLi;
    [ProtoMember(9)] public int GaiMing;
    [ProtoMember(10)] public int GongGao;
    [ProtoMember(11)] public int RenWu;
    [ProtoMember(12)] public int GuanCangKu;
    [ProtoMember(13)] public int BaoWeiHangHui;
    [ProtoMember(14)] public int HangHuiYaBiao;
    [ProtoMember(15)] public int CangKuDuiHuan;
    [ProtoMember(16)] public int CangKuJuanXian;
    [ProtoMember(17)] public int HangHuiZhaoMu;
    [ProtoMember(18)] public int HYShengDian;
    [ProtoMember(19)] public int HhZhaoHuanLing;
    [ProtoMember(20)] public int ShenLongGuanXi;
    [ProtoMember(21)] public int HangHuiLiBao;
    [ProtoMember(22)] public string HotExtended = "";
}

public sealed class ListHhQuanXianVO : ProtBufList<HhQuanXianVO>;

/// <summary>Permissions by guild rank.</summary>
public sealed class ConfigHhQuanXian : ListTable<ConfigHhQuanXian, HhQuanXianVO>
{
    public List<HhQuanXianVO>? ListHhQuanXianVOCfg => Rows;

    public Dictionary<int, HhQuanXianVO> DictHhQuanXianVOCfg => RowsById;

    public HhQuanXianVO? GetHhQuanXianVODataById(int id) => Find(id);

    public bool HasPowerToManage(FamilyAffairs affair, RoleData roleData) =>
        roleData.HangHuiID > 0 && GetHhQuanXianVODataById(roleData.BHZhiWu) is { } post && affair switch
        {
            FamilyAffairs.RuHui => post.RuHui,
            FamilyAffairs.TiRen => post.TiRen,
            FamilyAffairs.YuYin => post.YuYin,
            FamilyAffairs.JuJueChuanGong => post.JuJueChuanGong,
            FamilyAffairs.HhShengJi => post.HhShengJi,
            FamilyAffairs.ZiDongJieShou => post.ZiDongJieShou,
            FamilyAffairs.RuHuiZhanLi => post.RuHuiZhanLi,
            FamilyAffairs.GaiMing => post.GaiMing,
            FamilyAffairs.GongGao => post.GongGao,
            FamilyAffairs.RenWu => post.RenWu,
            FamilyAffairs.GuanCangKu => post.GuanCangKu,
            FamilyAffairs.BaoWeiHangHui => post.BaoWeiHangHui,
            FamilyAffairs.HangHuiYaBiao => post.HangHuiYaBiao,
            FamilyAffairs.CangKuDuiHuan => post.CangKuDuiHuan,
            FamilyAffairs.CangKuJuanXian => post.CangKuJuanXian,
            FamilyAffairs.HangHuiZhaoMu => post.HangHuiZhaoMu,
            FamilyAffairs.HuYueShengDian => post.HYShengDian,
            FamilyAffairs.ShenLongGuanXi => post.ShenLongGuanXi,
            _ => 0,
        } > 0;
}
