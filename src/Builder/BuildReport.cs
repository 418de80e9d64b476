using System.Collections.Concurrent;
using System.Xml;

namespace Dawnmere.Builder;

/// <summary>What is wrong with the sources, each as "file(line): what".</summary>
public sealed class BuildReport
{
    private readonly ConcurrentQueue<string> _errors = new();

    public IReadOnlyCollection<string> Errors => _errors;

    public void Error(string file, int line, string what) => _errors.Enqueue(line > 0 ? $"{file}({line}): {what}" : $"{file}: {what}");

    public void Error(string file, IXmlLineInfo at, string what) => Error(file, at.LineNumber, what);

    public void Add(IEnumerable<string> errors)
    {
        foreach (var error in errors)
            _errors.Enqueue(error);
    }
}
