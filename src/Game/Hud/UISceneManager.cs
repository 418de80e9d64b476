namespace Dawnmere.Game;

/// <summary>The small scene in which panels show whole characters, with a camera of its own.</summary>
[Pending]
public partial class UISceneManager : Behaviour
{
    public static UISceneManager? Instance { get; private set; }

    public Camera? UISceneCamera;

    /// <summary>How many models stand in it.</summary>
    public int GetModel() => 0;

    public bool IsActivieScenenCamera() => UISceneCamera.Exists() && UISceneCamera.Host.ActiveInHierarchy;
}
