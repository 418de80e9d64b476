namespace Dawnmere.Game;

// Filters for items to recycle, and for equipment by grade.
public partial class LocalAutoFightData
{
    public bool GetIsSelectByZiDongHuiShouDic(ZiDongHuiShouShaiXuanVO vo) =>
        SVSettingData.IsSelected(ZiDongHuiShouDataDic, HuiShouSettingType.SystemSetting, vo.PickUp, vo.Type, vo.CanShu, vo.IsMoRen,
            unknownType: true);

    public void SetIsSelectByZiDongHuiShouDic(ZiDongHuiShouShaiXuanVO vo, bool isSelect) =>
        SVSettingData.SetSelected(ZiDongHuiShouDataDic, vo.PickUp, vo.Type, vo.CanShu, isSelect);

    /// <summary>Whether a filter of the player (3) or the pet (4) is on. Each grade of equipment has its own filters for stars.</summary>
    public bool GetIsSelectByNewShiQuEquipDic(int sType, int PickUp, int Type, int CanShu, bool IsMoRen, int Jie) =>
        SVSettingData.IsSelected(SetsOf(sType), (HuiShouSettingType)sType, PickUp, Type, KeyOf(Type, CanShu, Jie), IsMoRen,
            unknownType: true);

    public void SetIsSelectByNewShiQuEquipDic(int sType, int PickUp, int Type, int CanShu, int Jie, bool isSelect, bool isPlayerChange)
    {
        if (isPlayerChange && sType == (int)HuiShouSettingType.NewShiQuEquip)
            MarkChanged(ref isChangeZBSQ, ZBSQ);
        else if (isPlayerChange && sType == (int)HuiShouSettingType.CWNewShiQuEquip)
            MarkChanged(ref isChangeZBSQ_CW, ZBSQ_CW);
        SVSettingData.SetSelected(SetsOf(sType), PickUp, Type, KeyOf(Type, CanShu, Jie), isSelect);
    }

    /// <summary>Whether an item in the bag may be recycled. An item with a value that no filter contains is kept.</summary>
    public bool GetIsHuiShouData(GoodsData obj, GoodVO goodVO, Dictionary<int, SVSettingData> dic, int type)
    {
        if (!dic.TryGetValue(goodVO.PickUpType, out var set))
        {
            if ((HuiShouSettingType)type is not (HuiShouSettingType.SystemSetting or HuiShouSettingType.BagSetting))
                return false;
            set = new SVSettingData(goodVO.PickUpType);
            set.Init((HuiShouSettingType)type);
            if (set.IsEmpty)
                return false;
            dic[goodVO.PickUpType] = set;
        }
        return IsListed(set.occDic, goodVO.ToOccupation) && IsListed(set.jieDic, goodVO.SuitID) &&
            (obj.WhetherJianDing != Appraised || IsListed(set.starDic, Super.GetEquipStar(obj)));
    }

    private static bool IsListed(Dictionary<int, bool> filters, int key) => filters.Count == 0 || filters.GetValueOrDefault(key);

    private static int KeyOf(int type, int value, int grade) =>
        type == FilterOptionRow.StarFilter ? value + grade * SVSettingData.Par : value;
}
