namespace Dawnmere.Game;

/// <summary>The parts of the window that contains a panel.</summary>
public sealed class WindowRoot : Behaviour
{
    public SceneObject m_BackGround = null!;
    public SceneObject m_Body = null!;
    public UIPanel UIPanel = null!;
    public UIColor UIColor = null!;
    public BoxCollider BoxCollider = null!;
}
