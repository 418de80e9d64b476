using System.Numerics;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>An interface of 1280 x 720 units with nothing on it yet.</summary>
public abstract class ControlStage : UITestBase
{
    protected ControlStage()
    {
        Top = UIRoot.Create().Host;
        Step();
    }

    protected SceneObject Top { get; }

    /// <summary>An object that the pointer meets, 100 units wide and high.</summary>
    protected SceneObject Place(float x = 0, float y = 0, string name = "control")
    {
        var thing = new SceneObject(name, Top);
        thing.Transform.LocalPosition = new Vector3(x, y, 0);
        thing.AddComponent(new BoxCollider { Size = new Vector3(100, 100, 0), IsTrigger = true });
        return thing;
    }

    protected static UILabel Label(SceneObject parent, string text = "") =>
        new SceneObject("label", parent).AddComponent(new UILabel { text = text, overflowMethod = UIOverflow.ResizeFreely });
}
