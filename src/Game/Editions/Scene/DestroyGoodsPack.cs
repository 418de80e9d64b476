using System.Numerics;

namespace Dawnmere.Game;

public delegate void NotifyDestroyGoodsHandler();

/// <summary>For scripts that let loot fly to its owner: notifies them when it arrives.</summary>
public sealed class DestroyGoodsPack : Behaviour
{
    public NotifyDestroyGoodsHandler? _NotifyDestroyGoods;
    public Vector3 SpritePos;
    public float TranslationTime = 1, TheTimer;

    public Transform Trans => Transform;

    public void StartMove(int goodsId)
    {
    }

    public void OnTweenToTartetComplete() => _NotifyDestroyGoods?.Invoke();
}
