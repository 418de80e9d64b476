using System.Numerics;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Base of tests that need an empty interface of 1280 x 720 units.</summary>
public abstract class ControlTestBase : UITestBase
{
    protected ControlTestBase()
    {
        Top = UIRoot.Create().Host;
        Step();
    }

    protected SceneObject Top { get; }

    /// <summary>Creates an object of 100 x 100 units that receives pointer events.</summary>
    protected SceneObject AddClickable(float x = 0, float y = 0, string name = "control")
    {
        var host = new SceneObject(name, Top);
        host.Transform.LocalPosition = new Vector3(x, y, 0);
        host.AddComponent(new BoxCollider { Size = new Vector3(100, 100, 0), IsTrigger = true });
        return host;
    }

    protected static UILabel Label(SceneObject parent, string text = "") =>
        new SceneObject("label", parent).AddComponent(new UILabel { text = text, overflowMethod = UIOverflow.ResizeFreely });
}
