namespace Dawnmere.Game;

/// <summary>Loads images by their paths, a few at a time. All controls that show an image share it.</summary>
public sealed partial class NetImageManager : ManualUpdateBehaviour
{
    /// <summary>In seconds of game time.</summary>
    private const double CleanupInterval = 12;

    /// <summary>In seconds of game time: how long an unused image is kept.</summary>
    private const double UnusedLifetime = 10;

    private static NetImageManager? _instance;

    private readonly Dictionary<string, NetImagePool> _images = [];
    private readonly Dictionary<string, ImageLoader> _activeLoaders = [];
    private readonly List<ImageLoader> _requestList = [];
    private double _nextClearPoolTime;

    /// <summary>How many images are downloaded at the same time, and how many local ones are loaded.</summary>
    public static int MaxConcurrency { get; set; } = 10;

    public static NetImageManager instance => SingletonComponents.GetOrCreate(ref _instance);

    /// <summary>Gives an image to the control, now or later, or tells it that there is none.</summary>
    public void GetImage(string? url, ImageAS3? controller)
    {
        if (!controller.Exists())
            return;
        if (!SafePath.IsInside(url?.TrimStart('/')))
            controller.SetTexture(null, default);
        else if (_images.TryGetValue(url!, out var image))
        {
            if (image.TexAsset != null)
                image.AddRef(controller);
            ShowImage(image, controller);
        }
        else if (FindLoader(url!) is { } loader)
            loader.waitingList.Add(controller);
        else
        {
            loader = new ImageLoader(url!);
            loader.waitingList.Add(controller);
            if (HasFreeSlot(loader))
                StartLoading(loader);
            else
                _requestList.Add(loader);
        }
    }

    /// <summary>Called when a control does not need the image any more.</summary>
    public void ReleaseImage(string? url, ImageAS3 controller)
    {
        if (url == null)
            return;
        if (FindLoader(url) is { } loader)
        {
            loader.waitingList.Remove(controller);
            if (loader.waitingList.Count == 0)
                _requestList.Remove(loader);
        }
        else if (_images.TryGetValue(url, out var image))
        {
            image.RemoveRef(controller);
            if (image.RefCount == 0)
                image.DeleteTime = GameTime.Time;
        }
    }

    /// <summary>Releases an image, unless the manager was destroyed before the control.</summary>
    internal static void ReleaseIfAlive(string? url, ImageAS3 controller) => _instance.OrNull()?.ReleaseImage(url, controller);

    public override void ManualUpdate()
    {
        while (_requestList.Count > 0 && _requestList.Find(HasFreeSlot) is { } next)
        {
            _requestList.Remove(next);
            StartLoading(next);
        }
        if (GameTime.Time >= _nextClearPoolTime)
        {
            _nextClearPoolTime = GameTime.Time + CleanupInterval;
            RemoveUnusedImages();
        }
    }

    private ImageLoader? FindLoader(string url) =>
        _activeLoaders.GetValueOrDefault(url) ?? _requestList.Find(loader => loader.url == url);

    /// <summary>Counts downloads and local files separately, so that slow downloads do not hold up images that are here.</summary>
    private bool HasFreeSlot(ImageLoader loader) => _activeLoaders.Values.Count(other => other.isLocal == loader.isLocal) < MaxConcurrency;

    private void StartLoading(ImageLoader loader)
    {
        _activeLoaders[loader.url] = loader;
        StartTask(LoadAsset(loader));
    }

    private void RemoveUnusedImages()
    {
        foreach (var image in _images.Values
            .Where(static image => image.RefCount == 0 && GameTime.Time - image.DeleteTime > UnusedLifetime).ToArray())
        {
            _images.Remove(image.Url);
            DestroyNow(image.TexAsset);
        }
    }

    /// <summary>Gives an image to a control. Catches errors, so that the other controls still get the image.</summary>
    private static void ShowImage(NetImagePool? image, ImageAS3 control)
    {
        if (!control.Exists())
            return;
        try
        {
            if (image?.TexAsset is not { } texture)
                control.SetTexture(null, default);
            else if (control is URLSpriteRender)
                control.SetSprite(texture, image.rect);
            else
                control.SetTexture(texture, image.rect);
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
