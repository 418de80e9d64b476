namespace Dawnmere.Game;

public enum ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight }

/// <summary>Knows the notch size of each device model, and notifies listeners when the screen orientation changes.</summary>
public sealed class NotchScreenSolution
{
    public const string ScreenSolutionPath = "/NotchScreenAndroidModel.xml";

    /// <summary>The client reports this orientation for every desktop window.</summary>
    private const ScreenOrientation DesktopOrientation = ScreenOrientation.LandscapeLeft;

    private readonly List<Action> _listeners = [];
    private readonly OrderedDictionary<string, ModelConfig> _models = [];
    private bool _isInitialized;

    private NotchScreenSolution()
    {
    }

    public static NotchScreenSolution Instance { get; } = new();

    /// <summary>Orientation at the last update.</summary>
    public ScreenOrientation orientation { get; private set; }

    /// <summary>Reads the table of device models: the downloaded file if there is one, else the packaged one. Without a table no device has
    /// a notch.</summary>
    public void Init()
    {
        _models.Clear();
        _isInitialized = true;
        var file = DownloadedFiles.Find(ScreenSolutionPath) ?? PathUtils.streamingAssetsPath + ScreenSolutionPath;
        if (!File.Exists(file))
            return;
        try
        {
            foreach (var row in (XElement.Parse(File.ReadAllBytes(file)) ?? throw new FormatException()).ElementsList("File"))
            {
                var offset = LibExt.SafeToInt32(row.GetAttributeStr("OffSet"), 0);
                _models[row.GetAttributeStr("Value")] = new ModelConfig { offsetVal = offset };
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            OBDebug.LogError($"Cannot read the notch offsets of devices in {ScreenSolutionPath}: {error.Message}");
        }
    }

    /// <summary>Returns the notch data of a device, or null if it is not in the table. One row may list several models.</summary>
    public ModelConfig? SpecialAndroidModel(string? deviceName) => string.IsNullOrEmpty(deviceName) ? null
        : _models.FirstOrDefault(row => row.Key.Contains(deviceName, StringComparison.Ordinal)).Value;

    /// <summary>Called once per frame.</summary>
    public void Update()
    {
        if (!_isInitialized || orientation == DesktopOrientation)
            return;
        orientation = DesktopOrientation;
        foreach (var listener in _listeners.ToArray())
            listener();
    }

    public void SetOrientationListener(Action action) => _listeners.Add(action);

    public void RemoveOrientationListener(Action action) => _listeners.Remove(action);

    public void ClearListener() => _listeners.Clear();

    public sealed class ModelConfig
    {
        /// <summary>Notch size in interface units.</summary>
        public int offsetVal;
    }
}
