using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Measures each frame for five seconds, and writes the result to a file in the player's folder.</summary>
public static class ProfilerUtils
{
    private static SceneObject? _host;

    public static void BeginRecord()
    {
        if (!_host.Exists()) _host = new SceneObject("#Profiler#") { SurvivesSceneChange = true };
        if (_host.GetComponent<InternalBehaviour>() == null) _host.AddComponent<InternalBehaviour>();
    }

    /// <summary>Returns how many seconds this machine needs to count down from ten thousand.</summary>
    internal static float CountDown()
    {
        var begin = System.Diagnostics.Stopwatch.GetTimestamp();
        for (var i = 10000; i > 0; i--)
            Thread.MemoryBarrier(); // keeps the compiler from removing the loop
        return (float)System.Diagnostics.Stopwatch.GetElapsedTime(begin).TotalSeconds;
    }

    /// <summary>A recording. Shows its progress on the screen.</summary>
    public sealed class InternalBehaviour : DebugOverlay
    {
        private const int RecordTime = 5, ResultTime = 10;

        private string _debugInfo = "";
        private StreamWriter? _file;

        protected override void OnStarted() => StartTask(Record());

        protected override void OnUpdate() => _file?.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{GameTime.Frame},{GameTime.RealDelta * 1000:0.00},{RenderStats.DrawCalls},{RenderStats.Triangles},{RenderStats.Uploads},"
            + $"{GC.GetTotalAllocatedBytes()}"));

        protected override void WriteLines() => Label(_debugInfo);

        protected override void OnDestroyed() => _file?.Dispose();

        private IEnumerator Record()
        {
            for (var left = RecordTime; left > 0; left--)
            {
                _debugInfo = StrExt.Format(Global.GetLang("{0}s后开始保存Profiler日志"), left);
                yield return new WaitForSeconds(1);
            }
            var path = $"{PathUtils.persistentDataPath}/profiler_{DateTime.Now:yyyyMMddHHmmss}.log";
            Directory.CreateDirectory(PathUtils.persistentDataPath);
            _file = new StreamWriter(path);
            _file.WriteLine("frame,ms,draw calls,triangles,uploads,bytes allocated");
            for (var left = RecordTime; left > 0; left--)
            {
                _debugInfo = StrExt.Format(Global.GetLang("{0}s后结束保存Profiler日志"), left);
                yield return new WaitForSeconds(1);
            }
            _file.Dispose();
            _file = null;
            _debugInfo = StrExt.Format(Global.GetLang("保存完毕:{0}"), path);
            yield return new WaitForSeconds(ResultTime);
            Destroy(this);
        }
    }
}
