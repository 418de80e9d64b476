using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Scripts.Home;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Whatever the player does with a long question, the asker hears of it once.</summary>
public sealed class LongQuestionTests : IDisposable
{
    private readonly List<string> _heard = [];

    public LongQuestionTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        StoryBot.StartGame();
    }

    public void Dispose() => GameHost.End();

    [Theory]
    [InlineData("first", "0")]
    [InlineData("first second close", "0")]
    [InlineData("second", "1")]
    [InlineData("close", "-1")]
    [InlineData("beside", "-1")]
    [InlineData("Enter", "0")]
    [InlineData("Escape Enter", "-1")]
    [InlineData("tick second", "ticked 1")]
    [InlineData("tick tick first", "0")]
    public void One_answer_comes(string deeds, string heard)
    {
        var box = Ask(0, "Go on", "Leave");
        Step(35);
        foreach (var deed in deeds.Split(' '))
            if (Enum.TryParse<Key>(deed, out var key)) Press(key);
            else Click(deed switch { "first" => box.Buttons[0], "second" => box.Buttons[1], "close" => box.CloseBtn, "tick" => box.DoNotShowAgain, _ => null });
        Step(30);
        Assert.Equal((heard, false), (string.Join(' ', _heard), UIManager.Instance.UIIsOpen(UIDefine.eMyMessageBoxExPart)));
    }

    [Fact]
    public void The_last_button_counts_as_pressed_when_the_time_is_over()
    {
        var box = Ask(3, "Go on", "Leave");
        Assert.Equal(("Go on", "Leave (3)"), (box.Buttons[0].Text, box.Buttons[1].Text));
        Step(220);
        Assert.Equal(["1"], _heard);
    }

    [Fact]
    public void An_answer_may_lead_to_the_next_question()
    {
        Super.ShowMessageBoxExMiddle("title", "text", "", 0, false, (_, _) => Ask(0, "Yes"), null, "Well");
        Step(30);
        Click(Box.Buttons[0]);
        Step(60);
        Assert.Equal("Yes", Box.Buttons[0].Text);
        Click(Box.Buttons[0]);
        Step(30);
        Assert.Equal(["0"], _heard);
    }

    private static ChoiceDialogPart Box => (ChoiceDialogPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eMyMessageBoxExPart)!;

    private ChoiceDialogPart Ask(long seconds, params string[] buttons)
    {
        Super.ShowMessageBoxExMiddle("title", "text", "more", seconds, true, (_, choice) => _heard.Add($"{choice.ID}"), () => _heard.Add("ticked"), buttons);
        Step(30);
        return Box;
    }

    /// <summary>Null is a place beside the box.</summary>
    private static void Click(Component? control)
    {
        var at = control == null ? new Vector3(60, 60, 0) : Global.UICamera!.WorldToScreen(control.Transform.Position);
        Input.FeedPointer(new Vector2(at.X, at.Y));
        Step();
        Input.FeedButton(0, true);
        Step();
        Input.FeedButton(0, false);
        Step();
    }

    private static void Press(Key key)
    {
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        Step();
    }

    private static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }
}
