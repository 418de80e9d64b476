using Xunit;

namespace Dawnmere.Base.Tests;

public sealed class LogTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory();
    private readonly LogCallback _engine = OBDebug.EngineLog;
    private readonly string _persistent = OBDebug.PersistentFolder;
    private readonly List<(string Text, LogType Type)> _lines = [];

    public LogTests()
    {
        OBDebug.PersistentFolder = _folder.FullName;
        OBDebug.EngineLog = (message, stack, type) =>
        {
            _lines.Add((message[(message.IndexOf('：') + 1)..], type));
            OBDebug.ReceiveEngineLog(message, stack, type);
        };
    }

    public void Dispose()
    {
        OBDebug.IsOpenWriteLogToFile = OBDebug.IsOpenWriteStrToFile = false;
        LogFile.Close();
        OBDebug.EngineLog = _engine;
        OBDebug.PersistentFolder = _persistent;
        OBDebug.IsOpenDebug = true;
        _folder.Delete(true);
    }

    [Fact]
    public void Logged_values_are_joined_into_one_line()
    {
        OBDebug.Log(1, 2, 3);
        OBDebug.Log("a", null, 4.5);
        OBDebug.LogWarning(1, 2);
        OBDebug.LogError("x");
        OBDebug.Log("-", new[] { 1, 2 });
        OBDebug.Log(null);
        OBDebug.Log();
        Assert.Equal(
        [
            ("1   2   3", LogType.Log), ("a   null   4.5", LogType.Log), ("1  2", LogType.Warning), ("x", LogType.Error),
            ("1-2", LogType.Log), ("messsages:null", LogType.Log), ("messages.Length:0", LogType.Log),
        ], _lines);
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("debug.data", 5)]
    [InlineData("writeLog.data", 2)]
    public void Marker_files_select_what_is_logged(string marker, int lines)
    {
        if (marker.Length > 0)
            File.WriteAllText(OBDebug.GetPersistentPath(marker), "");
        OBDebug.InitFlag();
        OBDebug.Log("a");
        OBDebug.LogError("b");
        OBDebug.LogWarning("c");
        OBDebug.LogException(new InvalidOperationException("d"));
        OBDebug.LogStackMsg("e");
        Assert.Equal(lines, _lines.Count);
    }

    [Fact]
    public void New_log_file_replaces_the_oldest()
    {
        var logs = _folder.CreateSubdirectory("DebugLog");
        File.WriteAllText(Path.Combine(logs.FullName, "0.txt"), "");
        Thread.Sleep(20); // time stamps of files have a limited resolution
        for (var i = 1; i < 6; i++)
            File.WriteAllText(Path.Combine(logs.FullName, i + ".txt"), "");
        OBDebug.IsOpenWriteLogToFile = true;
        OBDebug.IsOpenWriteLogToFile = true;
        OBDebug.ReceiveEngineLog("hit", "here", LogType.Warning);
        OBDebug.IsOpenWriteLogToFile = false;
        OBDebug.ReceiveEngineLog("missed", "", LogType.Warning);
        LogFile.Close();

        var files = logs.GetFiles("*.txt");
        Assert.Equal(6, files.Length);
        Assert.DoesNotContain(files, file => file.Name == "0.txt");
        var written = File.ReadAllLines(files.Single(file => file.Length > 0).FullName);
        Assert.Equal(["Warning:hit  StackTrace:here", ""], written);
    }

    [Fact]
    public void Full_disk_stops_only_the_log_file()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "only Linux has a disk that is always full");
        var logs = _folder.CreateSubdirectory("DebugLog");
        var now = DateTime.Now;
        for (var i = 0; i < 4; i++)
            File.CreateSymbolicLink(Path.Combine(logs.FullName, $"{now.AddSeconds(i):yyyy_MM_dd , hh-mm-ss}.txt"), "/dev/full");
        OBDebug.IsOpenWriteLogToFile = true;
        OBDebug.Log("first");
        OBDebug.Log("second");
        Assert.Equal(3, _lines.Count);
        Assert.Contains(_lines, line => line.Type == LogType.Error && line.Text.StartsWith("the log file cannot be written"));
    }
}
