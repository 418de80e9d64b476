/*
 * Times two XML parsers on the same generated text of about two million characters and requires
 * ours to be no slower than XDocument. Run builds the text once with Table, then calls Measure for
 * both parsers in each round and keeps the shortest times.
 */
using System.Diagnostics;
using System.Text;
using System.Xml.Linq;

namespace Dawnmere.Bench;

/// <summary>Measures parsing a large table, compared with the XML parser of .NET.</summary>
public static class XmlBench
{
    private const int Rounds = 40;

    public static void Run(BenchTable table)
    {
        var text = Table(2_000_000);
        var ours = double.MaxValue;
        var theirs = double.MaxValue;
        // Alternate between both and take the best of each, because other programs may disturb a round.
        for (var round = 0; round < Rounds; round++)
        {
            ours = Math.Min(ours, Measure(() => Vrel.Xml.XElement.Parse(text)));
            theirs = Math.Min(theirs, Measure(() => XDocument.Parse(text)));
        }
        table.Row("read a table of 2 MB", $"{ours:F1} ms, {ours / theirs:P0} of XDocument's {theirs:F1}", "at most 100%", ours <= theirs);
    }

    private static double Measure(Func<object> parse)
    {
        // Clears the tree of the previous parse first, so that its collection is less likely to
        // fall into the measured time.
        GC.Collect();
        var start = Stopwatch.GetTimestamp();
        var tree = parse();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        GC.KeepAlive(tree);
        return time;
    }

    private static string Table(int length)
    {
        string[] columns = ["ID", "Title", "Icon", "Level", "Price", "Bind", "Attack", "Defence", "Speed",
            "Drop", "Model", "Sound", "Map", "X", "Y", "Rate", "Group", "Next", "Props", "Kind"];
        // The fixed seed gives the same sequence of numbers in every run.
        var random = new Random(7);
        var text = new StringBuilder("<?xml version=\"1.0\" encoding=\"utf-8\"?>\r\n<Items>\r\n");
        for (var id = 1000; text.Length < length; id++)
        {
            text.Append($"\t<Item ID=\"{id}\" Title=\"Blade of the {id}th dawn\"");
            // ID and Title are already written, so the slice starts at Icon and takes 8 to 18
            // columns, at most up to Kind. About one value in eight starts with a list.
            foreach (var column in columns.AsSpan(2, random.Next(8, columns.Length - 1)))
                text.Append($" {column}=\"{(random.Next(8) == 0 ? "1.5,20,3|" : "")}{random.Next(1 << random.Next(1, 17))}\"");
            text.Append("/>\r\n");
        }
        return text.Append("</Items>\r\n").ToString();
    }
}
