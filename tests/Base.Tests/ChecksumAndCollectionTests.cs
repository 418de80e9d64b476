using System.Text;
using Server.Tools;
using Vrel.Contract.Crypt;
using ZaVidaRideva.GameEngine.Network.Tools;
using Xunit;

namespace Dawnmere.Base.Tests;

public class ChecksumAndCollectionTests
{
    [Fact]
    public void Name_checksum_is_the_same_for_text_in_parts()
    {
        var name = Encoding.UTF8.GetBytes("Älva of Dawnmere");
        var whole = new CRCGetName();
        var halves = new CRCGetName();
        Assert.Equal(0, whole.getValue());
        whole.update(name);
        halves.update(name, 0, 7);
        halves.update([]);
        halves.update(name, 7, name.Length - 7);
        Assert.Equal(whole.getValue(), halves.getValue());
        Assert.InRange(whole.getValue(), 1, (1 << 28) - 1);
        halves.reset();
        halves.update(Encoding.UTF8.GetBytes("Älva of Dawnmerf"));
        Assert.NotEqual(whole.getValue(), halves.getValue());
    }

    [Fact]
    public void MD5_and_RC4_match_published_test_vectors()
    {
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", MD5Helper.md5_string(""));
        var data = Encoding.ASCII.GetBytes("Plaintext");
        RC4Helper.RC4(data, "Key");
        Assert.Equal("BBF316E8D940AF0AD3", Convert.ToHexString(data));
        RC4Helper.RC4(data, "Key");
        Assert.Equal("Plaintext", Encoding.ASCII.GetString(data));
    }

    /// <summary>A virus scanner may have the file open for a moment. This only matters on Windows.</summary>
    [Fact]
    public async Task File_in_use_is_replaced_after_it_was_closed()
    {
        var path = Path.GetTempFileName();
        using (var reader = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read))
        {
            var writing = Task.Run(() => AtomicFile.Write(path, new byte[] { 7 }), TestContext.Current.CancellationToken);
            await Task.Delay(200, TestContext.Current.CancellationToken);
            reader.Dispose();
            await writing;
        }
        Assert.Equal([7], File.ReadAllBytes(path));
        File.Delete(path);
    }

    [Fact]
    public void Views_find_their_values_and_a_full_queue_drops_the_oldest()
    {
        var list = new ListView<string>(["b", "a"]);
        list.Sort(StringComparer.Ordinal);
        Assert.Equal(["a", "b"], list);
        Assert.Equal(1, list.BinarySearch("b", StringComparer.Ordinal));
        var map = new DictionaryView<int, string> { { 1, "x" } };
        Assert.True(map.TryGetValue(1, out var value) && value == "x");
        Assert.False(map.TryGetValue(2, out value));
        Assert.Null(value);
        var queue = new KyQueue<int>(2);
        foreach (var i in new[] { 1, 2, 3, 4 })
            queue.Enqueue(i);
        Assert.Equal((3, 2), (queue.Count, queue.Dequeue()));
    }

    [Fact]
    public void Value_list_items_can_be_replaced_during_foreach()
    {
        var list = new ListValueView<int> { 1, 2, 3 };
        foreach (var i in list)
            list[i - 1] = i * 2;
        Assert.Equal([2, 4, 6], list);
        Assert.Throws<ArgumentOutOfRangeException>("index", () => list[3] = 0);
        Assert.Throws<InvalidOperationException>(() =>
        {
            foreach (var _ in list)
                list.RemoveAt(0);
        });
    }
}

public sealed class TimeTests : IDisposable
{
    private readonly Func<long> _clock = MyDateTime.TickCount;
    private long _milliseconds = 5_000_000_000;

    public TimeTests()
    {
        MyDateTime.TickCount = () => _milliseconds;
        MyDateTime.Init(new DateTime(2024, 3, 10, 12, 0, 0));
    }

    public void Dispose()
    {
        MyDateTime.TickCount = _clock;
        TimeManager.LocalTimeSubServerTime = 0;
        MyDateTime.Init();
    }

