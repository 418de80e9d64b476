using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The link behind a stretch of text or a picture.</summary>
public class RichTextLinkText : Behaviour
{
    [NotSerialized] public string linkText = "";
}

/// <summary>Keeps the labels and sprites of texts that have changed, so that chats make none anew with every line.</summary>
public sealed class RichTextPool
{
    public const int MaxCacheLabel = 120, MaxCacheSprite = 60;

    private readonly List<UILabel> _labels = [];
    private readonly List<UISprite> _sprites = [];
    private SceneObject? _labelRoot;
    private SceneObject? _spriteRoot;

    public static RichTextPool Instance { get; } = new();

    /// <summary>Takes a widget back. One that the pool has no room or no use for is destroyed.</summary>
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

    /// <summary>The label that came last, or null.</summary>
    public UILabel? GetPoolableLabel() => Take(_labels);

    public UISprite? GetPoolableSprite() => Take(_sprites);

    /// <summary>What waits is hidden and costs nothing.</summary>
    private static void Store<T>(T widget, List<T> list, SceneObject root) where T : UIWidget
    {
        if (widget.GetComponent<RichTextLinkText>() is { } link)
            link.linkText = "";
        if (widget.GetComponent<BoxCollider>() is { } box)
            box.Enabled = false;
        widget.Transform.SetParent(root.Transform, keepWorld: false);
        widget.Transform.LocalPosition = Vector3.Zero;
        // It looks up again where it hangs: else it would keep the panel of its old text, and with that a whole closed window.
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

    private static SceneObject GetOrCreateRoot(SceneObject? known, string name)
    {
        if (known.Exists())
            return known;
        var root = new SceneObject(name) { SurvivesSceneChange = true };
        root.SetActive(false);
        return root;
    }
}
