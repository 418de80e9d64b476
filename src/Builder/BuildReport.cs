using System.Collections.Concurrent;
using System.Xml;

namespace Dawnmere.Builder;

/// <summary>Errors in the sources, each as "file(line): message". Can be used by several threads.</summary>
public sealed class BuildReport
{
    private readonly ConcurrentQueue<string> _errors = new();

    public IReadOnlyCollection<string> Errors => _errors;

    /// <param name="line">0 if unknown.</param>
    public void Error(string file, int line, string message) =>
        _errors.Enqueue(line > 0 ? $"{file}({line}): {message}" : $"{file}: {message}");

    public void Error(string file, IXmlLineInfo position, string message) => Error(file, position.LineNumber, message);

    public void Add(IEnumerable<string> errors)
    {
        foreach (var error in errors)
            _errors.Enqueue(error);
    }
}
