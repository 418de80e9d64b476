/*
 * Defines the common surface of controls, the container built on SpriteSL, and the stage that
 * measures the window. The static methods of Canvas do not touch the canvas: they read and write
 * the integer coordinates of whatever IObject they are given.
 */
namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Common properties of all controls in the display list.</summary>
public interface IDisplayList
{
    double Width { get; set; }
    double Height { get; set; }
    double ActualWidth { get; }
    double ActualHeight { get; }
    string? Name { get; set; }
    bool Visibility { get; set; }
    object? Tag { get; set; }
    bool IsHitTestVisible { get; set; }
    SceneObject? Parent { get; set; }
    double X { get; set; }
    double Y { get; set; }
    double Z { get; set; }
    void UpdateLayout();
}

/// <summary>A control that contains others. Its static methods position map objects.</summary>
public class Canvas : SpriteSL
{
    public double alpha { get; set; }
    public object? mask { get; set; }
    public double Opacity { get; set; }
    public bool buttonMode { get; set; }
    public ImageURL? BackgroundURL { get; set; }
    public StageSL? MainStage { get; set; }
    public string? HorizontalAlignment { get; set; }

    /// <summary>
    /// Anything that is not an IObject, null included, is ignored. The cast cuts towards zero, so
    /// 12.9 becomes 12 and -12.9 becomes -12.
    /// </summary>
    public static void SetLeft(object? mapObject, double value)
    {
        if (mapObject is IObject placed) placed.cx = (int)value;
    }

    public static void SetTop(object? mapObject, double value)
    {
        if (mapObject is IObject placed) placed.cy = (int)value;
    }

    /// <summary>
    /// A result of 0 can mean position 0 or that the argument is no IObject.
    /// </summary>
    public static int GetLeft(object? mapObject) => (mapObject as IObject)?.cx ?? 0;

    public static int GetTop(object? mapObject) => (mapObject as IObject)?.cy ?? 0;
}

/// <summary>The canvas that fills the window.</summary>
public class StageSL : Canvas
{
    /// <summary>
    /// Read from the screen at each access, so callers need not refresh it.
    /// </summary>
    public int stageWidth => Screen.WindowWidth;

    public int stageHeight => Screen.WindowHeight;
}
