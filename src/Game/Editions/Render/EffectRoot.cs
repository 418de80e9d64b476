namespace Dawnmere.Game;

public delegate void EffectRootNotifyHandler(object sender, EventArgs e);

/// <summary>On the root of an effect: ends all of it when one of its parts is over, unless somebody else wants to decide.</summary>
public sealed class EffectRoot : Behaviour
{
    [NotSerialized] public EffectRootNotifyHandler? EffectRootNotify;

    public void OnEffectDestroy()
    {
        Destroy(EffectRootNotify == null ? Host : this);
        EffectRootNotify?.Invoke(this, EventArgs.Empty);
    }
}
