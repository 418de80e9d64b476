namespace Dawnmere.Game;

public enum ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight }

/// <summary>Knows how much of the screen's edge is lost to a notch on which device, and tells when the screen was turned.</summary>
public sealed class NotchScreenSolution
{
    public const string ScreenSolutionPath = "/NotchScreenAndroidModel.xml";

    /// <summary>A monitor is never turned.</summary>
    private const ScreenOrientation DesktopOrientation = ScreenOrientation.LandscapeLeft;

    private readonly List<Action> _listeners = [];
    private readonly OrderedDictionary<string, ModelConfig> _models = [];
    private bool _isInitialized;

    private NotchScreenSolution()
    {
    }

    public static NotchScreenSolution Instance { get; } = new();

    /// <summary>How the screen was held at the last look.</summary>
    public ScreenOrientation orientation { get; private set; }

    /// <summary>Reads the table of devices: the downloaded one, else the packaged one. Without it no device has a notch.</summary>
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
                _models[row.GetAttributeStr("Value")] = new ModelConfig { offsetVal = LibExt.SafeToInt32(row.GetAttributeStr("OffSet"),
                    0) };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            OBDebug.LogError("刘海机型适配信息错误： NotchScreenAndroidModel");
        }
    }

    /// <summary>What is known of a device; one row may name several models.</summary>
    public ModelConfig? SpecialAndroidModel(string? deviceName) => string.IsNullOrEmpty(deviceName) ? null
        : _models.FirstOrDefault(row => row.Key.Contains(deviceName, StringComparison.Ordinal)).Value;

    /// <summary>Once a frame.</summary>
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
        /// <summary>Units that the notch takes.</summary>
        public int offsetVal;
    }
}
