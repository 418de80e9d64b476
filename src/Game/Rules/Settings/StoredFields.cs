namespace Dawnmere.Game;

/// <summary>Goes through the fields of a settings text in their fixed order, to read them or to write them. The same
/// list of fields serves both ways, so the two cannot come apart. A damaged field keeps what the record had.</summary>
internal sealed class StoredFields
{
    private readonly string[]? _stored;
    private readonly List<string> _written = [];
    private int _at;

    /// <summary>To write.</summary>
    public StoredFields()
    {
    }

    /// <summary>To read.</summary>
    public StoredFields(string text) => _stored = text.Split('|');

    public int Count => _stored?.Length ?? _written.Count;

    public bool Next(bool value)
    {
        if (Take(value.ToString()) is not { } text)
            return value;
        if (bool.TryParse(text, out var stored))
            return stored;
        OBDebug.LogError($"a setting was stored as \"{text}\" and stays as it was");
        return value;
    }

    /// <summary>The same for switches of which everything but "True" means off.</summary>
    public bool NextOrOff(bool value) => Take(value.ToString()) is { } text ? Global.SafeConvertToBoolean(text) : value;

    public int Next(int value) => Take(value.ToString()) is { } text ? Global.SafeConvertToInt32(text) : value;

    public string NextText(string value) => Take(value) ?? value;

    public override string ToString() => string.Join('|', _written);

    private string? Take(string value)
    {
        if (_stored != null)
            return _stored[_at++];
        _written.Add(value);
        return null;
    }
}
