/*
 * Keeps orders in the sequence in which they were added, and turns them into lines of text and
 * back. The tags are not parsed as XML: ReadXml finds each part by its distance from the opening
 * line. WriteXml, VerifyInfo.WriteXml and the line constants must therefore change together, and
 * an id must not contain a line break.
 */
using Vrel.Xml;

namespace Dawnmere.Game;

/// <summary>Purchases by the numbers of their orders, oldest first.</summary>
public sealed class OrderIDs : IXmlSerializable
{
    private const string Begin = "<SerializableDictionary>";
    private const string End = "</SerializableDictionary>";
    /// <summary>
    /// Offsets from the Begin line: the id is at 2, the seven lines of VerifyInfo at 5 to 11, and
    /// End at 13, so a block has 14 lines.
    /// </summary>
    private const int KeyLine = 2, ValueLine = 5, ValueLineCount = 7, LastLine = 13;

    private readonly OrderedDictionary<string, VerifyInfo> _dicData = [];

    public IEnumerable<KeyValuePair<string, VerifyInfo>> Items => _dicData;

    public int Count => _dicData.Count;

    /// <summary>Whether a part of the stored text was invalid.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>
    /// Setting a known id replaces its order but keeps its place; getting an unknown id throws,
    /// where GetValue returns null.
    /// </summary>
    public VerifyInfo this[string id] { get => _dicData[id]; set => _dicData[id] = value; }

    public OrderedDictionary<string, VerifyInfo> GetAllOrderInfo() => _dicData;

    public void Clear() => _dicData.Clear();

    public void Add(string id, VerifyInfo order) => _dicData.Add(id, order);

    public void Remove(string id) => _dicData.Remove(id);

    public bool ContainsKey(string id) => _dicData.ContainsKey(id);

    public VerifyInfo? GetValue(string id) => _dicData.GetValueOrDefault(id);

    public void WriteXml(StringWriter writer)
    {
        foreach (var (id, order) in _dicData)
        {
            writer.Write($"{Begin}\n<key>\n{id}\n</key>\n<value>\n");
            order.WriteXml(writer);
            writer.Write($"</value>\n{End}\n");
        }
    }

    /// <summary>An invalid order does not affect the others.</summary>
    public void ReadXml(StringReader reader)
    {
        // The final line break yields an empty last element, which the loop leaves out. After a
        // good block at 0 the next is tried at 14 (13 skipped, plus the loop's step); after a bad
        // line the search resumes one line further.
        var lines = reader.ReadToEnd().Split('\n');
        for (var line = 0; line < lines.Length - 1; line++)
            if (lines[line] == Begin && line + LastLine < lines.Length && lines[line + LastLine] == End &&
                Read(lines[line + KeyLine], string.Join('\n', lines, line + ValueLine, ValueLineCount)))
                line += LastLine;
            else
                IsDamaged = true;
    }

    /// <summary>
    /// Also false for a repeated id: the first order is kept, and the text counts as damaged.
    /// </summary>
    private bool Read(string id, string value)
    {
        try
        {
            var order = new VerifyInfo();
            order.ReadXml(new StringReader(value));
            return _dicData.TryAdd(id, order);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            return false;
        }
    }
}
