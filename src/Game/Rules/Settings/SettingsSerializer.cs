namespace Dawnmere.Game;

/// <summary>Reads or writes the fields of a settings text in a fixed order. Both directions use the same list of fields, so that they
/// always match.</summary>
internal sealed class SettingsSerializer
{
    private readonly string[]? _stored;
    private readonly List<string> _written = [];
    private int _index;

    /// <summary>Creates a serializer that writes a settings text.</summary>
    public SettingsSerializer()
    {
    }

    /// <summary>Creates a serializer that reads a settings text.</summary>
    public SettingsSerializer(string text) => _stored = text.Split('|');

    public int Count => _stored?.Length ?? _written.Count;

    public bool ReadOrWrite(bool value)
    {
        if (TakeField(value.ToString()) is not { } text)
            return value;
        if (bool.TryParse(text, out var stored))
            return stored;
        OBDebug.LogError($"cannot read the stored setting \"{text}\": expected True or False");
        return value;
    }

    /// <summary>Reads or writes a flag. Any text except "True" means off.</summary>
    public bool ReadOrWriteFlag(bool value) => TakeField(value.ToString()) is { } text ? Global.SafeConvertToBoolean(text) : value;

    public int ReadOrWrite(int value)
    {
        if (TakeField(value.ToString()) is not { } text)
            return value;
        if (int.TryParse(text, out var stored))
            return stored;
        OBDebug.LogError($"cannot read the stored setting \"{text}\": expected a whole number");
        return value;
    }

    public Dictionary<int, bool> ReadOrWrite(Dictionary<int, bool> value, string tag) =>
        TakeField(FormatEntries(tag, value, ',', static isOn => isOn.ToString())) is { } text ? Global.GetDicByString(text, tag) : value;

    public Dictionary<int, int> ReadOrWrite(Dictionary<int, int> value, string tag) =>
        TakeField(FormatEntries(tag, value, ',', static number => number.ToString())) is { } text
            ? Global.GetDicIntValueByString(text, tag) : value;

    public Dictionary<int, SVSettingData> ReadOrWrite(Dictionary<int, SVSettingData> value, string tag)
    {
        return TakeField(tag + ":" + string.Concat(value.Select(static set =>
            $"{set.Key},{Filters(set.Value.occDic)}#{Filters(set.Value.starDic)}#{Filters(set.Value.jieDic)}!"))) is { } text
            ? Global.GetZiDongHuiShouDataByString(text, tag)
            : value;

        static string Filters(Dictionary<int, bool> filters) =>
            string.Concat(filters.Select(static filter => $"{filter.Key}>{filter.Value}$"));
    }

    public override string ToString() => string.Join('|', _written);

    private static string FormatEntries<T>(string tag, Dictionary<int, T> values, char end, Func<T, string> write) =>
        tag + ":" + string.Concat(values.Select(entry => entry.Key + ">" + write(entry.Value) + end));

    private string? TakeField(string value)
    {
        if (_stored != null)
            return _stored[_index++];
        _written.Add(value);
        return null;
    }
}
