namespace Dawnmere.Game;

/// <summary>A pack in the server's list. Packs that are needed at the start have their name in the same attribute as single
/// files.</summary>
public class UpdateIndexVo
{
    public UpdateIndexVo()
    {
    }

    public UpdateIndexVo(XElement entry)
    {
        (NodeName, FileID, FileName, CRC32) = (entry.Name, entry.GetAttributeStr("ID"),
            FileList.NameOf(entry, entry.Attribute("FileName") != null ? "FileName" : FileList.Name), entry.GetAttributeStr("CRC32"));
        (FileSize, isForceDown) = (entry.GetAttributeLong("FileSize", -1), entry.GetAttributeInt("IsForceDown", -1));
        Fingerprint = FileFingerprint.Of(entry);
    }

    public string NodeName { get; set; } = "";
    public string FileID { get; set; } = "";
    public long FileSize { get; set; }
    public string CRC32 { get; set; } = "";
    public string FileName { get; set; } = "";

    /// <summary>0 if the pack may wait for Wi-Fi.</summary>
    public int isForceDown { get; set; }

    public FileFingerprint Fingerprint { get; }
}
