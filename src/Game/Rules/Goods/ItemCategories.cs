namespace Dawnmere.Game;

/// <summary>Categories of items, with their numbers in tables and on the server.</summary>
public enum ItemCategories
{
    TouKui = 0, // helmet
    KaiJia = 1, // armour
    Bracelet = 3,
    XueZi = 4, // boots
    XiangLian = 5, // necklace
    JieZhi = 6, // ring
    ZuoJi = 7, // mount
    ChiBang = 8, // wings
    ShouHuChong = 9, // guardian
    ChongWu = 10, // pet

    WuQi_Jian = 11, // weapons, up to 21
    WuQi_MofaPao = 12,
    WuQi_Chui = 13,
    WuQi_Gong = 14,
    WuQi_Nu = 15,
    WuQi_Mao = 16,
    WuQi_Zhang = 17,
    WuQi_Dun = 18,
    WuQi_Dao = 19,
    WuQi_Shan = 20,
    WuQi_Gun = 21,
    EquipWeaponMin = WuQi_Jian,
    EquipWeaponMax = WuQi_Gun,

    HuFu = 22, // amulet
    YaoDai = 23, // belt
    GuanYin = 24, // seal
    ShenJie1 = 25,
    ShenJie2 = 26,
    ShenJie3 = 27,
    ShenJie4 = 28,
    EquipMax = 29,

    ShengWangEquipMin = 39, // equipment of renown
    ShengWangYaoDai = 40,
    ShengWangShouZhuo = 41,
    ShengWangHuTui = 42,
    ShengWangXiangLian = 43,
    ShengWangXunZhang = 44,
    ShengWangDouPeng = 45,
    ShengWangEquipMax = 46,

    WanNengSuiPian = 243,

    ShiZhuang_Cloth = 260, // fashions
    ShiZhuang_Weapon = 261,
    ShiZhuang_ChiBang = 262,
    ShiZhuang_BianShen_Cloth = 264,
    ShiZhuang_BianShen_Weapon = 265,
    ShiZhuang_Horse = 266,
    ShiZhuang_ChengHao = 267,

    Horse_Land = 450,
    Horse_Fly = 451,
    HorseEquip_XiangQuan = 453,
    HorseEquip_ZuoAn = 454,
    HorseEquip_JiaoDeng = 455,
    HorseEquip_JiangSheng = 456,
    HorseEquip_ShouBian = 457,
    HorseEquip_ShouTi = 458,
    HorseEquip_GuaShi = 459,
    HorseEquip_LiuSu = 460,

    BaoKu_Weapon = 2001, // equipment from the treasure vault
    BaoKu_KaiJia = 2002,
    BaoKu_XiangLian = 2003,
    BaoKu_TouKui = 2004,
    BaoKu_ShouZhu1 = 2005,
    BaoKu_ShouZhu2 = 2006,
    BaoKu_JieZhi1 = 2007,
    BaoKu_JieZhi2 = 2008,
    BaoKu_YaoDai = 2009,
    BaoKu_XieZi = 2010,

    Jewel_Min = 2100,
    Jewel_Max = 2120,
    QiYuan_1 = 3000,
    QiYuan_2 = 3001,
    QiYuan_3 = 3002,
    JingYuan = 40000,
}
