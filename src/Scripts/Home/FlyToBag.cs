using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>What the hero picks up flies in a bow to the button of the bag, which nods when it arrives.</summary>
public sealed class FlyToBag : Behaviour
{
    /// <summary>Seconds of a flight and of a nod; how high the bow is, in shares of its length.</summary>
    private const float FlightTime = 0.6f, NodTime = 0.18f, Bow = 0.22f, Nod = 0.16f;

    public Menu Menu = null!;
    public UISprite Icon = null!;

    private readonly List<(UISprite Icon, Vector3 From, double Start)> _flying = [];
    private readonly Stack<UISprite> _free = [];
    private double _arrived = double.MinValue;

    private Transform Bag => Menu.ButtonOf(UIDefine.eBackPack);

    protected override void OnStarted() => UIEventCenter.Instance.RegisterObserver(EventType.TopIconRefreshGoodsPickEffect, Begin);

    protected override void OnDestroyed() => UIEventCenter.Instance.UnRegisterObserver(EventType.TopIconRefreshGoodsPickEffect, Begin);

    protected override void OnUpdate()
    {
        for (var i = _flying.Count - 1; i >= 0; i--)
        {
            var (icon, from, start) = _flying[i];
            var done = (float)(GameTime.Time - start) / FlightTime;
            if (done >= 1)
            {
                icon.Host.SetActive(false);
                _free.Push(icon);
                _flying.RemoveAt(i);
                _arrived = GameTime.Time;
                continue;
            }
            var (to, eased) = (Bag.Position, done * done * (3 - 2 * done));
            icon.Transform.Position = Vector3.Lerp(from, to, eased) + Vector3.UnitY * (Vector3.Distance(from, to) * Bow * 4 * done * (1 - done));
            icon.Transform.LocalScale = Vector3.One * (1.25f - 0.6f * done);
        }
        var nod = (float)(GameTime.Time - _arrived) / NodTime;
        if (nod < 1.5f) Bag.LocalScale = Vector3.One * (1 + (nod < 1 ? Nod * MathF.Sin(nod * MathF.PI) : 0));
    }

    private void Begin(EventObject e)
    {
        if (e is not DefaultEventObject { Param: [int goods, Vector3 place, ..] } || ConfigGoods.GetGoodsXmlNodeByID(goods) is not { } row)
            return;
        if (row.GetSound.Length > 0) KyAudioManager.Instance.PlaySound(row.GetSound);
        var icon = _free.TryPop(out var free) ? free : SceneObject.Instantiate(Icon.Host, Host).GetComponent<UISprite>()!;
        (icon.spriteName, icon.Transform.Position) = (row.IconCode, place);
        icon.Host.SetActive(true);
        _flying.Add((icon, place, GameTime.Time));
    }
}
