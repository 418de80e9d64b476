namespace Dawnmere.Widgets;

/// <summary>Plays the sprites of an atlas whose names begin alike, one after another.</summary>
public class UISpriteAnimation : Behaviour
{
    public int framesPerSecond = 30;
    public bool loop = true;

    /// <summary>Takes on each frame's own size.</summary>
    public bool snap = true;

    /// <summary>The sprite that changes; the one on the same object unless set.</summary>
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

    /// <summary>The frames' names in playing order.</summary>
    protected List<string> spriteNames { get; set; } = [];

    private bool WasBuilt { get; set; }

    public void Play() => isPlaying = true;

    public void Pause() => isPlaying = false;

    /// <summary>Back to the first frame, and playing.</summary>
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
