namespace Dawnmere.Game;

/// <summary>Base class for texts above scenery objects. The text is removed together with its object.</summary>
public abstract class NameDisplay : Behaviour
{
    public Transform? Target;

    private SceneObject? _shown;

    public UIFollowTarget? UFTarget { get; private set; }

    private protected UILabel? Label { get; private set; }

    /// <summary>The template to attach, and the name of its child with the label.</summary>
    private protected abstract (SceneObject? Template, string Child) Source { get; }

    private protected virtual GspriteDisplay Kind => GspriteDisplay.Role;

    public void ShowDisplayInfo()
    {
        if (_shown.Exists() || !Target.Exists() || HUDTextRoot.go is not { } root || Source is not ({ } template, var child))
            return;
        _shown = UITools.AddChild(root, template);
        UFTarget = _shown.GetOrAddComponent<UIFollowTarget>();
        (UFTarget.target, UFTarget.type) = (Target, Kind);
        Label = EngineUtils.FindGameObjectByName(_shown, child)?.GetComponent<UILabel>();
        if (Label != null) Write(Label);
    }

    public void HideDisplayInfo()
    {
        Destroy(_shown);
        _shown = null;
        UFTarget = null;
        Label = null;
    }

    private protected abstract void Write(UILabel label);

    protected override void OnEnabled() => ShowDisplayInfo();

    protected override void OnDisabled() => HideDisplayInfo();
}
