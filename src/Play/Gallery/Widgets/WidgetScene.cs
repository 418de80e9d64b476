/*
 * Gives gallery scenes a plain background, the common atlas and helpers that place widgets by
 * distances from the top left. Build prepares Atlas and Root and then calls BuildContent, which
 * derived scenes fill in. The sprite, text and title helpers all end in AddWidget, where these
 * distances become positions; AddControl loads a finished template instead.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Base of scenes with widgets on a plain background.</summary>
public abstract class WidgetScene : GalleryScene
{
    protected static readonly Color Cream = ParseColor("F6ECD4"), Muted = ParseColor("A9BDBB"), Amber = ParseColor("FFCD6B");

    protected UIAtlas Atlas { get; private set; } = null!;

    protected SceneObject Root { get; private set; } = null!;

    /// <summary>
    /// Sealed to keep the order: the helpers used in BuildContent need Atlas and Root. A UIRoot
    /// must exist already, as the first in the list is taken.
    /// </summary>
    public sealed override void Build()
    {
        Atlas = UIAtlas.FromFolder(ContentPath("pictures", "common"))!;
        Root = UIRoot.list[0].Host;
        var background = new Color(0.23f, 0.31f, 0.33f);
        // A culling mask of 0 lets this camera draw no objects; it only clears the screen to the
        // colour.
        new SceneObject("background").AddComponent(new Camera { Clear = ClearMode.Color, Background = background, CullingMask = 0 });
        BuildContent();
    }

    protected abstract void BuildContent();

    protected static Color ParseColor(string hex) => UITools.ParseColor(hex);

    /// <summary>Adds a widget. On the root, x and y count from the top left corner of 1280 x 720 units.</summary>
    protected static T AddWidget<T>(T widget, SceneObject parent, float x, float y, int width, int height, int depth) where T : UIWidget
    {
        var host = new SceneObject(typeof(T).Name, parent);
        widget.pivot = UIPivot.TopLeft;
        widget.depth = depth;
        host.AddComponent(widget);
        widget.Resize(width, height);
        // The root has its origin in the middle of the screen and y points up: 40, 24 becomes
        // (-600, 336). Below any other parent it becomes (40, -24), counted from that parent's
        // origin.
        host.Transform.LocalPosition = parent.GetComponent<UIRoot>() != null ? new Vector3(x - 640, 360 - y, 0) : new Vector3(x, -y, 0);
        return widget;
    }

    /// <summary>
    /// Two whole numbers after y are a width and height; a single one is a depth and selects the
    /// overload below.
    /// </summary>
    protected UISprite AddSprite(string name, SceneObject parent, float x, float y, int width, int height, int depth = 0,
        UISpriteType type = UISpriteType.Sliced) =>
        AddWidget(new UISprite { atlas = Atlas, spriteName = name, type = type }, parent, x, y, width, height, depth);

    /// <summary>Adds a sprite in its original size.</summary>
    protected UISprite AddSprite(string name, SceneObject parent, float x, float y, int depth = 0)
    {
        // The name must be in the atlas, since its size is read without a check.
        var data = Atlas.GetSprite(name)!;
        return AddSprite(name, parent, x, y, data.width, data.height, depth, UISpriteType.Simple);
    }

    protected static UILabel AddText(string text, SceneObject parent, float x, float y, int size = 18, Color? color = null,
        int depth = 50) =>
        AddWidget(new UILabel
        {
            text = text,
            fontSize = size,
            color = color ?? Cream,
            overflowMethod = UIOverflow.ResizeFreely,
        }, parent, x, y, 10, 10, depth);

    /// <summary>Adds a control from the template that panels use for it.</summary>
    protected static T AddControl<T>(string template, SceneObject parent, float x, float y) where T : Component
    {
        // A name without a slash is looked up below Controls: "CloseButton" becomes
        // "Prefabs/UI/Controls/CloseButton".
        var path = template.Contains('/') ? template : "Controls/" + template;
        var control = (SceneObject)GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/" + path)!;
        EngineUtils.AddChild(parent, control, takeOldTransform: false);
        // Set after AddChild, and counted from the parent's origin even on the root, unlike in
        // AddWidget.
        control.Transform.LocalPosition = new Vector3(x, -y, 0);
        return control.GetComponent<T>()!;
    }

    protected void AddTitle(string text) => AddText(text, Root, 40, 24, 28, Amber).fontStyle = UIFontStyle.Bold;
}
