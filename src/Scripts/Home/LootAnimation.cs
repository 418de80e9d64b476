using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>What the hero picks up flies to the button of the bag.</summary>
public sealed class LootAnimation : Behaviour
{
    public Menu Menu = null!;

    /// <summary>Each flight is a copy of it.</summary>
    public UISprite IconTemplate = null!;

    protected override void OnStarted() => UIEventCenter.Instance.RegisterObserver(EventType.TopIconRefreshGoodsPickEffect, Begin);

    protected override void OnDestroyed() => UIEventCenter.Instance.UnRegisterObserver(EventType.TopIconRefreshGoodsPickEffect, Begin);

    private void Begin(EventObject e)
    {
        if (e is not DefaultEventObject { Param: [int goods, Vector3 place, ..] } || ConfigGoods.GetGoodsXmlNodeByID(goods) is not { } row)
            return;
        if (row.GetSound.Length > 0) KyAudioManager.Instance.PlaySound(row.GetSound);
        var bag = Menu.ButtonOf(UIDefine.eBackPack).Host;
        // While the home screen makes way none would move, and all would come at once after it.
        if (!bag.ActiveInHierarchy)
            return;
        var icon = SceneObject.Instantiate(IconTemplate.Host, bag);
        icon.GetComponent<UISprite>()!.spriteName = row.IconCode;
        icon.Transform.Position = place;
        icon.SetActive(true);
        icon.GetComponent<FlyToBag>()!.StartMove(null);
    }
}
