namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Event data of a selection in a list, bar or dialog. Each panel sets only the properties that it needs.</summary>
public class DPSelectedItemEventArgs : EventArgs
{
    public static readonly new DPSelectedItemEventArgs Empty = new();

    public int ID { get; set; }
    public int IDType { get; set; }
    public bool ShowFlagUpdate { get; set; }
    public object? Tag { get; set; }
    public object? Data { get; set; }
    public int Index { get; set; }
    public int MagicType { get; set; }
    public long[]? EquipIDs { get; set; }
    public int Flag { get; set; }
    public int FilterType { get; set; }
    public GoodsData? ZhuZhuangBei { get; set; }
    public GoodsData? FuZhuangBei { get; set; }
    public bool AutoUseGold { get; set; }
    public int NextMainTaskID { get; set; }
    public int HandleType { get; set; }
    public int NeedYuanBao { get; set; }
    public long MyID { get; set; }
    public string? Title { get; set; }
    public int Quality { get; set; }
    public int Level { get; set; }
    public bool AllowAutoBuy { get; set; }
    public string? CountdownInfo { get; set; }
    public int buyFrom { get; set; }
    public int GetThingOpt { get; set; }
    public BufferData? MyBufferData { get; set; }
    public int Type { get; set; }

    public int ItemCode => IDType;
}

public delegate void DPSelectedItemEventHandler(object? sender, DPSelectedItemEventArgs e);

public delegate void WrapContentItemEventHandler(object? sender, DPSelectedItemEventArgs e);
