namespace Dawnmere.Game;

/// <summary>Writes something over a thing of the scenery that no table knows, while both are there.</summary>
public abstract class NameDisplay : Behaviour
{
    public Transform? Target;

    /// <summary>Decides how high it hangs.</summary>
    private protected virtual GspriteDisplay Kind => GspriteDisplay.Role;

    public void ShowDisplayInfo()
    {
        if (Target.Exists() && HeadPlates.Instance?.Get(this, Target, UIFollowTarget.HeightOf(Target, Kind)) is { } plate) Write(plate);
    }

    public void HideDisplayInfo() => HeadPlates.Instance?.Release(this);

    private protected abstract void Write(HUDNpcInfo plate);

    protected override void OnEnabled() => ShowDisplayInfo();

    protected override void OnDisabled() => HideDisplayInfo();
}
