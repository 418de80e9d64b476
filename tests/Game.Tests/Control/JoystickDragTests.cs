/*
 * Pulls a UIJoystick with a simulated mouse and checks what is left of the pull after the joystick
 * was hidden, and how far a first press moves it. The joystick's own position and the thumb's
 * local position are compared together, because the two must agree.
 */
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Game.Tests.Ui;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The joystick on the screen, pulled with the mouse.</summary>
public sealed class JoystickDragTests : ControlTestBase
{
    /// <summary>Cutscenes and loading screens hide the joystick.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Joystick_hidden_while_held_returns_to_the_pointer_position(bool isHeldOn)
    {
        var place = AddClickable();
        var thumb = new SceneObject("thumb", place).Transform;
        var joystick = place.AddComponent(new UIJoystick { target = thumb, centerOnPress = false });
        Step();
        Point(0, 0);
        Press(true);
        Step(30);
        Point(15, 0);
        Point(30, 0);
        var pulled = joystick.position;
        Assert.True(joystick.CurrPressed && pulled.X > 20);
        place.SetActive(false);
        // While it is hidden the joystick has to read as released and centred, even though the
        // button is still down.
        Step();
        Assert.Equal((false, Vector2.Zero), (joystick.CurrPressed, joystick.position));
        if (!isHeldOn) Press(false);
        place.SetActive(true);
        Step();
        // With the button still down the joystick takes up its old pull without a new press. After
        // a release in the meantime it stays at zero.
        Assert.Equal((isHeldOn, isHeldOn ? pulled : Vector2.Zero, joystick.position.X),
            (joystick.CurrPressed, joystick.position, thumb.LocalPosition.X));
        Press(false);
        Assert.Equal((false, Vector2.Zero, 0), (joystick.CurrPressed, joystick.position, thumb.LocalPosition.X));
    }

    /// <summary>The thumb reaches 15 units from the centre.</summary>
    [Theory]
    [InlineData(30, 30)]
    [InlineData(10, 0)]
    public void Press_beside_the_thumb_moves_it_at_once(float at, float pulled)
    {
        var place = AddClickable();
        var thumb = new SceneObject("thumb", place).AddComponent(new UIWidget { width = 30, height = 30 });
        var joystick = place.AddComponent(new UIJoystick { target = thumb.Transform, centerOnPress = false });
        Step();
        Point(at, 0);
        Press(true);
        // The thumb covers 15 units to either side. A press at 10 lands on it and leaves it in
        // place; a press at 30 misses it and pulls it the full 30.
        Assert.Equal((true, pulled, 0), (joystick.CurrPressed, MathF.Round(joystick.position.X), MathF.Round(joystick.position.Y)));
        Press(false);
        Assert.Equal(Vector2.Zero, joystick.position);
    }
}
