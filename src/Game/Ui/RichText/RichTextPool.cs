using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The link target of a label or image.</summary>
public class RichTextLinkText : Behaviour
{
    [NotSerialized] public string linkText = "";
}

/// <summary>Pools the labels and sprites of rich texts, so that chats need not create new ones for each message.</summary>
public sealed class RichTextPool
{
    public const int MaxCacheLabel = 120, MaxCacheSprite = 60;

    private readonly List<UILabel> _labels = [];
    private readonly List<UISprite> _sprites = [];
    private SceneObject? _labelRoot;
    private SceneObject? _spriteRoot;

    public static RichTextPool Instance { get; } = new();

    /// <summary>Returns a widget to the pool. If the pool is full or cannot use it, the widget is destroyed.</summary>
    public void EnterPoolWidget(UIWidget? widget)
    {
        if (!widget.Exists())
            return;
        switch (widget)
        {
            case UILabel label when _labels.Count < MaxCacheLabel:
                if (label.GetComponent<RichTextClock>() is { } clock)
                    clock.Enabled = false;
                label.text = "";
                Store(label, _labels, _labelRoot = GetOrCreateRoot(_labelRoot, "RichTextLabelPool"));
                break;
            case UISprite sprite when _sprites.Count < MaxCacheSprite && sprite.GetComponent<UISpriteAnimationEx>() is { } frames:
                frames.Enabled = false;
                Store(sprite, _sprites, _spriteRoot = GetOrCreateRoot(_spriteRoot, "RichTextSpritePool"));
                break;
            default:
                UITools.Destroy(widget.Host);
                break;
        }
    }

    /// <summary>Returns a label from the pool, or null if it is empty.</summary>
    public UILabel? GetPoolableLabel() => Take(_labels);

    public UISprite? GetPoolableSprite() => Take(_sprites);

    /// <summary>Hides a widget below the root of the pool.</summary>
    private static void Store<T>(T widget, List<T> list, SceneObject root) where T : UIWidget
    {
        if (widget.GetComponent<RichTextLinkText>() is { } link)
            link.linkText = "";
        if (widget.GetComponent<BoxCollider>() is { } box)
            box.Enabled = false;
        widget.Transform.SetParent(root.Transform, keepWorld: false);
        widget.Transform.LocalPosition = Vector3.Zero;
        // Reading the property updates the widget's panel. Otherwise it would keep a closed window in memory.
        _ = widget.panel;
        list.Add(widget);
    }

    private static T? Take<T>(List<T> list) where T : UIWidget
    {
        while (list.Count > 0)
        {
            var last = list[^1];
            list.RemoveAt(list.Count - 1);
            if (last.Exists())
                return last;
        }
        return null;
    }

    private static SceneObject GetOrCreateRoot(SceneObject? existing, string name)
    {
        if (existing.Exists())
            return existing;
        var root = new SceneObject(name) { SurvivesSceneChange = true };
        root.SetActive(false);
        return root;
    }
}
