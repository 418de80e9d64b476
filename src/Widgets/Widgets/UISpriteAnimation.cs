namespace Dawnmere.Widgets;

/// <summary>Plays all sprites of an atlas whose names start with a prefix.</summary>
public class UISpriteAnimation : Behaviour
{
    public int framesPerSecond = 30;
    public bool loop = true;

    /// <summary>Whether the widget is resized to each sprite.</summary>
    public bool snap = true;

    /// <summary>The sprite to change. The default is the one on the same object.</summary>
    public UISprite? sprite;

    [NotSerialized] public int frameIndex;

    private float _elapsed;

    [field: Serialized]
    public string namePrefix
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (WasBuilt)
                RebuildSpriteList();
        }
    } = "";

    public bool isPlaying { get; private set; } = true;

    /// <summary>Names of the sprites in playing order.</summary>
    protected List<string> spriteNames { get; set; } = [];

    private bool WasBuilt { get; set; }

    public void Play() => isPlaying = true;

    public void Pause() => isPlaying = false;

    public void ResetToBeginning()
    {
        isPlaying = true;
        frameIndex = 0;
        _elapsed = 0;
        Show();
    }

    public virtual void RebuildSpriteList()
    {
        sprite ??= GetComponent<UISprite>();
        spriteNames = sprite?.atlas.OrNull() is not { } atlas ? [] : [.. atlas.spriteList
            .Select(static data => data.name)
            .Where(name => name.StartsWith(namePrefix, StringComparison.Ordinal))
            .Order(StringComparer.Ordinal)];
    }

    protected override void OnStarted()
    {
        WasBuilt = true;
        RebuildSpriteList();
    }

    protected override void OnUpdate()
    {
        if (!isPlaying || spriteNames.Count < 2 || framesPerSecond <= 0)
            return;
        _elapsed += GameTime.RealDelta;
        var steps = (int)(_elapsed * framesPerSecond);
        if (steps == 0)
            return;
        _elapsed -= (float)steps / framesPerSecond;
        frameIndex += steps;
        if (frameIndex >= spriteNames.Count)
        {
            isPlaying = loop;
            frameIndex = loop ? frameIndex % spriteNames.Count : spriteNames.Count - 1;
        }
        Show();
    }

    private void Show()
    {
        if (!sprite.Exists() || frameIndex >= spriteNames.Count)
            return;
        sprite.spriteName = spriteNames[frameIndex];
        if (snap)
            sprite.MakePixelPerfect();
    }
}
