using System.Diagnostics;
using System.Globalization;

namespace Dawnmere.Bench;

/// <summary>A picture that never changes, drawn by a plain program in a process of its own in turns with the frames that are measured: whatever slows the machine down
/// slows both. Frames are told in the milliseconds that they take where the picture takes its usual time. Without a screen they are told as they are.</summary>
internal sealed class ReferenceFrames : IDisposable
{
    /// <summary>With this argument the benchmarks draw nothing but the picture, once for each line that they read.</summary>
    public const string Argument = "--yardstick";

    /// <summary>With <see cref="ReferenceMap"/> as much for all cores as a land, and as much of it for a single one.</summary>
    private const int Heroes = 3, Width = 1280, Height = 720;

    /// <summary>Milliseconds for the picture, where the slowest land just keeps to its limit, and for the pose of one hero, which a single core works out.</summary>
    private const double UsualPicture = 8.5, UsualPose = 0.09;

    private const int WarmUp = 10;

    private readonly Process _painter = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
        [typeof(ReferenceFrames).Assembly.Location, Argument])
    { RedirectStandardInput = true, RedirectStandardOutput = true })!;
    private readonly List<double> _pictures = [], _poses = [];

    public ReferenceFrames()
    {
        for (var i = 0; i < WarmUp; i++) Draw();
        Begin();
    }

    /// <summary>How many times its usual time a picture has taken since the beginning.</summary>
    public double Slowness => _pictures.Count == 0 ? 1 : Middle(_pictures) / UsualPicture;

    /// <summary>The same for what a single core does, such as a frame that nobody draws.</summary>
    public double CoreSlowness => _poses.Count == 0 ? 1 : Middle(_poses) / UsualPose;

    /// <summary>Forgets what was drawn until now.</summary>
    public void Begin()
    {
        _pictures.Clear();
        _poses.Clear();
    }

    public void Draw()
    {
        if (_painter.HasExited)
            return;
        _painter.StandardInput.WriteLine();
        if (_painter.StandardOutput.ReadLine()?.Split(' ') is not [var pose, var picture])
        {
            // It has no screen.
            _painter.WaitForExit();
            return;
        }
        _poses.Add(double.Parse(pose, CultureInfo.InvariantCulture));
        _pictures.Add(double.Parse(picture, CultureInfo.InvariantCulture));
    }

    public void Dispose()
    {
        _painter.StandardInput.Close();
        _painter.WaitForExit();
        _painter.Dispose();
    }

    /// <summary>What the other process does.</summary>
    public static int Paint()
    {
        try
        {
            using var crowd = new ReferenceCrowd(CrowdBench.Find("man"), "M_D_Run", Heroes, Width, Height, inLand: true);
            while (Console.ReadLine() != null)
            {
                var (pose, _, picture) = crowd.Step();
                Console.WriteLine(FormattableString.Invariant($"{pose} {picture}"));
            }
            return 0;
        }
        catch (InvalidOperationException)
        {
            return 1;
        }
    }

    private static double Middle(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
