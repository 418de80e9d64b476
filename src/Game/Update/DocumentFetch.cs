using System.Collections;

namespace Dawnmere.Game;

/// <summary>Fetches the version file or a list of files. A list counts only if the script module's key has signed it for the release that
/// the version file names.</summary>
/// <param name="name">The file's name without folders.</param>
internal sealed class DocumentFetch(string name)
{
    /// <summary>In bytes. A version file is not signed, and a huge one would freeze the game.</summary>
    private const int MaxVersionSize = 64 << 10;

    /// <summary>The parsed file. Null if no address had a valid one.</summary>
    public XElement? Document { get; private set; }

    /// <summary>The file as received. It may still be encrypted.</summary>
    public byte[] Bytes { get; private set; } = [];

    /// <summary>The error of the last address.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Whether a list was received, but without a valid signature.</summary>
    public bool IsUnsigned { get; private set; }

    /// <summary>Whether a signed list was received, but for another release. The server may just be switching to a new release.</summary>
    public bool IsOfOtherRelease { get; private set; }

    /// <summary>Whether the last server could be reached, but sent nothing.</summary>
    public bool IsTimeOut { get; private set; }

    /// <summary>Whether the last server could not be reached, or the connection broke.</summary>
    public bool IsAway { get; private set; }

    /// <summary>Tries the addresses one after the other. A coroutine.</summary>
    public IEnumerator Download(params string[] addresses)
    {
        foreach (var address in addresses)
        {
            OBDebug.Log(address);
            using var request = WebRequest.GetDocument(address);
            yield return request;
            Bytes = request.Bytes;
            IsTimeOut = request.IsTimeOut;
            IsAway = request is { IsNetworkError: true, IsTimeOut: false };
            IsUnsigned = IsOfOtherRelease = false;
            if (request.Error == null)
                Read();
            if (Document != null)
                yield break;
            var fault = IsUnsigned ? "is not signed by the makers of this game"
                : IsOfOtherRelease ? "belongs to another release"
                : "is no version file";
            Error = request.Error ?? $"{address.Split('?')[0]} {fault}";
            OBDebug.LogError(Error);
        }
    }

    private void Read()
    {
        if (name == UpdateGame.VersionName)
        {
            Document = Bytes.Length <= MaxVersionSize ? XElement.Parse(Program.Unwrap([.. Bytes])) : null;
            // Some servers answer every address with a page of their own.
            if (Document?.ElementEx("Resource") == null) Document = null;
            return;
        }
        Document = SignedList.Read(Bytes, name);
        IsUnsigned = Document == null;
        IsOfOtherRelease = Document?.IsOfRelease(Global.NetVersionXML) == false;
        if (IsOfOtherRelease) Document = null;
    }
}
