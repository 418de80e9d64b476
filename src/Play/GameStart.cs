namespace Dawnmere.Play;

/// <summary>What the player meets when the game begins.</summary>
internal static class GameStart
{
    public static int Run(Window window, Options options)
    {
        PackageTables.Open();
        GameHost.Start(options.Language);
        if (options.Quality is { } quality)
            QdQualityManager.InitDeviceLevel(quality);
        UIManager.Instance.OpenUI(UIDefine.UserLogin);
        return Frames.Run(window, options);
    }
}
