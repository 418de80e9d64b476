namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Requirements for wearing equipment, by their names in the item table.</summary>
public static class EquipRequirementTypes
{
    public const string VIP = "VIP";
    public const string JinMai = "JingMai";
    public const string MaxAttack = "MaxAttack";
    public const string MaxMAttack = "MaxMAttack";
    public const string MaxDSAttack = "MaxDSAttack";
    public const string UseYuanBao = "UseYuanBao";
    public const string AddIntoBH = "AddIntoBH";
    public const string FeVipSaleBackNum = "VIPhuishou";
    public const string ChengJiu = "ChengJiu";
    public const string ZhanHunLevel = "ZhanHunLevel";
    public const string RongYuLevel = "RongYuLevel";
    public const string TaskLevel = "NeedTask";
    public const string UseJinBi = "UseJinBi";
    public const string UseZuanShi = "UseZuanShi";
    public const string NeedSWLevel = "NeedSWLevel";
}
