using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>A page of interface elements on a plain ground, with short ways to set them.</summary>
public abstract class WidgetScene : GalleryScene
{
    protected static readonly Color Cream = ParseColor("F6ECD4"), Muted = ParseColor("A9BDBB"), Amber = ParseColor("FFCD6B");

    protected UIAtlas Atlas { get; private set; } = null!;

    protected SceneObject Root { get; private set; } = null!;

    public sealed override void Build()
    {
        Atlas = UIAtlas.FromFolder(ContentPath("pictures", "common"))!;
        Root = UIRoot.list[0].Host;
        new SceneObject("ground").AddComponent(new Camera { Clear = ClearMode.Color, Background = new Color(0.23f, 0.31f, 0.33f), CullingMask = 0 });
        BuildContent();
    }

    protected abstract void BuildContent();

    protected static Color ParseColor(string hex) => UITools.ParseColor(hex);

    /// <summary>Places are counted from the top left of 1280 x 720 units.</summary>
    protected static T PlaceWidget<T>(T widget, SceneObject parent, float x, float y, int width, int height, int depth) where T : UIWidget
    {
        var thing = new SceneObject(typeof(T).Name, parent);
        widget.pivot = UIPivot.TopLeft;
        widget.depth = depth;
        thing.AddComponent(widget);
        widget.Resize(width, height);
        thing.Transform.LocalPosition = parent.GetComponent<UIRoot>() != null ? new Vector3(x - 640, 360 - y, 0) : new Vector3(x, -y, 0);
        return widget;
    }

    protected UISprite Sprite(string name, SceneObject parent, float x, float y, int width, int height, int depth = 0,
        UISpriteType type = UISpriteType.Sliced) =>
        PlaceWidget(new UISprite { atlas = Atlas, spriteName = name, type = type }, parent, x, y, width, height, depth);

    /// <summary>A sprite in its own size.</summary>
    protected UISprite Sprite(string name, SceneObject parent, float x, float y, int depth = 0)
    {
        var data = Atlas.GetSprite(name)!;
        return Sprite(name, parent, x, y, data.width, data.height, depth, UISpriteType.Simple);
    }

    protected static UILabel Text(string text, SceneObject parent, float x, float y, int size = 18, Color? color = null, int depth = 50) =>
        PlaceWidget(new UILabel
        {
            text = text,
            fontSize = size,
            color = color ?? Cream,
            overflowMethod = UIOverflow.ResizeFreely,
        }, parent, x, y, 10, 10, depth);

    /// <summary>A control from the template that panels take it from.</summary>
    protected static T Control<T>(string template, SceneObject parent, float x, float y) where T : Component
    {
        var made = (SceneObject)GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/" + (template.Contains('/') ? template : "Controls/" + template))!;
        EngineUtils.AddChild(parent, made, takeOldTransform: false);
        made.Transform.LocalPosition = new Vector3(x, -y, 0);
        return made.GetComponent<T>()!;
    }

    protected void Title(string text) => Text(text, Root, 40, 24, 28, Amber).fontStyle = UIFontStyle.Bold;
}
