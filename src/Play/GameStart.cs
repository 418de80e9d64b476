using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Play;

/// <summary>What the player meets when the game begins.</summary>
internal static class GameStart
{
    public static int Run(Window window, Options options)
    {
        GameHost.Start(options.Language ?? "en");
        var scene = new Gallery.TownScene();
        scene.Build();
        Frames.Run(window, options, () =>
        {
            scene.Step();
            return true;
        });
        return 0;
    }
}
