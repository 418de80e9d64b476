namespace Dawnmere.Game;

public delegate void EffectRootNotifyHandler(object sender, EventArgs e);

/// <summary>On the root of an effect: when one of its parts ends, calls the handler or, without one, destroys the whole effect.</summary>
public sealed class EffectRoot : Behaviour
{
    [NotSerialized] public EffectRootNotifyHandler? EffectRootNotify;

    public void OnEffectDestroy()
    {
        Destroy(EffectRootNotify == null ? Host : this);
        EffectRootNotify?.Invoke(this, EventArgs.Empty);
    }
}
