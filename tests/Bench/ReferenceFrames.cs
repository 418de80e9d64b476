using System.Diagnostics;
using System.Globalization;

namespace Dawnmere.Bench;

/// <summary>Compensates for the speed of the machine: another process draws a fixed image between the measured frames. Times are divided by
/// how much slower than usual that image is drawn. Without a screen the measured times are used unchanged.</summary>
internal sealed class ReferenceFrames : IDisposable
{
    /// <summary>Argument for the process that draws the image once for each line it reads.</summary>
    public const string Argument = "--reference-frames";

    /// <summary>So many characters and <see cref="ReferenceMap"/> need about as much work as a map of the game, both on all cores and on a
    /// single one.</summary>
    private const int Heroes = 3, Width = 1280, Height = 720;

    /// <summary>Usual times in ms: for the image, on a machine where the slowest map just meets its limit, and for the pose of one
    /// character, which runs on a single core.</summary>
    private const double UsualImageTime = 8.5, UsualPoseTime = 0.09;

    private const int WarmUp = 10;

    private readonly Process _painter = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
        [typeof(ReferenceFrames).Assembly.Location, Argument])
    { RedirectStandardInput = true, RedirectStandardOutput = true })!;
    private readonly List<double> _imageTimes = [], _poseTimes = [];

    public ReferenceFrames()
    {
        for (var i = 0; i < WarmUp; i++) Draw();
        Begin();
    }

    /// <summary>Median time of an image relative to its usual time, since <see cref="Begin"/>.</summary>
    public double Slowness => _imageTimes.Count == 0 ? 1 : Median(_imageTimes) / UsualImageTime;

    /// <summary>Median time of a pose relative to its usual time, since <see cref="Begin"/>. Use it for work on a single core, such as a
    /// frame without drawing.</summary>
    public double CoreSlowness => _poseTimes.Count == 0 ? 1 : Median(_poseTimes) / UsualPoseTime;

    /// <summary>Discards the earlier measurements.</summary>
    public void Begin()
    {
        _imageTimes.Clear();
        _poseTimes.Clear();
    }

    public void Draw()
    {
        if (_painter.HasExited)
            return;
        _painter.StandardInput.WriteLine();
        if (_painter.StandardOutput.ReadLine()?.Split(' ') is not [var pose, var picture])
        {
            // The process could not open a window.
            _painter.WaitForExit();
            return;
        }
        _poseTimes.Add(double.Parse(pose, CultureInfo.InvariantCulture));
        _imageTimes.Add(double.Parse(picture, CultureInfo.InvariantCulture));
    }

    public void Dispose()
    {
        _painter.StandardInput.Close();
        _painter.WaitForExit();
        _painter.Dispose();
    }

    /// <summary>Draws the reference image for each line that is read. Runs in a process of its own.</summary>
    public static int Paint()
    {
        try
        {
            using var crowd = new ReferenceCrowd(CrowdBench.Find("man"), "M_D_Run", Heroes, Width, Height, withMap: true);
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

    private static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
