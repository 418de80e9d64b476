/*
 * Carries the data of one pointer event from the control that raises it to its handlers. The
 * constructor sets only the name and the raising control, so the raiser fills in position, buttons
 * and target itself, and whatever it omits keeps its default.
 */
namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>A pointer event of a control. <see cref="BaseEventArgs.Text"/> holds the event name.</summary>
public class MouseEvent : BaseEventArgs
{
    public const string CLICK = "click";
    public const string DOUBLE_CLICK = "doubleClick";
    public const string MOUSE_DOWN = "mouseDown";
    public const string MOUSE_MOVE = "mouseMove";
    public const string MOUSE_OUT = "mouseOut";
    public const string MOUSE_OVER = "mouseOver";
    public const string MOUSE_UP = "mouseUp";
    public const string MOUSE_WHEEL = "mouseWheel";
    public const string MOUSE_3DTouch = "mouse3DTouch";
    public const string ROLL_OVER = "ROLL_OVER";
    public const string ROLL_OUT = "ROLL_OUT";
    public const string OnLongPress = "OnLongPress";

    /// <summary>
    /// One shared instance with writable fields: a change made to it is seen by every user.
    /// </summary>
    public static readonly new MouseEvent Empty = new("", null);

    public double mX;
    public double mY;
    public Component? currentTarget;
    public int stageX;
    public int stageY;
    public bool buttonDown;
    public bool ctrlKey;
    /// <summary>
    /// Hides the base field instead of replacing it. A value stored here is not visible through a
    /// BaseEventArgs reference, which reads its own target.
    /// </summary>
    public new SceneObject? target;
    public int localX;
    public int localY;
    public int delta;
    public int Index;

    public MouseEvent(string name, Component? raisedBy)
    {
        Text = name;
        currentTarget = raisedBy;
    }
}
