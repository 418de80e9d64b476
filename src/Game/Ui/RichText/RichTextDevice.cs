using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Draws marked-up text as labels and sprites below a <see cref="RichTextHost"/>.</summary>
public class RichTextDevice : RichTextRenderer
{
    private const float PictureHoverFactor = 0.8f;

    private static UIAtlas? _whiteAtlas;

    private readonly Dictionary<string, RichTextFont> _fonts = [];
    private readonly Dictionary<string, RichTextImage> _images = [];

    public override MarkupFont LoadFont(string face, int size, bool bold, bool italic, int spacingX, int spacingY, bool changeSize)
    {
        var font = face == "default" ? RichTextHost.currentDefaultFont.OrNull() : null;
        var key = $"{face}{font?.Id}{size}{(bold ? "b" : "")}{(italic ? "i" : "")}sx{spacingX}sy{spacingY}";
        if (!_fonts.TryGetValue(key, out var cached))
            _fonts[key] = cached = new RichTextFont(font, size, bold, italic, spacingX, spacingY);
        if (changeSize)
            cached.SetFontSize(size);
        return cached;
    }

    // Images are cached: the first call sets the frame rate.
    public override MarkupImage LoadImage(string source, int framesPerSecond)
    {
        if (!_images.TryGetValue(source, out var cached))
            _images[source] = cached = new RichTextImage(source, framesPerSecond);
        return cached;
    }

    public override void FillRect(MarkupRect rect, Color color, object context)
    {
        if (FindRoot(context) is not { } root)
            return;
        if (!_whiteAtlas.Exists())
            _whiteAtlas = new UIAtlas("white", Texture2D.White,
                [new UISpriteData { name = "white", width = Texture2D.White.Width, height = Texture2D.White.Height }]);
        var sprite = Place(new SceneObject("fill").AddComponent<UISprite>(), root, "fill", rect);
        (sprite.atlas, sprite.spriteName, sprite.color, sprite.depth) = (_whiteAtlas, "white", color, RichTextHost.currentDepth);
        sprite.Resize(Math.Max(1, rect.Width), Math.Max(1, rect.Height));
        sprite.Transform.LocalScale = new Vector3(1, 0.5f, 1);
    }

    public void OnRelease()
    {
        _fonts.Clear();
        ReleaseImageAndAtalas();
    }

    /// <summary>Clears the image cache, so that the atlas can be unloaded.</summary>
    public void ReleaseImageAndAtalas()
    {
        foreach (var image in _images.Values)
            image.OnRelease();
        _images.Clear();
    }

    /// <summary>Returns the object that becomes the parent of the labels and sprites, or null if it was destroyed.</summary>
    internal static SceneObject? FindRoot(object context)
    {
        if (context is RichTextHost host && host.Exists())
            return host.Host;
        EngineLog.Error("Can't draw without root.");
        return null;
    }

    /// <summary>Places a widget at its position in the text.</summary>
    internal static T Place<T>(T widget, SceneObject root, string name, MarkupRect rect, float lift = 0, float z = 0) where T : UIWidget
    {
        widget.Host.Name = name;
        EngineUtils.AddChild(root, widget.Host, takeOldTransform: false);
        widget.Transform.LocalPosition = new Vector3(rect.X + rect.Width / 2, lift - rect.Height / 2 - rect.Y, z);
        widget.pivot = UIPivot.Center;
        return widget;
    }

    /// <summary>Makes the widget a link. A click on it calls <see cref="RichTextRenderer.LinkMethod"/> on the text's object. Without a link
    /// the widget ignores clicks.</summary>
    internal static void SetLink(UIWidget widget, SceneObject root, string link)
    {
        if (link.Length == 0)
        {
            if (widget.GetComponent<BoxCollider>() is { } unused)
                unused.Enabled = false;
            // A pooled widget may have been a link before, and would get that link's colour when its panel is hidden.
            if (widget.GetComponent<UIButtonColor>() is { } old)
                old.defaultColor = widget.color;
            return;
        }
        var box = widget.Host.GetOrAddComponent<BoxCollider>();
        box.Enabled = true;
        box.IsTrigger = true;
        (box.Center, box.Size) = (new Vector3(0, 0, -0.25f), new Vector3(widget.width, widget.height, 1));
        widget.Host.GetOrAddComponent<RichTextLinkText>().linkText = link;
        var buttonColor = widget.Host.GetOrAddComponent<UIButtonColor>();
        // Images keep their colours under the pointer and are only darkened.
        buttonColor.tweenTarget = widget.Host;
        buttonColor.hover = widget is UILabel ? LinkHoverColor : Shade(PictureHoverFactor);
        buttonColor.defaultColor = widget.color;
        buttonColor.duration = 0;
        buttonColor.pressed = Shade(LinkPressedFactor);
        var message = widget.Host.GetOrAddComponent<UIButtonMessage>();
        message.target = root;
        message.functionName = LinkMethod;

        Color Shade(float factor) => new(widget.color.R * factor, widget.color.G * factor, widget.color.B * factor, widget.color.A);
    }
}
