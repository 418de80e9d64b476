namespace Dawnmere.Game;

/// <summary>Reads a row of the new-player guide.</summary>
public sealed class TestNewerGuide : Behaviour
{
    public int Dir = -1, GuideID = 18;

    protected override void OnEnabled() => ConfigNewerGuide.Instance.GetNewerGuideVoByID(GuideID);
}

/// <summary>Shows the position of the joystick.</summary>
public sealed class ShowJoytickInfo : Behaviour
{
    public UILabel? label;

    protected override void OnUpdate()
    {
        if (!Global.Joystick.Exists() || !label.Exists())
            return;
        var position = Global.Joystick.position;
        var angle = Global.GetAngle((int)(position.X * 100), (int)(position.Y * 100));
        label.text = $"joystick.position={DebugHelper.Text(position)}, angle={angle}";
    }
}

/// <summary>Holds a label for a template.</summary>
public sealed class testLabelPos : Behaviour
{
    public UILabel? label;
}

/// <summary>Holds a camera and a label for a template.</summary>
public sealed class testScreenPixel : Behaviour
{
    public Camera? uiCamera;
    public UILabel? Lable;
}

public static class ObjectListContextDebugHelper
{
    /// <summary>Writes an error to the log if the condition is false.</summary>
    public static void Assert(bool bInCondition, string InErrorMessage)
    {
        if (!bInCondition) OBDebug.LogError(InErrorMessage);
    }
}

/// <summary>Holds a label for a template.</summary>
public sealed class PrintPos : Behaviour
{
    public UILabel? label;
}
