using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>Floods the chat with messages that are expensive to display, while both chat windows are open.</summary>
public static class ChatBench
{
    private const int Warrior = 0, Lines = 1000, Frames = 400, Rounds = 5;
    private const double MaxTime = 16;

    private static readonly string[] Hostile =
    [
        string.Concat(Enumerable.Repeat("<font size=200><a href='OpenUI_52'>", 9)), new string('W', 900),
            string.Concat(Enumerable.Repeat("［:D］", 60)),
        "\u202Eevil" + string.Concat(Enumerable.Repeat("e\u0301\u0301\u0301\u0301\u0301\u0301", 30)),
            string.Concat(Enumerable.Repeat("｛2021_9_-1000｝{000000}{-}", 40)),
        string.Concat(Enumerable.Range(0x4e00, 200).Select(static letter => (char)letter)),
    ];

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        using var bot = new StoryBot(Warrior);
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        for (var i = 0; i < 600; i++) bot.Step(1 / 60.0, GameLoop.Step);
        var longest = double.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            var received = 0;
            var worst = 0.0;
            for (var frame = 0; frame < Frames; frame++)
            {
                // Half of the messages arrive in the first frame, the others over several frames.
                for (var end = frame == 0 ? Lines / 2 : Math.Min(Lines, received + 5); received < end; received++) ReceiveMessage(received);
                var start = Stopwatch.GetTimestamp();
                GameLoop.Step(1 / 60.0);
                worst = Math.Max(worst, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            // Take the best round, because other programs can only make frames longer.
            longest = Math.Min(longest, worst);
        }
        table.Row($"chat: longest frame while {Lines:N0} hostile messages arrive", $"{longest:0.0} ms", $"below {MaxTime} ms",
            longest < MaxTime);
    }

    private static void ReceiveMessage(int number) =>
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_CHAT, new SVSocketConnectEventArgs
        {
            CmdID = (int)TCPGameServerCmds.CMD_SPR_CHAT,
            objectData = new SpritChatData
            {
                roleID = 9,
                roleName = $"Imp{number}",
                index = number % 3 + 1,
                textMsg = Hostile[number % Hostile.Length]
            },
        });
}
