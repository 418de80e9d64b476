namespace Dawnmere.Game;

/// <summary>Shows food on a banquet table while there are dishes left.</summary>
public sealed class DuChengYanHuiZhuoZiStatusNotify : Behaviour
{
    private const string FoodObjectName = "YanHuiFoods";

    private Transform? _food;
    private int _tableId;

    public void SetData(int table)
    {
        _tableId = table;
        EngineUtils.SetActive(_food?.Host, CommonFacade.GetCaiCount?.Invoke(table) >= 1);
    }

    public void RefreshFoodsStatus(EventObject e)
    {
        if (e is DefaultEventObject { Param: [int table, bool isShown, ..] } && table == _tableId)
            EngineUtils.SetActive(_food?.Host, isShown);
    }

    protected override void OnEnabled()
    {
        _food = Transform.Find(FoodObjectName);
        UIEventCenter.Instance.RegisterObserver(EventType.DuChengYanHuiFoodsUpdate, RefreshFoodsStatus);
    }

    protected override void OnDisabled() =>
        UIEventCenter.Instance.UnRegisterObserver(EventType.DuChengYanHuiFoodsUpdate, RefreshFoodsStatus);
}
