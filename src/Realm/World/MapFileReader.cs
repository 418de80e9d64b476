using System.Globalization;
using System.IO.Compression;
using System.Xml.Linq;

namespace Dawnmere.Realms.World;

/// <summary>Reads tables and maps from the map file, a ZIP archive.</summary>
internal sealed class MapFileReader(string file) : IDisposable
{
    private readonly ZipArchive _archive = OpenArchive(file);

    /// <summary>The row that is being read, for error messages.</summary>
    public (string Table, XElement Row)? CurrentRow { get; private set; }

    public void Dispose() => _archive.Dispose();

    private static ZipArchive OpenArchive(string file)
    {
        try
        {
            return ZipFile.OpenRead(file);
        }
        catch (InvalidDataException error)
        {
            throw new IOException($"The maps in {file} are damaged. Delete the file, and the next start of the game builds it again.",
                error);
        }
    }

    public XElement? Open(string name)
    {
        if (_archive.GetEntry(name) is not { } entry)
            return null;
        using var stream = entry.Open();
        return XElement.Load(stream);
    }

    public string[] SplitText(string name, char end)
    {
        if (_archive.GetEntry(name) is not { } text)
            return [];
        using var reader = new StreamReader(text.Open());
        return reader.ReadToEnd().Split(end, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }

    public IEnumerable<XElement> Rows(string name)
    {
        foreach (var row in Open(name)?.Elements() ?? [])
        {
            CurrentRow = (name, row);
            yield return row;
        }
    }

    public string Parameter(string name)
    {
        var rows = Rows("tables/SystemParams.xml").Where(row => Text(row, "Name") == name);
        return rows.Select(static row => Text(row, "Value")).FirstOrDefault("");
    }

    public static int[] Numbers(string list) => [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];

    /// <summary>Reads "value,weight|value,weight".</summary>
    public static (int, int)[] Pairs(string list) => Array.ConvertAll(list.Split('|', StringSplitOptions.RemoveEmptyEntries),
        static part => Numbers(part) is [var value, var weight] ? (value, weight) : default);

    /// <summary>Reads a number. An empty or missing cell counts as 0.</summary>
    public static int Number(XElement element, string name) =>
        Text(element, name) is { Length: > 0 } cell ? int.Parse(cell, CultureInfo.InvariantCulture) : 0;

    /// <summary>Reads a number from a column that may also contain text. Text counts as 0.</summary>
    public static int NumberOrZero(XElement element, string name) =>
        int.TryParse(Text(element, name), CultureInfo.InvariantCulture, out var number) ? number : 0;

    public static string Text(XElement element, string name) => (string?)element.Attribute(name) ?? "";

    public static TimeSpan Time(XElement element, string name) => TimeSpan.FromMilliseconds(Number(element, name));
}
