namespace Dawnmere.Game;

public enum ZipDwonloadErrorType { None = 0, NetError = 1 }

/// <summary>Gets the progress of the packs that are downloaded while the player plays.</summary>
public interface IZipManagerEvent
{
    void OnCheckZipStateHander(CkeckZipUpdateState state);

    void OnPrepareOkHander(int totalFileNum, long totalSize);

    void OnProgressDownloadZipHander(int totalFileCount, int downloadedFileCount, long totalFileSize, long downloadedFileSize,
        long currentFileSize, long currentFileDownloadSize);

    void OnZipDownLoadResult(bool beSuccess, ZipDwonloadErrorType errorType);
}
