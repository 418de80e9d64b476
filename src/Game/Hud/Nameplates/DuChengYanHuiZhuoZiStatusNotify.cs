namespace Dawnmere.Game;

/// <summary>Shows the food on a table of the banquet while there are dishes left.</summary>
public sealed class DuChengYanHuiZhuoZiStatusNotify : Behaviour
{
    private const string Foods = "YanHuiFoods";

    private Transform? _transformFoods;
    private int _tableId;

    public void SetData(int table)
    {
        _tableId = table;
        EngineUtils.SetActive(_transformFoods?.Host, CommonFacade.GetCaiCount?.Invoke(table) >= 1);
    }

    public void RefreshFoodsStatus(EventObject e)
    {
        if (e is DefaultEventObject { Param: [int table, bool isShown, ..] } && table == _tableId) EngineUtils.SetActive(_transformFoods?.Host, isShown);
    }

    protected override void OnEnabled()
    {
        _transformFoods = Transform.Find(Foods);
        UIEventCenter.Instance.RegisterObserver(EventType.DuChengYanHuiFoodsUpdate, RefreshFoodsStatus);
    }

    protected override void OnDisabled() => UIEventCenter.Instance.UnRegisterObserver(EventType.DuChengYanHuiFoodsUpdate, RefreshFoodsStatus);
}
