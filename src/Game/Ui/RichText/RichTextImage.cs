namespace Dawnmere.Game;

/// <summary>An image in a text: a chat icon, an animated chat icon, or the current time for the source "#time".</summary>
public class RichTextImage : MarkupImage
{
    private const string AtlasPath = "Prefabs/Atlas/ChatIconAtlas";
    private const string ClockSource = "#time";

    /// <summary>Name of the sprite, or for an animated icon the prefix of its frame names.</summary>
    public readonly string spriteName;

    public readonly int FPS;
    public readonly bool isTime, isAnim;

    private UIAtlas? _uiAtlas;

    public RichTextImage(string source, int framesPerSecond)
    {
        spriteName = source;
        FPS = framesPerSecond;
        isTime = source.Equals(ClockSource, StringComparison.OrdinalIgnoreCase);
        isAnim = framesPerSecond >= 0;
        if (!isTime && (_uiAtlas = EngineUtils.LoadAtlas(AtlasPath)) == null)
            EngineLog.Error("Could not load html image atlas from " + AtlasPath);
    }

    public override int Width => isTime ? 120 : Sprite?.width ?? 1;

    public override int Height => isTime ? 20 : Sprite?.height ?? 1;

    /// <summary>The sprite. For an animated icon, its first frame.</summary>
    private UISpriteData? Sprite => !isAnim
        ? _uiAtlas.OrNull()?.GetSprite(spriteName)
        : _uiAtlas.OrNull()?.spriteList.Find(sprite => sprite.name.StartsWith(spriteName, StringComparison.Ordinal));

    public override void Draw(string id, MarkupRect rect, Color color, string link, object context)
    {
        if (isTime)
        {
            var font = (RichTextFont)RichTextRenderer.Current!.LoadFont("code", 16, false, false, 0, 0, false);
            var label = font.CreateLabel("time", rect, RichTextRenderer.DefaultColor, RichTextClock.Now, link, context);
            if (label != null)
                label.Host.GetOrAddComponent<RichTextClock>().Enabled = true;
            return;
        }
        if (!_uiAtlas.Exists() || RichTextDevice.FindRoot(context) is not { } root)
            return;
        var sprite = RichTextPool.Instance.GetPoolableSprite() ?? new SceneObject("image").AddComponent<UISprite>();
        (sprite.atlas, sprite.color, sprite.depth, sprite.type) = (_uiAtlas, color, RichTextHost.currentDepth, UISpriteType.Simple);
        sprite.Resize(Math.Max(1, rect.Width), Math.Max(1, rect.Height));
        RichTextDevice.Place(sprite, root, id.Length > 0 ? id : "image", rect, rect.Height / 8, -1);
        if (isAnim)
        {
            var frames = sprite.Host.GetOrAddComponent<UISpriteAnimationEx>();
            frames.framesPerSecond = FPS;
            frames.namePrefix = spriteName;
            frames.loop = true;
            frames.snap = false;
            frames.RebuildSpriteList();
            frames.Enabled = true;
            frames.ResetToBeginning();
        }
        else
            sprite.spriteName = spriteName;
        RichTextDevice.SetLink(sprite, root, link);
    }

    public void OnRelease() => _uiAtlas = null;
}

/// <summary>Updates a clock in a text.</summary>
public class RichTextClock : Behaviour
{
    public static string Now => DateTime.Now.ToString("HH:mm:ss.fff", System.Globalization.CultureInfo.InvariantCulture);

    protected override void OnUpdate() => GetComponent<UILabel>()!.text = Now;
}
