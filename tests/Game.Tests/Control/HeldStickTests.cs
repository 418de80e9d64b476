/*
 * Drives a UIJoystick with a simulated pointer and compares its pressed state, its position and
 * the place of its thumb. One test hides the stick during a pull and shows it again, the other
 * presses at some distance from the middle. The pointer is moved before it is pressed, because the
 * place of the press decides the first pull.
 */
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Game.Tests.Ui;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The stick on the screen, under the pointer.</summary>
public sealed class HeldStickTests : ControlStage
{
    /// <summary>Films and the picture of the next land hide it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_comes_back_as_the_finger_has_it(bool isHeldOn)
    {
        var place = AddClickable();
        var thumb = new SceneObject("thumb", place).Transform;
        var stick = place.AddComponent(new UIJoystick { target = thumb, centerOnPress = false });
        Step();
        Point(0, 0);
        Press(true);
        Step(30);
        Point(15, 0);
        Point(30, 0);
        var pulled = stick.position;
        Assert.True(stick.CurrPressed && pulled.X > 20);
        place.SetActive(false);
        Step();
        Assert.Equal((false, Vector2.Zero), (stick.CurrPressed, stick.position));
        // A release while the stick is hidden has to count too, or the stick would come back
        // pulled with nobody touching it.
        if (!isHeldOn) Press(false);
        place.SetActive(true);
        Step();
        Assert.Equal((isHeldOn, isHeldOn ? pulled : Vector2.Zero, stick.position.X), (stick.CurrPressed, stick.position, thumb.LocalPosition.X));
        Press(false);
        Assert.Equal((false, Vector2.Zero, 0), (stick.CurrPressed, stick.position, thumb.LocalPosition.X));
    }

    /// <summary>The thumb reaches 15 units from the middle.</summary>
    [Theory]
    [InlineData(30, 30)]
    [InlineData(10, 0)]
    public void Who_presses_beside_the_thumb_goes_that_way_at_once(float at, float pulled)
    {
        var place = AddClickable();
        var thumb = new SceneObject("thumb", place).AddComponent(new UIWidget { width = 30, height = 30 });
        var stick = place.AddComponent(new UIJoystick { target = thumb.Transform, centerOnPress = false });
        Step();
        Point(at, 0);
        Press(true);
        // The thumb is 30 wide, so a press at 10 lies on it and pulls nothing, while one at 30
        // lies beyond its edge at 15 and pulls the full 30.
        Assert.Equal((true, pulled, 0), (stick.CurrPressed, MathF.Round(stick.position.X), MathF.Round(stick.position.Y)));
        Press(false);
        Assert.Equal(Vector2.Zero, stick.position);
    }
}
