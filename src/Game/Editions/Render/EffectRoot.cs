namespace Dawnmere.Game;

public delegate void EffectRootNotifyHandler(object sender, EventArgs e);

/// <summary>On the root of an effect: destroys the whole effect when one of its parts has ended, unless a handler decides
/// otherwise.</summary>
public sealed class EffectRoot : Behaviour
{
    [NotSerialized] public EffectRootNotifyHandler? EffectRootNotify;

    public void OnEffectDestroy()
    {
        Destroy(EffectRootNotify == null ? Host : this);
        EffectRootNotify?.Invoke(this, EventArgs.Empty);
    }
}
