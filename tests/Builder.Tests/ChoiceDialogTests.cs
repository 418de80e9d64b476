/*
 * Plays the choice dialog in the running game with simulated mouse and keys and records each
 * callback in a list of answers. OpenDialog shows the dialog and returns its part, Click and Press
 * feed input, and Step advances the game by frames of a sixtieth of a second. The tests then
 * compare the whole list, so a missing answer fails as well as a second one. The game starts in
 * the constructor and ends in Dispose, around every case.
 */
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Scripts.Home;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>A dialog with several choices. Whatever the player does, the caller gets exactly one answer.</summary>
public sealed class ChoiceDialogTests : IDisposable
{
    private readonly List<string> _answers = [];

    public ChoiceDialogTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        StoryBot.StartGame();
    }

    public void Dispose() => GameHost.End();

    /// <summary>
    /// The tick is reported only together with a choice and only if it is still set: ticking twice
    /// before the first button leaves just "0".
    /// </summary>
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
    public void Dialog_gives_exactly_one_answer(string inputs, string expected)
    {
        var dialog = OpenDialog(0, "Go on", "Leave");
        Step(35);
        // Words that name a Key are pressed, the others are clicked. "beside" matches no control
        // and becomes null. Inputs after the first answer must change nothing.
        foreach (var input in inputs.Split(' '))
            if (Enum.TryParse<Key>(input, out var key)) Press(key);
            else Click(input switch
            {
                "first" => dialog.Buttons[0],
                "second" => dialog.Buttons[1],
                "close" => dialog.CloseBtn,
                "tick" => dialog.DoNotShowAgain,
                _ => null
            });
        Step(30);
        Assert.Equal((expected, false), (string.Join(' ', _answers), UIManager.Instance.UIIsOpen(UIDefine.eMyMessageBoxExPart)));
    }

    [Fact]
    public void Last_choice_is_taken_when_the_time_is_over()
    {
        var dialog = OpenDialog(3, "Go on", "Leave");
        Assert.Equal(("Go on", "Leave (3)"), (dialog.Buttons[0].Text, dialog.Buttons[1].Text));
        // 220 frames are about 3.7 seconds, more than the 3 seconds of the countdown. The choice
        // taken is the last button, with ID 1.
        Step(220);
        Assert.Equal(["1"], _answers);
    }

    [Fact]
    public void Answer_can_open_the_next_dialog()
    {
        // This callback opens a dialog instead of noting its own answer, so the single "0" at the
        // end comes from the second dialog.
        Super.ShowMessageBoxExMiddle("title", "text", "", 0, false, (_, _) => OpenDialog(0, "Yes"), null, "Well");
        Step(30);
        Click(Dialog.Buttons[0]);
        Step(60);
        Assert.Equal("Yes", Dialog.Buttons[0].Text);
        Click(Dialog.Buttons[0]);
        Step(30);
        Assert.Equal(["0"], _answers);
    }

    /// <summary>
    /// Looks the part up at each use, because a dialog opened from an answer may be another object
    /// under the same UIDefine.
    /// </summary>
    private static ChoiceDialogPart Dialog => (ChoiceDialogPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eMyMessageBoxExPart)!;

    private ChoiceDialogPart OpenDialog(long seconds, params string[] buttons)
    {
        Super.ShowMessageBoxExMiddle("title", "text", "more", seconds, true, (_, choice) => _answers.Add($"{choice.ID}"),
            () => _answers.Add("ticked"), buttons);
        Step(30);
        return Dialog;
    }

    /// <summary>Clicks a control, or beside the dialog if it is null.</summary>
    private static void Click(Component? control)
    {
        // The point (60, 60) has to lie outside the dialog for the "beside" case to work.
        var at = control == null ? new Vector3(60, 60, 0) : Global.UICamera!.WorldToScreen(control.Transform.Position);
        Input.FeedPointer(new Vector2(at.X, at.Y));
        Step();
        // Pointer, press and release each get a frame of their own, so that the game sees them one
        // after another.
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
