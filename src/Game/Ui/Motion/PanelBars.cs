namespace Dawnmere.Game;

/// <summary>The bars at the top and at the left of a panel, with their tweens.</summary>
public abstract class PanelBars : Behaviour
{
    public const float
        TOP_P_DURATION = 0.25f, TOP_R_DURATION = 0.25f, TOP_S_DURATION = 0.2f,
        TOP_A_FROM = 0.002f, TOP_A_TO = 1, TOP_A_DURATION = 0.2f,
        LEFT_P_DURATION = 0.25f, LEFT_R_DURATION = 0.25f,
        LEFT_A_FROM = 0.002f, LEFT_A_TO = 1, LEFT_A_DURATION = 0.2f;

    /// <summary>The bars. If they are not set, they are found by name.</summary>
    public SceneObject? top, left;

    [NotSerialized] public TweenPosition? positionTop, positionLeft;
    [NotSerialized] public TweenRotation? rotationTop, rotationLeft;
    [NotSerialized] public TweenScale? scaleTop;
    [NotSerialized] public TweenAlpha? alphaTop, alphaLeft;

    protected IEnumerable<UITween> BarTweens =>
        new UITween?[] { positionTop, rotationTop, scaleTop, alphaTop, positionLeft, rotationLeft, alphaLeft }
            .Where(static tween => tween.Exists())!;

    /// <summary>Finds an object by name with a depth-first search. Returns null if there is none.</summary>
    public static SceneObject? FindChild(SceneObject parent, string name)
    {
        for (var i = 0; i < parent.Transform.ChildCount; i++)
        {
            var child = parent.Transform.GetChild(i).Host;
            if (child.Name == name || (child = FindChild(child, name)) != null)
                return child;
        }
        return null;
    }

    protected void ReportMissing(string bar) => OBDebug.Log($"Panel {Host.Name} has no child {bar}");
}
