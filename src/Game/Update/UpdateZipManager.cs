namespace Dawnmere.Game;

/// <summary>How far the packs are that come while the player plays.</summary>
public enum CkeckZipUpdateState
{
    None = 0,
    NotNeepUpdate = 1,
    LoadLocalZipIndexError = 2,
    LoadNetZipIndexError = 3,
    NeepUpdate = 4,
    Updating = 5,
    UpdateFinish = 6,
    UpdatePause = 7,
    UpdateError = 8,
    Finish_RewardsAvailable = 9,
    Finish_AwardReceived = 10,
}

/// <summary>Fetches packs of files while the player plays.</summary>
[Pending]
public sealed partial class UpdateZipManager
{
    public static UpdateZipManager Instance { get; } = new();

    /// <summary>The address that the packs lie below; it ends with a slash.</summary>
    public string hostUrl = "";

    public CkeckZipUpdateState GetCheckZipUpdateState() => CkeckZipUpdateState.None;

    public void StartCheckZipUpdateState(bool isWifi)
    {
    }
}
