using System.Text.Json;
using Dawnmere.Base;

namespace Dawnmere.Engine;

/// <summary>Persistent settings: strings and numbers in a JSON file outside of the downloads.</summary>
public static class SettingsStore
{
    private static readonly TimeSpan LockTimeout = TimeSpan.FromSeconds(2);

    private const int MaxInstances = 9;

    /// <summary>Seconds to wait after a change, so that several changes are saved together.</summary>
    private const double SaveDelay = 2;

    /// <summary>Seconds until a failed save is repeated.</summary>
    private const double RetryDelay = 20;

    /// <summary>Changes since the last save, null for deleted keys. Saved by other threads, so lock it.</summary>
    private static readonly Dictionary<string, JsonElement?> Changes = [];

    private static readonly Lock SaveLock = new();

    private static double _saveAt = double.PositiveInfinity;
    private static Dictionary<string, JsonElement>? _values;
    private static (int Number, IDisposable? Seat) _instance;
    private static string _path = Path.Combine(Device.UserFolder, "settings.json");

    /// <summary>Path of the settings file. Setting it discards what was read from the old one. Tests do that.</summary>
    public static string FilePath
    {
        get => _path;
        set
        {
            _instance.Seat?.Dispose();
            _path = value;
            _values = null;
            _instance = default;
            lock (Changes) Changes.Clear();
        }
    }

    private static Dictionary<string, JsonElement> Values => _values ??= ReadOrEmpty();

    /// <summary>Number of this game among those that run at the same time on this computer, starting with 1. It stays the same until the
    /// game ends.</summary>
    public static int InstanceNumber
    {
        get
        {
            for (var next = 1; _instance.Seat == null && next <= MaxInstances; next++)
                try
                {
                    _instance = (next, FileLock.Acquire($"{_path}.window{next}", TimeSpan.Zero));
                }
                catch (Exception error) when (error is IOException or UnauthorizedAccessException)
                {
                    // Another running game has this number.
                }
            return Math.Max(1, _instance.Number);
        }
    }

    public static string GetString(string key, string missing = "") =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : missing;

    public static void SetString(string key, string value) => Set(key, JsonSerializer.SerializeToElement(value));

    public static int GetInt(string key, int missing = 0) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number)
            ? number
            : missing;

    public static void SetInt(string key, int value) => Set(key, JsonSerializer.SerializeToElement(value));

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key)
    {
        if (Values.Remove(key))
            RecordChange(key, null);
    }

    /// <summary>Called once a frame. Saves on another thread some seconds after a change, so that a crash loses little and no frame waits
    /// for the disk.</summary>
    internal static void SaveWhenDue()
    {
        if (GameTime.RealTime < _saveAt)
            return;
        _saveAt = double.PositiveInfinity;
        Task.Run(Save);
    }

    /// <summary>Saves the changes. Settings that another running game has saved meanwhile are kept.</summary>
    public static void Save()
    {
        lock (SaveLock)
        {
            KeyValuePair<string, JsonElement?>[] changes;
            lock (Changes)
            {
                changes = [.. Changes];
                Changes.Clear();
            }
            if (changes.Length == 0 || Write(changes))
                return;
            lock (Changes)
                foreach (var (key, change) in changes) Changes.TryAdd(key, change);
            _saveAt = Math.Min(_saveAt, GameTime.RealTime + RetryDelay);
        }
    }

    private static bool Write(KeyValuePair<string, JsonElement?>[] changes)
    {
        try
        {
            using var turn = FileLock.Acquire(_path + ".turn", LockTimeout);
            var kept = Read();
            foreach (var (key, change) in changes)
                if (change is { } value)
                    kept[key] = value;
                else
                    kept.Remove(key);
            AtomicFile.Write(_path, file => JsonSerializer.Serialize(file, kept));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"the settings cannot be saved in {_path}: {error.Message}");
            return false;
        }
    }

    private static void Set(string key, JsonElement value)
    {
        Values[key] = value;
        RecordChange(key, value);
    }

    private static void RecordChange(string key, JsonElement? value)
    {
        lock (Changes) Changes[key] = value;
        _saveAt = Math.Min(_saveAt, GameTime.RealTime + SaveDelay);
    }

    /// <summary>Reads the file for the first time. It may be in use for a moment: then the game starts without settings, and saving keeps
    /// those of the file.</summary>
    private static Dictionary<string, JsonElement> ReadOrEmpty()
    {
        try
        {
            return Read();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"the settings in {_path} cannot be read: {error.Message}");
            return [];
        }
    }

    /// <exception cref="IOException">The file cannot be read at the moment.</exception>
    private static Dictionary<string, JsonElement> Read()
    {
        try
        {
            if (!File.Exists(_path))
                return [];
            // JsonDocument, because the serializer takes longer to initialise than this whole method.
            using var file = JsonDocument.Parse(File.ReadAllBytes(_path));
            if (file.RootElement.ValueKind != JsonValueKind.Object)
                throw new JsonException("not a list of values");
            var values = new Dictionary<string, JsonElement>();
            foreach (var value in file.RootElement.EnumerateObject())
                values[value.Name] = value.Value.Clone();
            return values;
        }
        catch (JsonException error)
        {
            // The damaged file is kept under another name so that it can be repaired.
            EngineLog.Error($"{_path} is damaged and was renamed: {error.Message}");
            SetAside();
        }
        return [];

        static void SetAside()
        {
            try
            {
                AtomicFile.Move(_path, _path + ".damaged");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Saving new settings will fail as well, and log it.
            }
        }
    }
}
