using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lies over everything while the game waits for something, and takes all clicks. Whoever has waited too long may
/// go on without.</summary>
public sealed class WaitingOverlay : BaseComponent
{
    private const float Patience = 15;

    public GButton Skip = null!;

    private float _waited;

    /// <summary>Null, with a line in the log, when the package has no template for it.</summary>
    public static WaitingOverlay? Open()
    {
        if (UIRoot.list is not [var root, ..] || GameLoader.Instance.LoadForceLocalUIFullPathSync("Prefabs/UI/Common/Waiting") is not SceneObject made)
            return null;
        made.Transform.SetParent(root.Transform, keepWorld: false);
        made.Transform.LocalPosition = new Vector3(0, 0, -7000);
        return made.GetComponent<WaitingOverlay>();
    }

    public void Close() => GameLoader.Instance.UnLoad(Host);

    protected override void InitializeComponent() => Skip.OnClick = _ => Close();

    protected override void OnUpdate()
    {
        _waited += GameTime.RealDelta;
        if (_waited >= Patience)
            Skip.Host.SetActive(true);
    }
}
