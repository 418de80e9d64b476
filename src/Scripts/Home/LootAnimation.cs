using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Lets the icons of collected items fly to the bag button, with their sound.</summary>
public sealed class LootAnimation : Behaviour
{
    public Menu Menu = null!;

    /// <summary>Copied for each item.</summary>
    public UISprite IconTemplate = null!;

    protected override void OnStarted() => UIEventCenter.Instance.RegisterObserver(EventType.TopIconRefreshGoodsPickEffect, Begin);

    protected override void OnDestroyed() => UIEventCenter.Instance.UnRegisterObserver(EventType.TopIconRefreshGoodsPickEffect, Begin);

    private void Begin(EventObject e)
    {
        if (e is not DefaultEventObject { Param: [int goodsID, Vector3 position, ..] }
            || ConfigGoods.GetGoodsXmlNodeByID(goodsID) is not { } row)
            return;
        if (row.GetSound.Length > 0) KyAudioManager.Instance.PlaySound(row.GetSound);
        var bag = Menu.ButtonOf(UIDefine.eBackPack).Host;
        // No animation while the home screen is hidden: the icons would wait and then all fly at once.
        if (!bag.ActiveInHierarchy)
            return;
        var icon = SceneObject.Instantiate(IconTemplate.Host, bag);
        icon.GetComponent<UISprite>()!.spriteName = row.IconCode;
        icon.Transform.Position = position;
        icon.SetActive(true);
        icon.GetComponent<FlyToBag>()!.StartMove(null);
    }
}