    [Fact]
    public void Server_time_is_correct_after_months()
    {
        _milliseconds += 100L * 24 * 3600 * 1000;
        Assert.Equal(new DateTime(2024, 6, 18, 12, 0, 0), MyDateTime.Now());
        TimeManager.LocalTimeSubServerTime = MyDateTime.Now().Ticks - new DateTime(2000, 1, 1).Ticks;
        _milliseconds += 1500;
        Assert.Equal(1500, TimeManager.GetTimeStamp());
        Assert.Equal(new DateTime(2000, 1, 1, 0, 0, 1, 500), TimeManager.GetCorrectDateTime());
        Assert.Equal(TimeManager.GetCorrectDateTime().Ticks / 10_000, TimeManager.GetCorrectLocalTime());
    }

    /// <summary>The clock is behind after the computer has slept, or after the server's clock was set forward.</summary>
    [Fact]
    public void Clock_that_is_behind_is_corrected_by_a_server_message()
    {
        TimeManager.LocalTimeSubServerTime = 0;
        var told = MyDateTime.Now().AddHours(1);
        Assert.True(TimeManager.CorrectIfBehind(told.Ticks));
        Assert.Equal(told, TimeManager.GetCorrectDateTime());
        // A delayed message changes nothing, nor does a number that is no valid date.
        Assert.False(TimeManager.CorrectIfBehind(told.AddMinutes(-1).Ticks));
        Assert.False(TimeManager.CorrectIfBehind(long.MinValue));
        Assert.False(TimeManager.CorrectIfBehind(long.MaxValue));
        Assert.Equal(told, TimeManager.GetCorrectDateTime());
    }

    [Fact]
    public void Delayed_answer_does_not_change_a_known_time()
    {
        Ask(60, 60);
        Ask(60, 2060);
        Assert.Equal(0, TimeManager.LocalTimeSubServerTime);
        // If all answers are slow, the fastest one counts.
        Ask(60, 4060, isKnown: false);
        Ask(400, 400);
        Ask(60, 2060);
        Assert.Equal(0, TimeManager.LocalTimeSubServerTime);
        // A clock that was set back is noticed even with slow answers.
        Ask(900, 900, setBack: 3_600_000);
        Assert.Equal(TimeSpan.FromHours(1).Ticks, TimeManager.LocalTimeSubServerTime);

        void Ask(int there, int back, bool isKnown = true, int setBack = 0)
        {
            var asked = MyDateTime.Now().Ticks;
            _milliseconds += there + back;
            TimeManager.ApplyServerTime(["1", $"{asked}", $"{asked + (there - setBack) * TimeSpan.TicksPerMillisecond}"], isKnown);
        }
    }

    [Theory]
    [InlineData(long.MaxValue, 1)]
    [InlineData(-4_000_000_000_000_000_000, 9999)]
    public void Invalid_server_time_is_clamped(long ahead, int year)
    {
        TimeManager.LocalTimeSubServerTime = ahead;
        Assert.Equal(year, TimeManager.GetCorrectDateTime().Year);
    }

    [Fact]
    public void Time_mark_expires()
    {
        const TimeMarkTypes type = TimeMarkTypes.DianPuFaBu;
        Assert.False(TimeMark.Is(type) || TimeMark.IsCDInTime((int)type) || TimeMark.Instance.IsCDOutTime(type, out _));
        TimeMark.Mark(type, 2.5);
        Assert.True(TimeMark.Is(type) && !TimeMark.IsCDInTime((int)type));
        Assert.True(TimeMark.Instance.IsCDOutTime(type, out var seconds));
        Assert.Equal(3, seconds);
        _milliseconds += 2600;
        Assert.True(!TimeMark.Is(type) && TimeMark.IsCDInTime((int)type));
        TimeMark.Mark(type, 2.5);
        // A change of the system clock has no effect.
        MyDateTime.Init(new DateTime(2000, 1, 1));
        Assert.True(TimeMark.Is(type));
        TimeMark.ClearAll();
        Assert.False(TimeMark.Is(type) || TimeMark.IsCDInTime((int)type));
    }

    [Fact]
    public void Frame_clock_adds_up_frames()
    {
        var time = VrelTime.CurMills();
        var frames = VrelTime.FrameCount();
        for (var i = 0; i < 3; i++)
            VrelTime.Update(0.016f);
        Assert.Equal((48, 3, 16), (VrelTime.CurMills() - time, VrelTime.FrameCount() - frames, VrelTime.DeltaMills()));
    }
}
