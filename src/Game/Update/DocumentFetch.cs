using System.Collections;

namespace Dawnmere.Game;

/// <summary>Asks for one of the small documents that the update goes by.</summary>
/// <param name="element">What it must have to be that document: servers answer with pages of their own when they are lost.</param>
internal sealed class DocumentFetch(string element)
{
    /// <summary>Null when no address had it.</summary>
    public XElement? Document { get; private set; }

    /// <summary>The answer as it came; it may be scrambled.</summary>
    public byte[] Bytes { get; private set; } = [];

    /// <summary>What went wrong at the last address.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The last server could be reached, but said nothing.</summary>
    public bool IsTimeOut { get; private set; }

    /// <summary>Nobody was there at the last address, or he left in the middle of his answer.</summary>
    public bool IsAway { get; private set; }

    /// <summary>Tries one address after the other, for a frame task.</summary>
    public IEnumerator Ask(params string[] addresses)
    {
        foreach (var address in addresses)
        {
            OBDebug.Log(address);
            using var request = WebRequest.GetDocument(address);
            yield return request;
            Bytes = request.Bytes;
            IsTimeOut = request.IsTimeOut;
            IsAway = request is { IsNetworkError: true, IsTimeOut: false };
            Document = request.Error == null ? XElement.Parse(Program.Unwrap([.. Bytes])) : null;
            if (Document?.ElementEx(element) != null || element == "File" && Document is { Name: "Files" })
                yield break;
            Document = null;
            Error = request.Error ?? $"{address.Split('?')[0]} is no list of the game";
            OBDebug.LogError(Error);
        }
    }
}
