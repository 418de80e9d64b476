/*
 * Copies public fields that a tween can animate to what is drawn, frame by frame. The fade goes
 * through property blocks of the child renderers, so their shared materials keep their values.
 */
namespace Dawnmere.Game;

/// <summary>Fades a whole effect with one alpha value, which a tween can animate.</summary>
public sealed class FxUIAlphaController : Behaviour
{
    private const string Tint = "_TintColor";

    public float alpha = 1;

    private readonly List<(Renderer Renderer, float Alpha)> _tinted = [];
    private float _shown = 1;

    protected override void OnCreated()
    {
        foreach (var renderer in Host.GetComponentsInChildren<Renderer>(includeInactive: true))
            if (renderer.SharedMaterial is { } material && material.HasProperty(Tint))
            {
                var tint = material.GetVector(Tint);
                (renderer.Properties ??= new PropertyBlock()).SetVector(Tint, tint);
                // The original alpha is kept because the block's own value gets overwritten: 0.5
                // faded by 0.5 gives 0.25, and returning to 1 restores 0.5.
                _tinted.Add((renderer, tint.W));
            }
    }

    protected override void OnLateUpdate()
    {
        // Both values start at 1, so nothing is written until the alpha differs.
        if (alpha == _shown)
            return;
        _shown = alpha;
        foreach (var (renderer, own) in _tinted)
            if (renderer.Exists() && renderer.Properties is { } values)
                values.SetVector(Tint, values.GetVector(Tint) with { W = own * alpha });
    }
}

/// <summary>Fills a sprite with a value that a tween animates. Disabled until the tween enables it.</summary>
public sealed class FxSpriteFillAnimator : Behaviour
{
    public float mFillAmount;

    private UISprite? _sprite;

    protected override void OnCreated()
    {
        Enabled = false;
        _sprite = GetComponent<UISprite>();
        // Starts from the sprite's current fill, so that enabling this before the tween changes
        // the value causes no jump.
        mFillAmount = _sprite?.fillAmount ?? mFillAmount;
    }

    protected override void OnUpdate()
    {
        if (_sprite.Exists())
            _sprite.fillAmount = mFillAmount;
        else
            Enabled = false;
    }
}
