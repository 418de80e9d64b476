namespace Dawnmere.Game;

/// <summary>A chat icon in a text, one that moves, or with the source "#time" the time of day.</summary>
public class RichTextImage : MarkupImage
{
    private const string Atlas = "Prefabs/Atlas/ChatIconAtlas", Clock = "#time";

    private readonly string _name;
    private readonly int _framesPerSecond;
    private readonly bool _isClock;
    private UIAtlas? _atlas;

    public RichTextImage(string source, int framesPerSecond)
    {
        (_name, _framesPerSecond, _isClock) = (source, framesPerSecond, source.Equals(Clock, StringComparison.OrdinalIgnoreCase));
        if (!_isClock && (_atlas = EngineUtils.LoadAtlas(Atlas)) == null)
            EngineLog.Error("Could not load html image atlas from " + Atlas);
    }

    public override int Width => _isClock ? 120 : Sprite?.width ?? 1;

    public override int Height => _isClock ? 20 : Sprite?.height ?? 1;

    private bool Moves => _framesPerSecond >= 0;

    /// <summary>Of one that moves the first frame.</summary>
    private UISpriteData? Sprite => !Moves
        ? _atlas.OrNull()?.GetSprite(_name)
        : _atlas.OrNull()?.spriteList.Find(sprite => sprite.name.StartsWith(_name, StringComparison.Ordinal));

    public override void Draw(string id, MarkupRect rect, Color color, string link, object context)
    {
        if (_isClock)
        {
            var font = (RichTextFont)MarkupDevice.Current!.LoadFont("code", 16, false, false, 0, 0, false);
            var label = font.Write("time", rect, MarkupDevice.DefaultColor, RichTextClock.Now, link, context);
            if (label != null)
                label.Host.GetOrAddComponent<RichTextClock>().Enabled = true;
            return;
        }
        if (!_atlas.Exists() || RichTextDevice.Parent(context) is not { } root)
            return;
        var sprite = RichTextPool.Instance.GetPoolableSprite() ?? new SceneObject("image").AddComponent<UISprite>();
        (sprite.atlas, sprite.color, sprite.depth, sprite.type) = (_atlas, color, RichTextHost.currentDepth, UISpriteType.Simple);
        sprite.Resize(Math.Max(1, rect.Width), Math.Max(1, rect.Height));
        RichTextDevice.Place(sprite, root, id.Length > 0 ? id : "image", rect, rect.Height / 8, -1);
        if (Moves)
        {
            var frames = sprite.Host.GetOrAddComponent<UISpriteAnimationEx>();
            (frames.framesPerSecond, frames.namePrefix, frames.loop, frames.snap) = (_framesPerSecond, _name, true, false);
            frames.RebuildSpriteList();
            frames.Enabled = true;
            frames.ResetToBeginning();
        }
        else
            sprite.spriteName = _name;
        RichTextDevice.MakeLink(sprite, root, link);
    }

    public void OnRelease() => _atlas = null;
}

/// <summary>Keeps the time in a text going.</summary>
public class RichTextClock : Behaviour
{
    public static string Now => DateTime.Now.ToString("HH:mm:ss.fff", System.Globalization.CultureInfo.InvariantCulture);

    protected override void OnUpdate() => GetComponent<UILabel>()!.text = Now;
}
